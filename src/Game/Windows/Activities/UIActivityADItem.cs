/*
 * Shows one advertisement, filled by one of two Assign methods: from an event with its design
 * content, or from an ADInfo that brings only an address, an action and a time. Both set the
 * fields first, then load the servers' picture and show the time left and the lock, which are read
 * from those fields. A tap goes through OnBannerClick, which may stop at several checks before it
 * jumps to the target. _adMode remembers which kind is shown, as a missing picture and a missing
 * target are treated differently.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using Shortcut = Zentor.Game.App.ZActivityContent.ShortcutType;

namespace Zentor.Game.Windows;

/// <summary>
/// An advertisement for an event: its picture, the time that is left, and a button that leads there. The servers can send a picture.
/// </summary>
public sealed class UIActivityADItem : Component
{
    [FromTemplate] private readonly UIImage _picture = null!;
    [FromTemplate] private readonly UIImage _cargo = null!;
    [FromTemplate] private readonly UIRawImage _banner = null!;
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _line = null!;
    [FromTemplate] private readonly Countdown _remaining = null!;
    [FromTemplate] private readonly SceneObject _loadingEffect = null!;
    [FromTemplate] private readonly SceneObject _notFoundEffect = null!;
    [FromTemplate] private readonly UIButton _button = null!;
    [FromTemplate] private readonly SceneObject _go = null!;

    /// <summary>Replaces the button while the target is locked.</summary>
    [FromTemplate] private readonly SceneObject _lock = null!;

    [FromTemplate] private readonly UIText _lockHint = null!;

    /// <summary>
    /// The address as it was asked for, with its tags still in it. LoadImage compares with it to
    /// skip a repeated request and to recognize a late answer.
    /// </summary>
    private string _lastUrl = "";
    private Shortcut _shortcut;
    private long _activity;
    /// <summary>
    /// Below 0 the event hasn't begun, and the number without its sign is the time until it does.
    /// </summary>
    private int _remainingTime;
    private bool _adMode;

    /// <summary>Called for a tap. True when it only scrolled the advertisement to the middle.</summary>
    public Func<bool>? ComesForward { get; set; }

    /// <summary>Called after a tap that leads somewhere.</summary>
    public Action? Done { get; set; }

    /// <returns>Completed when the event's own picture is loaded.</returns>
    public Task Assign(ActivityInfo info, ZActivityContent content)
    {
        _adMode = false;
        _activity = info.ActivityID;
        _shortcut = content.shortcutType;
        _remainingTime = info.RemainingTime;
        _name.Text = content.Name;
        _line.Text = content.AdMessage.Length > 0 ? content.AdMessage : content.Description;
        // Both pictures load side by side, and the returned task waits for both. The servers'
        // banner isn't part of it.
        Task pictures = Task.WhenAll(ZUtility.SetImageAsync(_picture, content.adImageAddr),
            ZUtility.SetImageAsync(_cargo, content.cargoImageAddr));
        LoadImage(AddressOf(info.ActivityID));
        ShowRemaining();
        ShowLock();
        return pictures;
    }

    public void Assign(ADInfo ad)
    {
        _adMode = true;
        // A number without a case of its own in OnBannerClick leads nowhere.
        _shortcut = (Shortcut)ad.ActionType;
        _remainingTime = ad.RemainingTime;
        // A parameter that isn't a whole number becomes 0.
        _activity = long.TryParse(ad.ActionParam, NumberStyles.Integer, CultureInfo.InvariantCulture, out long id) ? id : 0;
        _name.Text = _line.Text = "";
        LoadImage(ad.URL);
        ShowRemaining();
        ShowLock();
    }

    protected override void OnCreated() => _button.Click.Add(OnBannerClick);

    /// <summary>
    /// The downloaded texture belongs to this item, which must dispose of it here as well as when
    /// LoadImage replaces it.
    /// </summary>
    protected override void OnDestroyed() => _banner.Texture?.Dispose();

    /// <summary>Address of the event's picture on the servers; empty for none.</summary>
    private static string AddressOf(long activity)
    {
        // Without a configuration the address is empty, and LoadImage then asks for nothing.
        string address = Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.ActivityAdUrl ?? "";
        try
        {
            return string.Format(CultureInfo.InvariantCulture, address, activity);
        }
        catch (FormatException error)
        {
            // The address is still used as it stands, so a faulty pattern costs the number in it
            // but doesn't stop the advertisement.
            Log.Error($"Error on parsing ActivityAdUrl content from server configuration. {error.Message}");
            return address;
        }
    }

    /// <summary>Loads the servers' picture. Without an address the event's own one stays.</summary>
    private void LoadImage(string? url)
    {
        // The same address again keeps the picture, or the download that is still running.
        if (url == _lastUrl)
            return;
        _lastUrl = url ?? "";
        // The old picture goes before the new one is asked for, so that it isn't seen with another
        // advertisement while loading.
        _banner.Texture?.Dispose();
        _banner.Texture = null;
        _banner.Object.SetActive(false);
        _notFoundEffect.SetActive(false);
        _loadingEffect.SetActive(_lastUrl.Length > 0);
        if (_lastUrl.Length == 0)
            return;
        // Kept for the callback, which can come after another Assign has changed _lastUrl.
        string asked = _lastUrl;
        string address = asked
            .Replace(ZDefine.ACTIVITY_URL_TAG_CLIENT_LANGUAGE, LocalizationManager.CurrentLanguage, StringComparison.Ordinal)
            .Replace(ZDefine.ACTIVITY_URL_TAG_CLIENT_VERSION, Device.Version, StringComparison.Ordinal);
        WebDownloaderTexture.Get(address, texture =>
        {
            // The answer came too late: the item is gone or wants another picture. Nobody else
            // would take the texture, so it is disposed of here.
            if (IsDestroyed || asked != _lastUrl)
            {
                texture?.Dispose();
                return;
            }

            _banner.Texture = texture;
            _banner.Object.SetActive(texture != null);
            // An event still has its own picture when the download fails, so only an advertisement
            // from the servers shows that nothing was found.
            _notFoundEffect.SetActive(texture == null && _adMode);
            _loadingEffect.SetActive(false);
        });
    }

    private void ShowRemaining()
    {
        // -3600 counts down from 3600 with the text for a coming start, and 600 counts down from
        // 600 with the text for the time left. 0 and anything from UNLIMIT_REMAIN_TIME upwards
        // show no time.
        bool isAhead = _remainingTime < 0, isShown = isAhead || _remainingTime is > 0 and < (int)ZDefine.UNLIMIT_REMAIN_TIME;
        // The parent is switched, so whatever else lies in it disappears together with the
        // countdown.
        _remaining.Object.Parent!.SetActive(isShown);
        if (isShown)
            _remaining.Begin(Math.Abs(_remainingTime),
                isAhead ? LocalizationManager.Get(ZDefine.LOCALIZATION_LIMITED_TIME_STARTS) : ZUtility.GetTimeLeftText(_shortcut));
    }

    /// <summary>True when the system that an advertisement leads to is unlocked.</summary>
    internal static bool IsOpen(Shortcut shortcut) =>
        SystemOf(shortcut) is var system && (system == 0 || ZUtility.IsSystemUnlocked(system));

    private void ShowLock()
    {
        // Needed only for the hint; IsOpen finds the system by itself.
        long system = SystemOf(_shortcut);
        bool isOpen = IsOpen(_shortcut);
        _go.SetActive(isOpen);
        _lock.SetActive(!isOpen);
        _lockHint.Text = isOpen ? "" : ZUtility.GetSystemUnlockHint(system);
    }

    /// <summary>
    /// 0 stands for a target that no system locks.
    /// </summary>
    private static long SystemOf(Shortcut shortcut) => shortcut switch
    {
        Shortcut.Activity => ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY,
        Shortcut.Unlimited => ZDefine.SYSTEM_UNLOCK_ID_UNLIMITED,
        _ => 0,
    };

    private async Task OnBannerClick()
    {
        // A banner at the side is only brought to the middle, and it takes another tap to follow
        // it.
        if (ComesForward?.Invoke() == true)
            return;
        // Before the start there is only a message, and Done isn't called.
        if (_remainingTime < 0)
        {
            ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_ACTIVITY_AD_PRE_SHOW), showIcon: true);
            return;
        }

        if (_adMode && _shortcut == Shortcut.None)
            return;
        // Called before the jump, which may take a while to complete.
        Done?.Invoke();
        // Asked again at the tap, since the lock on display was set when the item was assigned.
        if (!CheckSystemUnlock(SystemOf(_shortcut)))
            return;
        switch (_shortcut)
        {
            case Shortcut.Activity: await Jump2Activity(); break;
            case Shortcut.Unlimited: UIShortcut.GoMissionEndless(); break;
            case Shortcut.Elite: await UIElitePassWindow.OpenFresh(); break;
            case Shortcut.TotalReputation: await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_RANKING); break;
            case Shortcut.Shop: JumpToShop(); break;
        }
    }

    private static bool CheckSystemUnlock(long id)
    {
        if (id == 0 || ZUtility.IsSystemUnlocked(id))
            return true;
        ZUtility.ShowFloatingWindow(
            LocalizationManager.Format(ZDefine.LOCALIZATION_ACTIVITY_AD_SYSTEM_LOCKED, ZUtility.GetSystemUnlockString(id)), showIcon: true);
        return false;
    }

    private async Task Jump2Activity()
    {
        // The list may no longer hold the event, and then the tap ends here without a message.
        if ((await ZUtility.GetActivities()).Find(activity => activity.DesignID == _activity) is not { } found)
            return;
        // Handed over through GameData, so it has to be stored before the jump.
        GameData.SetData(ZDefine.KEY_SHORTCUT_ACTIVITY_DETAIL_ID, found);
        UIShortcut.GoMissionActivity();
    }

    private void JumpToShop()
    {
        // Takes the first shop of the event's type and the page that this shop is on. If any link
        // is missing, or the list of shops is empty, nothing opens.
        if (ZentorDocument.Instance!.Activity.GetValueOrDefault(_activity)?.ActivityType?.ShopEnable?.ID is not [var shop, ..]
            || ZentorDocument.Instance.ShopSetting.GetValueOrDefault(shop)?.PageType is not { } page)
        {
            return;
        }

        // A gacha page is opened by its own value, an event page by the shop's number. Pages of
        // another kind are not opened from here.
        if (page.CatCase == PageType.CatOneofCase.Gacha)
            UIShortcut.GoMallGacha(page.Gacha);
        else if (page.CatCase == PageType.CatOneofCase.Activity)
            UIShortcut.GoMallActivity(shop);
    }
}
