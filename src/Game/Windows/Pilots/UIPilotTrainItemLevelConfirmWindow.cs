using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shall a pilot have these manuals? Says which ones, and what they teach.</summary>
public sealed class UIPilotTrainItemLevelConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _ButtonCancel = null!;
    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;
    [FromTemplate] private readonly ConsumedItems _items = null!;
    [FromTemplate] private readonly UIText _TextMessage = null!;

    private Action<long>? _onClickAction;

    /// <param name="itemID">The manuals; 0 leaves a place empty.</param>
    /// <param name="books">How many of each are given.</param>
    /// <param name="maxBooks">How many there are.</param>
    public void Assign(long[] itemID, int[] books, int[] maxBooks)
    {
        _items.Assign(itemID, books, maxBooks);
        double experience = itemID.Zip(books).Sum(manual => ZentorDocument.Instance!.Items.GetValueOrDefault(manual.First) is { Type: ItemType.TrainingManual } row ? row.Value * manual.Second : 0);
        _TextMessage.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_PILOT_TRAINING_LEVEL_GAIN_EXPERIENCE, experience);
    }

    /// <param name="action">Gets 0.</param>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    protected override void OnWindowAwake()
    {
        _ButtonCancel.Click.Add(Close);
        _ButtonConfirm.Click.AddOnce(() =>
        {
            _onClickAction?.Invoke(0);
            return Close();
        });
    }
}
