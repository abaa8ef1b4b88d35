using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Congratulates the player on new levels, one after the other. A tap ends the animation, the next one goes on. It is part of the result's
/// template, and the result waits until it is hidden.
/// </summary>
public sealed class UILevelUpCongratulationWindow : UIGenericWindow
{
    private const string Timeline = "Init";
    private const long EnergyGift = 810005205;

    /// <summary>Seconds in which nothing closes it: whoever presses to hurry the figures below hasn't read it yet.</summary>
    private const double SeenSeconds = 1;

    [FromTemplate] private readonly UIButton _closeButton = null!;
    [FromTemplate] private readonly UIText _newLVText = null!;
    [FromTemplate] private readonly UIText _textEnergyLevelUpFrom = null!;
    [FromTemplate] private readonly UIText _textEnergyLevelUpTo = null!;
    [FromTemplate] private readonly UIText _textEnergyRestoreFrom = null!;
    [FromTemplate] private readonly UIText _textEnergyRestoreTo = null!;

    /// <summary>Energy that came with the level. It can exceed the maximum.</summary>
    [FromTemplate] private readonly UIText _textGift = null!;

    [FromTemplate] private readonly UIText _talentPoints = null!;
    [FromTemplate] private readonly TimelineController _timelineController = null!;

    /// <summary>Says that a tap goes on, from when one does.</summary>
    [FromTemplate] private readonly UIText _hint = null!;

    private readonly Queue<ZLevelUpEnergyInfomation> _LevelUpEnergyInfomationList = [];
    private Action<long>? _onClickAction;
    private double _shown;

    /// <param name="_level">Level before the step.</param>
    /// <param name="_levelUpFrom">Maximum of the energy before and after.</param>
    /// <param name="_restoreFrom">Energy before and after.</param>
    private readonly record struct ZLevelUpEnergyInfomation(int _level, int _levelUpFrom, int _levelUpTo, int _restoreFrom, int _restoreTo);

    /// <summary>True when the animation has ended.</summary>
    public bool IsAnimaDone { get; private set; }

    public bool IsWindowOpen { get; private set; }

    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    /// <summary>Adds a new level. If another one is shown, it waits.</summary>
    public async Task Assign(int _level, int _levelUpFrom, int _levelUpTo, int _restoreFrom, int _restoreTo)
    {
        _LevelUpEnergyInfomationList.Enqueue(new(_level, _levelUpFrom, _levelUpTo, _restoreFrom, _restoreTo));
        if (IsWindowOpen)
            return;
        IsWindowOpen = true;
        ActiveFrameCanvasGroup(false); // until the new stamp is out of sight
        await Show(true);
    }

    /// <summary>Shows the next level. False when there is none left.</summary>
    public async Task<bool> Show(bool IsOpenWindow)
    {
        if (!_LevelUpEnergyInfomationList.TryDequeue(out ZLevelUpEnergyInfomation next))
            return false;
        Refresh(next._level + 1, next._levelUpFrom, next._levelUpTo, next._restoreFrom, next._restoreTo);
        IsAnimaDone = false;
        _hint.Object.SetActive(false);
        await _timelineController.SetAsFirstFrame(Timeline);
        if (IsOpenWindow)
            await Open();
        _timelineController.Play(Timeline).Forget();
        _shown = Time.RealNow;
        ShowHint().Forget();
        return true;
    }

    public void Refresh(int _level, int _levelUpFrom, int _levelUpTo, int _restoreFrom, int _restoreTo)
    {
        _newLVText.Text = $"{_level}";
        _textEnergyLevelUpFrom.Text = $"{_levelUpFrom}";
        _textEnergyLevelUpTo.Text = $"{_levelUpTo}";
        _textEnergyRestoreFrom.Text = $"{_restoreFrom}";
        _textEnergyRestoreTo.Text = $"{_restoreTo}";
        _textGift.Text = LocalizationManager.Format(EnergyGift, _restoreTo - _restoreFrom);
        _talentPoints.Text = $"+{ZentorDocument.Instance!.GameConfigs.PropertyPointGet}";
    }

    [BoundInTemplate]
    public void onFinish() => IsAnimaDone = true;

    public void ButtonCloseOnClick()
    {
        if (Performing)
            return;
        if (!IsAnimaDone)
        {
            _timelineController.Stop(Timeline, completeTimeline: true);
            return;
        }

        if (Time.RealNow - _shown < SeenSeconds)
            return;
        if (_LevelUpEnergyInfomationList.Count > 0)
        {
            Show(false).Forget();
            return;
        }

        _onClickAction?.Invoke(1);
        Object.SetActive(false);
    }

    private async Task ShowHint()
    {
        await Wait.RealSeconds(SeenSeconds, Disabled);
        _hint.Object.SetActive(true);
    }

    protected override void OnWindowAwake() => _closeButton.Click.Add(ButtonCloseOnClick);

    protected override void OnWindowDisable()
    {
        IsWindowOpen = false;
        _LevelUpEnergyInfomationList.Clear();
    }

    protected override void OnWindowDestroy() => _closeButton.Click.Clear();
}
