using System.Diagnostics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Highlights;

namespace Zentor.Game.Rules;

// Creates the lobby's badges with each login and removes them with each restart.
public static partial class ZUtility
{
    /// <summary>Milliseconds of a frame that can be used for creating badges.</summary>
    private const double FrameShare = 3;

    private static readonly Type[] _highlightTypes =
        [.. typeof(ZHighlight).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ZHighlight)) && !type.IsAbstract)];

    private static ZHighlight[] _highlights = [];

    /// <summary>True when all badges have created their nodes.</summary>
    public static bool HighlightInited { get; private set; }

    /// <summary>
    /// Creates the badges after a login, a few in each frame so that it isn't noticed. One that fails doesn't affect the others.
    /// </summary>
    public static async Task InitHighlightInfo()
    {
        if (_highlights.Length > 0)
            return;
        HighlightAnswers.Current = new HighlightAnswers();
        ZHighlight[] made = _highlights = [.. _highlightTypes.Select(type => (ZHighlight)Activator.CreateInstance(type)!)];
        List<Task> registered = [];
        var frame = Stopwatch.StartNew();
        foreach (ZHighlight highlight in made)
        {
            registered.Add(Register(highlight));
            if (frame.Elapsed.TotalMilliseconds < FrameShare)
                continue;
            await Wait.NextFrame();
            if (_highlights != made)
                return; // another player may have signed in
            frame.Restart();
        }

        await Task.WhenAll(registered);
        if (_highlights == made)
            HighlightInited = true;
    }

    public static void ResetHighlightInfo()
    {
        ZHighlight[] dropped = _highlights;
        _highlights = [];
        HighlightInited = false;
        ZHighlightCache.Clear();
        foreach (ZHighlight highlight in dropped)
        {
            try
            {
                highlight.Unregister();
            }
            catch (Exception error)
            {
                Log.Error(error, $"{highlight.GetType().Name} can't be dropped");
            }
        }
    }

    private static async Task Register(ZHighlight highlight)
    {
        try
        {
            await highlight.Register();
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException)
                Log.Warning($"{highlight.GetType().Name} has no marks: {error}");
        }
    }
}
