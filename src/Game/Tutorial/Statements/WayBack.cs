using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

/// <summary>The player is somewhere else than the script. Whoever can begin anew from there catches it; otherwise the run ends quietly.</summary>
public sealed class GuideStrayedException(string message) : Exception(message);

internal static class GuideLobby
{
    /// <summary>The longest time that one picture counts for: a machine that halts for a moment isn't a player who waits.</summary>
    private const double LongestPicture = 0.1;

    /// <summary>Nothing is on its way, and nobody speaks.</summary>
    public static bool IsAtRest => ZLobbyModule.Instance is not { IsBusy: true } && !ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE)
        && !(UIChat.HasInstance() && UIChat.Instance!.Object.ActiveSelf);

    public static Vector2 CentreOf(SceneObject thing)
    {
        Vector3 centre = thing.Rect.ToWorld(new Vector3(thing.Rect.Area.Centre, 0));
        return new Vector2(centre.X, centre.Y);
    }

    /// <summary>Who gets a tap on the thing's middle: itself, a part of it, or what it is a part of. Null when something lies above.</summary>
    public static SceneObject? ReceiverOf(SceneObject thing)
    {
        if (IsShut(thing))
            return null;
        SceneObject? found = Pointers.ReceiverOf<IPointerClick>(Interface.Hit(CentreOf(thing))?.Object);
        return found != null && (IsWithin(found, thing) || IsWithin(thing, found)) ? found : null;
    }

    /// <summary>What it is a part of takes no taps, and may have faded out.</summary>
    public static bool IsShut(SceneObject thing)
    {
        for (SceneObject? above = thing; above != null; above = above.Parent)
            if (above.Get<CanvasGroup>() is { Interactable: false })
                return true;
        return false;
    }

    /// <summary>It is there, but a tap would do nothing, or only say what is missing first.</summary>
    public static bool IsAsleep(SceneObject thing) => ReceiverOf(thing)?.Get<UIControl>() is { } control && (control.LooksDisabled || !control.IsInteractable);

    /// <summary>Until it is so, or the lobby has been at rest for so many real seconds without it.</summary>
    public static Task WaitAtRest(Func<bool> condition, float seconds, CancellationToken token) => WaitAtRest(condition, seconds, () => false, token);

    /// <summary>The same, but each touch begins the seconds anew.</summary>
    public static async Task WaitUntouched(Func<bool> condition, float seconds, CancellationToken token)
    {
        bool touched = false;
        Pointers.AnyDown += OnAnyDown;
        try
        {
            await WaitAtRest(condition, seconds, () => touched && !(touched = false), token);
        }
        finally
        {
            Pointers.AnyDown -= OnAnyDown;
        }

        void OnAnyDown(PointerEvent pointer) => touched = true;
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

    /// <summary>Until the window that comes now has been closed again. It may not come at all.</summary>
    public static async Task WaitForReturn(float patience, CancellationToken token)
    {
        UIGenericWindow? before = UIWindowManager.Instance?.FrontWindow;
        await WaitAtRest(() => UIWindowManager.Instance?.FrontWindow != before, patience, token);
        if (UIWindowManager.Instance?.FrontWindow is { } opened && opened != before)
            await Wait.While(() => opened.Exists() && opened.Object.ActiveInHierarchy, token);
    }

    public static bool IsWithin(SceneObject? node, SceneObject? above)
    {
        while (node != null && node != above)
            node = node.Parent;
        return node != null;
    }
}

/// <summary>
/// For players who have left the way of the tutorial. First its step begins anew, from wherever they are. Where that doesn't
/// help, a window lies over the way: a pointer shows how to leave it, but only to those who don't know what to do there.
/// </summary>
internal static class GuideWayBack
{
    private const string Lost = "Guide.Lost";

    /// <summary>Whoever has opened something wants to use it: seconds without a touch after which they look lost.</summary>
    private const float IdleSeconds = 30;

    /// <summary>How a way out looks.</summary>
    private static readonly string[] _signs = ["button-close", "button-back", "icon-back"];

    /// <summary>"Cancel", "Close", "OK": a question has nothing else, and a notice only the last.</summary>
    private static readonly long[] _words = [800000051, 810001002, 800000050];

    /// <summary>The player is back on the way.</summary>
    public static void Forget() => GuideManager.RemoveData(Lost);

    /// <summary>As a tap on what leads out of the front window. Where a tap wouldn't get through, this doesn't either.</summary>
    public static void Take()
    {
        if (UIWindowManager.Instance?.FrontWindow is { } front && WayOutOf(front) is { } way)
            Pointers.HandClick(way, new PointerEvent { Position = GuideLobby.CentreOf(way), Target = way });
    }

    /// <param name="isBack">Whether the player has found the way meanwhile.</param>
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
            .. window.Object.AllBelow<UIButton>().Select(button => button.Object).Where(button => button.Name.Equals("CloseButton", StringComparison.OrdinalIgnoreCase)),
            .. _words.Select(LocalizationManager.Get).SelectMany(word => window.Object.AllBelow<UIText>().Where(text => text.Text == word)).Select(text => text.Object),
        ];
        return ways.Where(way => !GuideLobby.IsAsleep(way)).Select(GuideLobby.ReceiverOf).FirstOrDefault(way => way != null);
    }
}
