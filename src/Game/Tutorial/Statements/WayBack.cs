using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

/// <summary>
/// The player is somewhere else than the script expects. A step that can start again from there catches it; otherwise the script ends
/// without an error.
/// </summary>
public sealed class GuideStrayedException(string message) : Exception(message);

internal static class GuideLobby
{
    /// <summary>Longest time that is counted for one picture, so that a hitch doesn't count as waiting.</summary>
    private const double LongestPicture = 0.1;

    private static readonly string[] _detours = [ZDefine.WINDOW_OPTION_WINDOW, ZDefine.WINDOW_PLAYER_INFO_WITHOUT_TITLE_BAR];

    /// <summary>True when the lobby isn't busy and no conversation is shown.</summary>
    public static bool IsAtRest =>
        ZLobbyModule.Instance is not { IsBusy: true } && !ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE)
        && !(UIChat.HasInstance() && UIChat.Instance!.Object.ActiveSelf);

    public static Vector2 CentreOf(SceneObject thing)
    {
        Vector3 centre = thing.Rect.ToWorld(new Vector3(thing.Rect.Area.Centre, 0));
        return new Vector2(centre.X, centre.Y);
    }

    /// <summary>
    /// The object that gets a tap on this object's middle: the object itself, a part of it, or a parent. Null when something else covers
    /// it.
    /// </summary>
    public static SceneObject? ReceiverOf(SceneObject thing)
    {
        if (IsShut(thing))
            return null;
        SceneObject? found = Pointers.ReceiverOf<IPointerClick>(Interface.Hit(CentreOf(thing))?.Object);
        return found != null && (IsWithin(found, thing) || IsWithin(thing, found)) ? found : null;
    }

    /// <summary>True when a parent takes no taps. It may also be faded out.</summary>
    public static bool IsShut(SceneObject thing)
    {
        for (SceneObject? above = thing; above != null; above = above.Parent)
            if (above.Get<CanvasGroup>() is { Interactable: false })
                return true;
        return false;
    }

    /// <summary>True when the object is there but disabled, only tells what is missing, or has a lock that breaks at any moment.</summary>
    public static bool IsAsleep(SceneObject thing) =>
        ReceiverOf(thing) is { } receiver
        && (receiver.Get<UIControl>() is { } control && (control.LooksDisabled || !control.IsInteractable)
            || receiver.GetInParents<UISystemLocker>() is { } locker && ZUtility.IsSystemUnlocked(locker.ID));

    /// <summary>Waits until the condition is true, or until the lobby was at rest for these real seconds.</summary>
    public static Task WaitAtRest(Func<bool> condition, float seconds, CancellationToken token) =>
        WaitAtRest(condition, seconds, () => false, token);

    /// <summary>The same, but each touch starts the time again.</summary>
    public static async Task WaitUntouched(Func<bool> condition, float seconds, CancellationToken token)
    {
        bool touched = false;
        Pointers.AnyDown += OnAnyDown;
        try
        {
            await WaitAtRest(condition, seconds, WasTouched, token);
        }
        finally
        {
            Pointers.AnyDown -= OnAnyDown;
        }

        void OnAnyDown(PointerEvent pointer) => touched = true;

        bool WasTouched()
        {
            bool was = touched;
            touched = false;
            return was;
        }
    }

    private static Task WaitAtRest(Func<bool> condition, float seconds, Func<bool> beginsAnew, CancellationToken token)
    {
        double rested = 0, last = Time.RealNow;
        return Wait.Until(() =>
        {
            double passed = Math.Min(Time.RealNow - last, LongestPicture);
            last = Time.RealNow;
            rested = IsAtRest && !beginsAnew() ? rested + passed : 0;
            return condition() || rested >= seconds;
        }, token);
    }

    /// <summary>
    /// Waits until the player has been in the settings, and in the profile behind them. Goes on after some seconds if they don't open.
    /// </summary>
    public static async Task WaitForReturn(float patience, CancellationToken token)
    {
        await WaitAtRest(IsAway, patience, token);
        await Wait.While(() => IsAway() || !IsAtRest, token);

        static bool IsAway() =>
            Array.Exists(_detours, name => UIWindowManager.Instance?.FindWindow(name) is { Object.ActiveInHierarchy: true });
    }

    public static bool IsWithin(SceneObject? node, SceneObject? above)
    {
        while (node != null && node != above)
            node = node.Parent;
        return node != null;
    }
}

