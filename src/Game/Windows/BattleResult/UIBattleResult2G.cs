using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// The result of a flight, on two pages. It reads the server's answer, the score and the stage from the game data, where the battle or the
/// express window has left them.
/// </summary>
public sealed class UIBattleResult2G : Component, IUpdated
{
    private const float BonusSeconds = 10;

    [FromTemplate] private readonly UIBattleResult_FirstPage _1 = null!;
    [FromTemplate] private readonly UIBattleResult_SecondPage _2 = null!;

    /// <summary>The offer for a film. It is part of this template because a battle can't open windows.</summary>
    [FromTemplate] private readonly UIADBonusRewardWindow _bonus = null!;

    /// <summary>Raised when the player has seen both pages in the lobby.</summary>
    [FromTemplate] private readonly TemplateEvent _onSeen = new();

    private UIBattleResult_Context _Context;

    /// <summary>Shows the result in a battle. In the lobby its window starts it.</summary>
    public void Show()
    {
        Object.SetActive(true);
        Assign();
        Animate();
    }

    public void Assign()
    {
        long stageId = GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L);
        if (!ZentorDocument.Instance!.Stages.TryGetValue(stageId, out Design.Stage? stage))
            throw new ArgumentException($"missing Stage reference #{stageId}");
        _Context = new UIBattleResult_Context(
            GameData.GetData<IZentorNetworkResult?>(ZDefine.KEY_GAME_BATTLE_RESULT, null), stageId, stage,
            GameData.GetData<ZCalcuateScore>(ZDefine.KEY_GAME_STAGE_SCORE, null)
            ?? throw new InvalidOperationException("nobody has left a score"));
        Log.Info($"UIBattleResult.SetAdItems(): _cachedAdRewardItems Length: {(object?)_Context.AdReward?.Length ?? "null"}");
        _1.Assign(_Context);
        _2.Assign(_Context);
    }

    public void Animate() => Turn(_1);

    [BoundInTemplate]
    public void OnFirstPageContinueClicked()
    {
        if (!_1.IsReady)
            return;
        _1.DisableAction();
        _1.FadeOut();
        _2.Object.SetActive(true);
        Turn(_2);
    }

    [BoundInTemplate]
    public void OnSecondPageContinueClicked()
    {
        if (!_2.IsReady)
            return;
        _2.DisableAction();
        bool isOffered = _Context.AdReward is [_, ..] && GameTools.IsGuideFinished() && OrreryAdsHelper.IsRewardedVideoAdAvailable();
        if (ZBattleUIBehaviour.HasInstance())
        {
            if (isOffered)
                OfferBonus().Forget(); // leaves the battle after the player's answer
            else
                ZBattleUIBehaviour.Instance!.OnDirectExit();
            return;
        }

        _onSeen.Raise();
        if (isOffered)
            ZUtility.Open<UIADBonusRewardWindow>(window => window.Setup(_Context.AdReward!, BonusSeconds));
    }

    /// <summary>Does the same as a tap, for Escape.</summary>
    public void GoOn()
    {
        if (_1.DismissCongratulation())
            return;
        if (_bonus.Object.ActiveSelf)
        {
            _bonus.GoBack();
            return;
        }

        _1.Hurry();
        if (_2.Object.ActiveSelf)
            OnSecondPageContinueClicked();
        else
            OnFirstPageContinueClicked();
    }

    public void Update()
    {
        if (!Input.WentDown(Key.Escape) || !ZBattleUIBehaviour.HasInstance()) // in the lobby the window handles the key
            return;
        if (TooltipManager.Instance is { IsWindowShown: true } explanation)
            explanation.HideWindowTooltip().Forget();
        else
            GoOn();
    }

    protected override void OnEnabled() => Pointers.AnyDown += OnAnyDown;

    protected override void OnDisabled() => Pointers.AnyDown -= OnAnyDown;

    private void OnAnyDown(PointerEvent pointer)
    {
        if (!pointer.IsLeftover) // of a double click on the banner before
            _1.Hurry();
    }

    private Task OfferBonus()
    {
        _bonus.Object.SetActive(true);
        _bonus.Setup(_Context.AdReward!, BonusSeconds);
        return _bonus.Open();
    }

    private void Turn(UIBattleResult_Pagination page) => page.Animate(_Context).Forget(page.Object.Name);
}
