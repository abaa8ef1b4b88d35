using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Workbench.Driving;

/// <summary>
/// Taps like an impatient player: before anything is ready, twice, with two fingers, beside buttons and on closing windows, with
/// Escape in between. It never agrees to close the game.
/// </summary>
internal sealed class WildHands(int seed)
{
    private const int MostFingers = 2;
    private const long QuitMessage = 800000086;

    private readonly Random _random = new(seed);
    private readonly Vector2?[] _fingers = new Vector2?[MostFingers];

    /// <summary>The touches and keys of one frame.</summary>
    public IEnumerable<InputEvent> Move(IEnumerable<SceneObject> seen)
    {
        for (int finger = 0; finger < MostFingers; finger++)
        {
            if (_fingers[finger] is { } down)
            {
                if (_random.Next(3) > 0)
                    continue;
                _fingers[finger] = null;
                yield return new InputEvent(InputKind.PointerUp, finger, down);
            }
            else if (_random.Next(12) == 0 && Aim(seen) is { } place && !Quits(place))
            {
                _fingers[finger] = place;
                yield return new InputEvent(InputKind.PointerDown, finger, place);
            }
        }

        if (_random.Next(40) == 0)
            yield return new InputEvent(InputKind.KeyDown, Key: Key.Escape);
    }

    /// <summary>A point to tap: mostly on a button, sometimes anywhere.</summary>
    private Vector2? Aim(IEnumerable<SceneObject> seen)
    {
        if (_random.Next(6) == 0)
            return new Vector2(_random.NextSingle(), _random.NextSingle()) * Screen.Size;
        SceneObject[] buttons = [.. seen.Where(node => node.Components.Any(component => component is IPointerClick))];
        if (buttons.Length == 0)
            return null;
        return Sight.PointOf(buttons[_random.Next(buttons.Length)].Rect, _random.NextSingle(), _random.NextSingle());
    }

    private static bool Quits(Vector2 place)
    {
        if (Sight.Find($"text {QuitMessage}") == null)
            return false;
        if (Sight.Find($"text {ZLobbyModule.QuitTitle}") == null)
            return false;
        for (SceneObject? at = Interface.Hit(place)?.Object; at != null; at = at.Parent)
            if (at.Name == "btnConfirm")
                return true;
        return false;
    }
}