/// <summary>
/// Leads players back who have left the tutorial's way. At first the step just starts again from where they are. If a window is in the way,
/// a pointer shows how to close it, but only after some time without a touch.
/// </summary>
internal static class GuideWayBack
{
    private const string Lost = "Guide.Lost";

    /// <summary>Seconds without a touch after which the player seems lost. Before that, they probably want to use the window.</summary>
    private const float IdleSeconds = 30;

    /// <summary>Pictures of buttons that close a window.</summary>
    private static readonly string[] _signs = ["button-close", "button-back", "icon-back"];

    /// <summary>Texts of buttons that close a window: "Cancel", "Close", "Later", "OK".</summary>
    private static readonly long[] _words =
        [ZDefine.LOCALIZATION_CANCEL, ZDefine.LOCALIZATION_CLOSE, 810003714, ZDefine.LOCALIZATION_CONFIRM];

    /// <summary>Called when the player is back on the way.</summary>
    public static void Forget() => GuideManager.RemoveData(Lost);

    /// <summary>Presses the button that closes the front window, if a tap could reach it.</summary>
    public static void Take()
    {
        if (UIWindowManager.Instance?.FrontWindow is { } front && WayOutOf(front) is { } way)
            Pointers.HandClick(way, new PointerEvent { Position = GuideLobby.CentreOf(way), Target = way });
    }

    /// <param name="isBack">True when the player has found the way back.</param>
    public static async Task Show(GuideNode node, string reason, Func<bool> isBack, CancellationToken token)
    {
        UIGenericWindow? front = UIWindowManager.Instance?.FrontWindow;
        bool coversBars = front is { Type: not WindowTypes.Inner }, isLostAgain = GuideManager.GetData<string>(Lost) == node.Place;
        bool hasWayOut = front != null && (coversBars || isLostAgain) && WayOutOf(front) != null;
        if (GameTools.IsGuideFinished() || !hasWayOut && !coversBars)
        {
            GuideManager.SetData(Lost, node.Place);
            throw new GuideStrayedException($"{node.Place}: {reason}");
        }

        bool IsOver() => isBack() || UIWindowManager.Instance?.FrontWindow != front;
        await GuideLobby.WaitUntouched(IsOver, IdleSeconds, token);
        if (IsOver() || WayOutOf(front!) is not { } way)
            return;
        bool touched = false;
        Pointers.AnyDown += OnAnyDown;
        UIPointer pointer = GuidePointers.PointAt(way, isInUse: true);
        try
        {
            await Wait.Until(() => IsOver() || touched || !way.Exists() || !way.ActiveInHierarchy, token);
        }
        finally
        {
            Pointers.AnyDown -= OnAnyDown;
            GuidePointers.Remove(pointer);
        }

        void OnAnyDown(PointerEvent touch) => touched = true;
    }

    private static SceneObject? WayOutOf(UIGenericWindow window)
    {
        IEnumerable<SceneObject> ways =
        [
            .. window.Object.AllBelow<UIImage>().Where(image => _signs.Contains(image.Sprite?.Name)).Select(image => image.Object),
            .. window.Object.AllBelow<UIButton>().Select(button => button.Object)
                .Where(button => button.Name.Equals("CloseButton", StringComparison.OrdinalIgnoreCase)),
            .. _words.Select(LocalizationManager.Get)
                .SelectMany(word => window.Object.AllBelow<UIText>().Where(text => text.Text == word)).Select(text => text.Object),
        ];
        return ways.Where(way => !GuideLobby.IsAsleep(way)).Select(GuideLobby.ReceiverOf).FirstOrDefault(way => way != null);
    }
}
