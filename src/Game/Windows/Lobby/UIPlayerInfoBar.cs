/*
 * Fills the bar from ZClient.Account and keeps it current through game events. OnCreated connects
 * the buttons and registers the listeners, OnEnabled refreshes the whole bar each time it appears,
 * and OnDestroyed takes the listeners away. The colour of the name follows _ObtainPass, which
 * comes from an awaited question or straight from the purchase event; both end in
 * RefreshPlayerName, which sets text and colour together.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The bar above all pages, with the player's name, level, energy, coins and stones.</summary>
public sealed partial class UIPlayerInfoBar : Component
{
    [FromTemplate] private readonly UIText _textPlayerName = null!;
    [FromTemplate] private readonly UIText _textPlayerGuildName = null!;
    [FromTemplate] private readonly UIText _textPlayerLevel = null!;
    [FromTemplate] private readonly UIImage _imagePlayerCard = null!;
    [FromTemplate] private readonly UIImage _imageExpBar = null!;
    [FromTemplate] private readonly TooltipShower _expTip = null!;
    [FromTemplate] private readonly UIButton _btnInfo = null!;

    /// <summary>Button that is shown when there are letters.</summary>
    [FromTemplate] private readonly UIButton _btnLetters = null!;

    [FromTemplate] private readonly UIButton _btnSetting = null!;
    [FromTemplate] private readonly UIButton _btnAnnounce = null!;
    [FromTemplate] private readonly UIButton _btnCoin = null!;
    [FromTemplate] private readonly UIButton _btnStone = null!;
    [FromTemplate] private readonly UIButton _btnEnergy = null!;

    /// <summary>
    /// Colour of the name without the pass, to return to when the pass is gone.
    /// </summary>
    private Colour _plainName;
    /// <summary>
    /// Last known state of the pass. False until the first answer, so the name starts plain.
    /// </summary>
    private bool _ObtainPass;

    protected override void OnCreated()
    {
        // Must run before the first RefreshPlayerName. Read later, the colour could already be
        // gold, and a name without the pass would stay gold.
        _plainName = _textPlayerName.Colour;
        Bind(_btnInfo, ZDefine.WINDOW_PLAYER_INFO_WITHOUT_TITLE_BAR);
        // Not through Bind, which opens a window by name only: this one must also be told to begin
        // with the letters.
        _btnLetters.Click.Add(() => ZUtility.Open<UIPlayerInfoWithoutTitleBar>(profile => profile.BeginWithLetters()));
        Bind(_btnSetting, ZDefine.WINDOW_OPTION_WINDOW);
        Bind(_btnAnnounce, ZDefine.WINDOW_ANNOUNCE);
        Bind(_btnEnergy, ZDefine.WINDOW_ENERGY_CHARGING);
        _btnCoin.Click.Add(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_COIN, true));
        _btnStone.Click.Add(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, true));

        Listen(EGameEvent.WINDOW_CLOSED, OnEventWindowClosed);
        Listen(EGameEvent.RESOURCE_CHANGED, _ => RefreshPlayerResource(false));
        Listen(EGameEvent.STAGE_RESULTED, _ => RefreshPlayerResource(false));
        Listen(EGameEvent.UI_CHECK_PLAYER_RESOURCE_CHANGE, _ => RefreshPlayerResource(true));
        Listen(EGameEvent.PLAYER_INFO_UPDATED, OnEventPlayerInfoUpdateTriggered);
        Listen(EGameEvent.PLAYER_RENAMED, _ => RefreshPlayerName());
        Listen(EGameEvent.HELMET_CHANGED, _ => RefreshPlayerHelmet().Forget());
        Listen(EGameEvent.STAGE_EXPRESSED, _ => RefreshPlayerExp());
        // The purchase settles the matter, so the state is stored and shown at once, without
        // asking again as RefreshPlayerNameColor does.
        Listen(EGameEvent.CARRIER_ELITEPASS_BUY_PASS, _ =>
        {
            ZUtility.ZPlayerElitePassInfo.Instance.SetElitePassUser(true);
            ShowPass(true);
        });
        Listen(EGameEvent.DAY_CHANGED, _ =>
        {
            // Drops what is known about the pass before asking anew; in the other order the answer
            // could still be the one from the day before.
            ZUtility.ZPlayerElitePassInfo.Instance.Forget();
            RefreshPlayerNameColor().Forget();
        });
        Listen(EGameEvent.AP_PERFORM, args =>
        {
            if (args is ZentorEvenAPPerformArgs change)
                DoAPEffect(change.StartValue, change.EndValue, change.Parent.Object, change.ToBattleEffect, Destroyed).Forget();
        });
    }

    protected override void OnEnabled()
    {
        // Runs on its own while the next line already draws the name in the last known colour. The
        // answer recolours it later.
        RefreshPlayerNameColor().Forget();
        OnEventPlayerInfoUpdateTriggered(null);
    }

    /// <summary>
    /// Listen registers each callback with this bar as its owner, so one call is enough for them
    /// all.
    /// </summary>
    protected override void OnDestroyed() => GameEventManager.UnregisterEvent(this);

    /// <summary>
    /// Looks up the window manager at the click, not now. Without one the click does nothing.
    /// </summary>
    private static void Bind(UIButton button, string window) =>
        button.Click.Add(() => UIWindowManager.Instance?.OpenWindow(window) ?? Task.CompletedTask);

    private void Listen(EGameEvent which, GameEventManager.eventCallback call) => GameEventManager.RegisterEvent(which, call, this);

    /// <param name="args">Null when the bar has just appeared: the numbers are set without an animation then.</param>
    private void OnEventPlayerInfoUpdateTriggered(GameEventArgs? args)
    {
        // Without an account nothing is touched, and the clock isn't started either.
        if (ZClient.Account == null)
            return;
        RefreshPlayerName();
        _textPlayerGuildName.Text = "";
        RefreshPlayerHelmet().Forget();
        RefreshPlayerExp();
        if (args != null)
            RefreshPlayerResource(true);
        else
            UpdatePlayerResource();
        StartClock();
    }

    /// <summary>For a control of the bar that opens the calendar.</summary>
    public void ShowDailyRewardWindow() => UIDailyWindow.Do_ShowLoginRewardWindow(0).Forget();

    private async Task RefreshPlayerNameColor() => ShowPass(await ZUtility.ZPlayerElitePassInfo.Instance.IsElitePassUser());

    private void ShowPass(bool obtained)
    {
        _ObtainPass = obtained;
        RefreshPlayerName();
    }

    private void RefreshPlayerName()
    {
        _textPlayerName.Text = ZClient.Account?.PlayerName ?? "";
        // Sets the colour in both cases, so that gold is also taken back.
        _textPlayerName.Colour = _ObtainPass ? GoldName._COLOR_NAME_GOLD : _plainName;
    }

    private async Task RefreshPlayerHelmet()
    {
        // The old picture stays until the new one is loaded, and also when there is no account.
        if (ZClient.Account is { } account)
            _imagePlayerCard.OverrideSprite = await ZUtility.GetCachedSprite(
                ZContentManager.Assets.GetHelmet(account.ImageIndex).CardImageAddr);
    }

    /// <summary>Updates the experience. The last level asks for none, so its bar is full.</summary>
    private void RefreshPlayerExp()
    {
        if (ZClient.Account is not { } account)
            return;
        _textPlayerLevel.Text = $"{account.Level}";
        long need = ZUtility.GetPlayerExpNeeded(account.Level) ?? 0;
        // With 150 of 600 points the bar is filled to 0.25. The cast keeps whole numbers from
        // being divided to 0, and the check keeps a level without a need from dividing by zero.
        _imageExpBar.FillAmount = need > 0 ? (float)account.Exp / need : 1;
        _expTip.SetString(need > 0 ? $"{NumberTexts.Grouped[account.Exp]} / {NumberTexts.Grouped[need]}" : "");
    }
}
