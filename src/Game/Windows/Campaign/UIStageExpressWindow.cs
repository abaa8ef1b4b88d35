/*
 * Lets the player choose how many times to repeat a stage and sends that as one request. Assign
 * stores the stage and fleet, then Init reads the stamps and cost and sets the slider's range, and
 * Refresh redraws the numbers. The slider is the single way to change the amount: the plus and
 * minus buttons only move it, and its event updates the selection. On success, the answer goes to
 * the callback from SetResultPerformanceAction, which has to be set for each opening.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Repeats a cleared stage without flying it, several times at once. Each flight costs a stamp.</summary>
public sealed class UIStageExpressWindow : UIGenericWindow
{
    private const int _MAX_CONSUMABLE_TICKET_COUNT = 10;

    private const int KnownByHeart = 810800013, NoStamps = 810800040;

    private static readonly Colour _COLOR_BLUE = new(0.35686275f, 1, 0.9764706f);

    [FromTemplate] private readonly UISlider _uiSlider = null!;
    [FromTemplate] private readonly UIText _textTicketSelectAmount = null!;
    [FromTemplate] private readonly UIText _textAPAmountBefore = null!;
    [FromTemplate] private readonly UIText _textAPAmountAfter = null!;
    [FromTemplate] private readonly UIText _textTicketAmountBefore = null!;
    [FromTemplate] private readonly UIText _textTicketAmountAfter = null!;
    [FromTemplate] private readonly UIButton _btnMinus = null!;
    [FromTemplate] private readonly UIButton _btnPlus = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIText _textStageName = null!;
    [FromTemplate] private readonly UIText _textLine = null!;

    /// <summary>Explains the stamps.</summary>
    [FromTemplate] private readonly TooltipShower _stamps = null!;

    /// <summary>Letters for further flights. The first one is always shown.</summary>
    [FromTemplate] private readonly SceneObject[] _letters = null!;

    /// <summary>
    /// Stamps owned when Init ran. An energy event redraws the window but doesn't count them again.
    /// </summary>
    private int _ticketCount;
    private long _stageID;
    private int _stageCostAP;
    private Stage? _stageDesign;
    private int _selectedAmount;
    private int _maxSelectableAmount;
    /// <summary>
    /// False while Init sets up the slider, so that events raised by the new range can't change the
    /// selection.
    /// </summary>
    private bool _initDone;
    private EFleetType _fType;
    private int _fIndex;
    private Action<NetStageExpressAck, int, int>? _resultPerformanceAction;

    public void Assign(long stageID, EFleetType fType, int fIndex)
    {
        _stageID = stageID;
        _fType = fType;
        _fIndex = fIndex;
        Init();
        Refresh();
    }

    /// <param name="action">Shows the result. It gets the answer, the energy before, and the score of all flights.</param>
    public void SetResultPerformanceAction(Action<NetStageExpressAck, int, int>? action) => _resultPerformanceAction = action;

    [BoundInTemplate]
    public void SliderOnValueChanged(float newValue)
    {
        if (!_initDone)
            return;
        // Snaps to a whole number, so 2.6 becomes 3. The slider is moved there without its event,
        // which would otherwise call this method again.
        _selectedAmount = (int)MathF.Round(newValue);
        _uiSlider.SetWithoutEvent(_selectedAmount);
        Refresh();
    }

    /// <summary>
    /// Goes through the slider, whose event does the update. Refresh disables the buttons at the
    /// ends of the range, so they can't step beyond it.
    /// </summary>
    [BoundInTemplate]
    public void ButtonMinusOnClick() => _uiSlider.Value = _selectedAmount - 1;

    [BoundInTemplate]
    public void ButtonPlusOnClick() => _uiSlider.Value = _selectedAmount + 1;

    [BoundInTemplate]
    public async Task ButtonConfirmOnClick()
    {
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(this); // ignores a second tap, which would send the request again
        if (!entry)
            return;
        // A refused request returns normally, so the window closes in that case too, but no result
        // is shown.
        await ServerStageExpress();
        await Close();
    }

    protected override void OnWindowAwake() => this.Listen(EGameEvent.PLAYER_AP_CHANGED, Refresh);

    /// <summary>
    /// The callback belongs to one opening only; dropping it here keeps a later opening from
    /// reporting to an old caller.
    /// </summary>
    protected override void OnWindowDisable() => _resultPerformanceAction = null;

    private void Init()
    {
        _initDone = false;
        _ticketCount = ZItemManager.Instance.GetOwnedItemCount(ZentorDocument.Instance!.GameConfigs.DirectWinToken);
        if (ZentorDocument.Instance.Stages.TryGetValue(_stageID, out _stageDesign))
            _stageCostAP = (int)ZUtility.GetEnergyCost(_stageDesign);
        else
            Log.Error($"Invalid stage ID {_stageID}");
        _textStageName.Text = ZContentManager.Assets.GetStage(_stageID).Name;
        _textLine.TextID = _ticketCount > 0 ? KnownByHeart : NoStamps;
        _stamps.SetWindow(ZentorDocument.Instance.GameConfigs.DirectWinToken, 0);
        // The smaller of stock and cap: 25 stamps allow 10 flights, 3 allow 3. Without stamps,
        // both the maximum and the selection are 0, and Refresh disables the confirm button.
        _maxSelectableAmount = Math.Min(_ticketCount, _MAX_CONSUMABLE_TICKET_COUNT);
        _selectedAmount = Math.Min(1, _ticketCount);
        _uiSlider.Max = _maxSelectableAmount;
        _uiSlider.SetWithoutEvent(_selectedAmount);
        _initDone = true;
    }

    private void Refresh()
    {
        // Can be negative: with 30 energy, 4 flights at 10 each leave -10, which disables the
        // confirm button but not the slider.
        int energy = GameTools.GetCurrentAP(), after = energy - _selectedAmount * _stageCostAP;
        _textTicketSelectAmount.Text = $"{_selectedAmount} / {_maxSelectableAmount}";
        _textAPAmountBefore.Text = NumberTexts.Grouped[energy];
        ZUtility.ShowCost(_textAPAmountAfter, NumberTexts.Grouped[after], after >= 0);
        _textAPAmountAfter.Colour = _COLOR_BLUE;
        _textTicketAmountBefore.Text = NumberTexts.Grouped[_ticketCount];
        _textTicketAmountAfter.Text = NumberTexts.Grouped[_ticketCount - _selectedAmount];
        _btnMinus.Interactable = _selectedAmount != 0;
        _btnPlus.Interactable = _selectedAmount < _maxSelectableAmount;
        _btnConfirm.Interactable = after >= 0 && _selectedAmount > 0;
        // Since one letter is always visible, the array holds only the extra ones: 3 flights show
        // entries 0 and 1, and 1 flight shows none.
        for (int i = 0; i < _letters.Length; i++)
            _letters[i].SetActive(i + 1 < _selectedAmount);
    }

    private async Task ServerStageExpress()
    {
        // Both are read before the request, because energy and selection can change while it is
        // awaited, and the result needs the values that were sent.
        int energy = GameTools.GetCurrentAP(), runs = _selectedAmount;
        NetStageExpressAck ack = await ZClient.Instance!.StageExpress(_stageID, _fType, _fIndex, runs);
        if (!ack.Succeed())
            return;
        Action<NetStageExpressAck, int, int>? showResult = _resultPerformanceAction; // read first, because closing the window resets it
        Close().Forget();
        // The score is the stage's value for one flight times the flights: 3 flights at 1500 give
        // 4500. It is 0 when the stage or its direct win data is missing.
        showResult?.Invoke(ack, energy, runs * (int)(_stageDesign?.DirectWin?.Main ?? 0));
    }
}
