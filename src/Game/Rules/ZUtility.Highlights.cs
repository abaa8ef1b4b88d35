using Zentor.Core;
using Zentor.Game.Highlights;

namespace Zentor.Game.Rules;

// The lobby's badges: made anew with each login, dropped with each restart.
public static partial class ZUtility
{
    private static readonly Type[] _highlightTypes = [.. typeof(ZHighlight).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ZHighlight)) && !type.IsAbstract)];

    private static ZHighlight[] _highlights = [];

    /// <summary>All badges have made their nodes. Those who show them wait for it.</summary>
    public static bool HighlightInited { get; private set; }

    /// <summary>Once for each login. One that fails costs only its own marks.</summary>
    public static async Task InitHighlightInfo()
    {
        if (_highlights.Length > 0)
            return;
        HighlightAnswers.Current = new HighlightAnswers();
        ZHighlight[] made = _highlights = [.. _highlightTypes.Select(type => (ZHighlight)Activator.CreateInstance(type)!)];
        await Task.WhenAll(made.Select(Register));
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
