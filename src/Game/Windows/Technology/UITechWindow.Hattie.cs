using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// The character Hattie Rusk in the scene behind the window. She looks up when the player enters and after an upgrade.
public sealed partial class UITechWindow
{
    private const long Greeting = 810070070, Comment = 810070073;
    private const int Greetings = 3, Comments = 4;
    private const float TurnSeconds = 0.4f, LookSeconds = 4.5f, FadeSeconds = 0.25f;

    private static readonly Vector3 _up = new(0, 176, 0), _atWork = new(12, 200, 0);

    [FromTemplate] private readonly Outlook _bench = null!;
    [FromTemplate] private readonly CanvasGroup _speech = null!;
    [FromTemplate] private readonly UIText _textHattie = null!;

    private int _spoken;

    private async Task Speak(long first, int lines)
    {
        int spoken = ++_spoken;
        await Wait.NextFrame(Disabled); // the scene is created after the window
        _textHattie.Object.GetOrAdd<TypewriterEffect>()
            .Show(_textHattie, LocalizationManager.Get(first + Random.Shared.Next(lines)), 80, null, 0);
        _speech.FadeTo(1, FadeSeconds).Unscaled();
        _bench.Turn("Keeper", _up, TurnSeconds);
        await Wait.RealSeconds(LookSeconds, Disabled);
        if (spoken != _spoken)
            return;
        _speech.FadeTo(0, FadeSeconds).Unscaled();
        _bench.Turn("Keeper", _atWork, TurnSeconds);
    }
}
