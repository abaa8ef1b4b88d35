using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before manuals are given to a pilot, and shows their effect.</summary>
public sealed class UIPilotTrainItemLevelConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _ButtonCancel = null!;
    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;
    [FromTemplate] private readonly ConsumedItems _items = null!;
    [FromTemplate] private readonly UIText _TextMessage = null!;

    private Action<long>? _onClickAction;

    /// <param name="itemID">Numbers of the manuals; 0 for an empty place.</param>
    /// <param name="books">Number of each that is given.</param>
    /// <param name="maxBooks">Number of each that the player has.</param>
    public void Assign(long[] itemID, int[] books, int[] maxBooks)
    {
        _items.Assign(itemID, books, maxBooks);
        double experience = itemID.Zip(books)
            .Sum(manual => ZentorDocument.Instance!.Items.GetValueOrDefault(manual.First) is { Type: ItemType.TrainingManual } row
                ? row.Value * manual.Second : 0);
        _TextMessage.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_PILOT_TRAINING_LEVEL_GAIN_EXPERIENCE,
            NumberTexts.Grouped[(long)experience]);
    }

    /// <param name="action">Called for the confirming button, with 0.</param>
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
