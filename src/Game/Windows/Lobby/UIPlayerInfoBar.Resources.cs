/*
 * Keeps the numbers shown in the bar apart from the account's real ones, so that a difference can
 * be animated at the right moment. UpdatePlayerResource copies everything without animation, while
 * RefreshPlayerResource compares both sides and counts towards the account's values. A clock
 * started by StartClock calls APCountDown once a second for the energy and its countdown. Energy
 * effects and the clock write the same text, so _apEffects keeps the clock away while an effect
 * runs.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// The player's energy, coins and stones. A loss is counted down at once, a gain only when the window that shows it has closed. The bar also
// updates the energy as time passes, and sends an event for others that show it.
public sealed partial class UIPlayerInfoBar
{
    /// <summary>Windows that show gains.</summary>
    private static readonly HashSet<string> _effectWindowName =
    [
        ZDefine.WINDOW_REWARD, ZDefine.WINDOW_MALL_REWARD, ZDefine.WINDOW_AD_BONUS_REWARD_RECEIVED,
        ZDefine.WINDOW_CAMPAIGN_REWARD, ZDefine.WINDOW_BATTLE_RESULT, ZDefine.WINDOW_ENERGY_CHARGING,
    ];

    [FromTemplate] private readonly UIImage _imageAPBar = null!;
    [FromTemplate] private readonly UIText _textAPCD = null!;
    [FromTemplate] private readonly SceneObject _goAPCDRoot = null!;
    [FromTemplate] private readonly UIText _textOwnedAP = null!;
    [FromTemplate] private readonly UIText _textOwnedCoin = null!;
    [FromTemplate] private readonly UIText _textOwnedStone = null!;
    [FromTemplate] private readonly Template _coinEffect = null!;
    [FromTemplate] private readonly Template _stoneEffect = null!;
    [FromTemplate] private readonly Template _apIncreaseEffect = null!;
    [FromTemplate] private readonly Template _apDecreaseEffect = null!;
    [FromTemplate(Optional = true)] private readonly SoundClip? _acToBattleEffect = null;

    /// <summary>Seconds that the effect plays before the number changes, and while it changes. Coins and stones change at once.</summary>
    [FromTemplate]
    private readonly float _coinEffectDelay = 0, _stoneEffectDelay = 0, _apIncreaseEffectDelay = 0, _apDecreaseEffectDelay = 0;
    [FromTemplate]
    private readonly float _coinEffectDuration = 0.5f, _stoneEffectDuration = 0.5f,
        _apIncreaseEffectDuration = 0.5f, _apDecreaseEffectDuration = 0.5f;

    /// <summary>
    /// The energy last settled on; -1 until it is first read, and until then the clock sends no
    /// event.
    /// </summary>
    private int _curAP = -1;
    /// <summary>
    /// The coins as shown at this moment, including the steps of a running count.
    /// </summary>
    private int _curCoin = -1;
    private int _curStone = -1;
    /// <summary>
    /// Number of energy effects that hold the text. The clock writes only at 0.
    /// </summary>
    private int _apEffects;
    private CancellationTokenSource? _clock;
    /// <summary>
    /// Coins, stones and energy have a source each, so a new count replaces only the one of its own
    /// kind.
    /// </summary>
    private CancellationTokenSource? _coinCount;
    private CancellationTokenSource? _stoneCount;
    private CancellationTokenSource? _apCount;

    private void OnEventWindowClosed(GameEventArgs args)
    {
        if (!GameData.GetData(ZDefine.KEY_GAME_SKIP_RESOURCE_CHECK, false)
            && args is ZentorEventWindowClosedArgs closed && _effectWindowName.Contains(closed.WindowName))
        {
            RefreshPlayerResource(true);
        }
    }

    /// <summary>
    /// Needs an account to be present.
    /// </summary>
    private void UpdatePlayerResource()
    {
        Account account = ZClient.Account!;
        _curCoin = account.Coin;
        _curStone = account.Stone;
        _curAP = GameTools.GetCurrentAP();
        _textOwnedCoin.Text = NumberTexts.Grouped[_curCoin];
        _textOwnedStone.Text = NumberTexts.Grouped[_curStone];
        ShowAP(_curAP);
    }

    /// <param name="doIncreace">True to show gains, too.</param>
    private void RefreshPlayerResource(bool doIncreace)
    {
        // Without doIncreace, a loss of coins or stones is needed to get past here, but then all
        // differences are shown. Example: coins 100 to 80 and stones 5 to 7 also shows the gain of
        // stones. Energy has no part in this test.
        if (ZClient.Account is not { } account || !doIncreace && account.Coin >= _curCoin && account.Stone >= _curStone)
            return;
        if (_curCoin != account.Coin)
        {
            if (_curCoin < account.Coin)
                Burst(_coinEffect, _btnCoin.Object, _coinEffectDelay + _coinEffectDuration);
            // Storing each step in _curCoin lets a count from 100 to 200 that is replaced at 150
            // continue from 150.
            Run(_curCoin, account.Coin, _coinEffectDuration,
                value => _textOwnedCoin.Text = NumberTexts.Grouped[_curCoin = value], Renew(ref _coinCount)).Forget("coins");
        }

        if (_curStone != account.Stone)
        {
            if (_curStone < account.Stone)
                Burst(_stoneEffect, _btnStone.Object, _stoneEffectDelay + _stoneEffectDuration);
            Run(_curStone, account.Stone, _stoneEffectDuration,
                value => _textOwnedStone.Text = NumberTexts.Grouped[_curStone = value], Renew(ref _stoneCount)).Forget("stones");
        }

        // ShowAP doesn't store its steps, so _curAP keeps its value until DoAPEffect has finished.
        if (GameTools.GetCurrentAP() is var energy && energy != _curAP)
            DoAPEffect(_curAP, energy, null, false, Renew(ref _apCount)).Forget("energy");
    }

    private async Task DoAPEffect(int startValue, int endValue, SceneObject? parent, bool useEffect, CancellationToken stopped)
    {
        // Raised before the first wait, so no tick of the clock can come between.
        _apEffects++;
        try
        {
            (Template effect, float delay, float duration) = startValue < endValue
                ? (_apIncreaseEffect, _apIncreaseEffectDelay, _apIncreaseEffectDuration)
                : (_apDecreaseEffect, _apDecreaseEffectDelay, _apDecreaseEffectDuration);
            Burst(effect, parent ?? _btnEnergy.Object, delay + duration);
            if (useEffect)
                AudioManager.PlaySound(_acToBattleEffect);
            await Wait.RealSeconds(delay, stopped);
            await Run(startValue, endValue, duration, ShowAP, stopped);
        }
        finally
        {
            if (!useEffect) // the number stays when a flight starts, because the servers take the energy only with the result
                _apEffects--;
        }

        // Not reached when the effect was cancelled. The energy is read again because it may have
        // changed while the effect played.
        _curAP = GameTools.GetCurrentAP();
    }

    /// <summary>Counts a number up or down. When it is stopped the number stays, and the next call goes on from there.</summary>
    private async Task Run(int from, int to, float seconds, Action<int> show, CancellationToken stopped)
    {
        // Both the tween and the wait below run on unscaled time, so they end together even when
        // the game's time is slowed or halted.
        Tween count = Tween.Count((long)from, to, seconds, value => show((int)value), this).Unscaled();
        using (stopped.Register(count.Kill))
            await Wait.RealSeconds(seconds, stopped);
        // Sets the exact target. A cancelled wait throws before this, so a replaced count can't
        // jump to its old target.
        show(to);
    }

    /// <summary>Plays an effect at the changing number, above everything else.</summary>
    private static void Burst(Template effect, SceneObject place, float seconds)
    {
        SceneObject made = effect.Instantiate(place), canvas = place;
        // Climbs to the nearest canvas, beginning with the place itself, or to the topmost object
        // if there is none.
        while (canvas.Parent is { } above && canvas.Get<Canvas>() == null)
            canvas = above;
        made.SetParent(canvas, keepWorldPlace: true);
        Tween.After(seconds, () => made.Destroy(), made.Rect).Unscaled();
    }

    /// <summary>
    /// Cancels the previous run of the same field and gives a token for the next one, which also
    /// ends when the bar is destroyed.
    /// </summary>
    private CancellationToken Renew(ref CancellationTokenSource? running)
    {
        running?.Cancel();
        running = CancellationTokenSource.CreateLinkedTokenSource(Destroyed);
        return running.Token;
    }

    /// <summary>
    /// Calling this again replaces the clock, so two never tick side by side.
    /// </summary>
    private void StartClock() => Tick(Renew(ref _clock)).Forget();

    private async Task Tick(CancellationToken stopped)
    {
        // The first tick comes at once. Only the exception of a cancelled wait ends the loop.
        for (; ; await Wait.Seconds(1, stopped))
            APCountDown();
    }

    private void APCountDown()
    {
        if (ZClient.Account == null)
            return;
        int old = _curAP;
        GameTools.APCountDown(out int remain, out int owned, out int unit);
        if (_apEffects == 0)
        {
            // Shows the settled value and not the owned one, so a larger gain stays unseen until
            // RefreshPlayerResource animates it.
            ShowAP(_curAP);
            _goAPCDRoot.SetActive(remain > 0);
            // The time to the next point. With 750 seconds remaining and a unit of 300, the rest
            // is 150, shown as "02 : 30". A unit of 0 would make the remainder fail.
            int rest = unit > 0 ? remain % unit : remain;
            _textAPCD.Text = remain < 1 ? "" : $"{rest / 60:00} : {rest % 60:00}";
        }

        if (old == -1 || owned == old)
            return;
        // A single point is taken over silently and appears with the next tick. Any other
        // difference is left for RefreshPlayerResource, and the event is sent on every tick until
        // it is settled.
        if (owned - old == 1)
            _curAP = owned;
        new ZentorEventPlayerApChangedArgs().SendEvent();
    }

    private void ShowAP(int value)
    {
        int most = ZClient.Account?.MaximumActionPoint ?? 0;
        _textOwnedAP.Text = $"{NumberTexts.Grouped[value]} / {most}";
        // 45 of 60 fills 0.75 of the bar. Without a known maximum it stays empty, which also
        // avoids a division by zero.
        _imageAPBar.FillAmount = most > 0 ? (float)value / most : 0;
    }
}
