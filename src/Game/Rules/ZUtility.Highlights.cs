using System.Diagnostics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Highlights;

namespace Zentor.Game.Rules;

// The lobby's badges: made anew with each login, dropped with each restart.
public static partial class ZUtility
{
    /// <summary>Milliseconds of a frame that may go into making badges.</summary>
    private const double FrameShare = 3;

    private static readonly Type[] _highlightTypes = [.. typeof(ZHighlight).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ZHighlight)) && !type.IsAbstract)];

    private static ZHighlight[] _highlights = [];

    /// <summary>All badges have made their nodes. Those who show them wait for it.</summary>
    public static bool HighlightInited { get; private set; }

    /// <summary>Once for each login, a few at a time: nobody should feel it. One that fails costs only its own marks.</summary>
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
                return; // another player may be there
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
