using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Workbench.Driving;

/// <summary>Keeps a picture of each window that a script comes by, in the language in which it begins.</summary>
public sealed class Album(string folder)
{
    /// <summary>
    /// Seconds since a window has come to rest.
    /// Where the script stays longer, a later picture takes the place of an earlier one: more has arrived by then.
    /// </summary>
    private static readonly double[] _moments = [0, 0.5, 2];

    /// <summary>Objects that cover a window while it waits for the servers, a scene or an answer.</summary>
    private static readonly string[] _covers = ["Fade", "NetworkConnecting", "MessageBox"];

    private readonly Dictionary<string, int> _taken = [];
    private string? _language;
    private string? _window;
    private double _rest;

    /// <returns>Whether this frame is to be drawn and taken.</returns>
    public bool IsDue(double seconds)
    {
        string? window = UIWindowManager.Instance?.TopWindow is { Performing: false } top ? top.WindowName : null;
        _rest = window == _window ? _rest + seconds : 0;
        _window = window;
        return window != null && _taken.GetValueOrDefault(window) is var taken && taken < _moments.Length && _rest >= _moments[taken]
            && !Pointers.IsAnyDown && (_language ??= LocalizationManager.CurrentLanguage) == LocalizationManager.CurrentLanguage
            && !_covers.Any(cover => Sight.Find(cover) != null)
            && !Sight.Everything().Any(node => node.Get<UIGenericWindow>() is { Performing: true });
    }

    /// <summary>Not when that very frame has brought another window, or closes this one.</summary>
    public void Take(Texture picture)
    {
        if (UIWindowManager.Instance?.TopWindow is not { Performing: false } top || top.WindowName != _window)
            return;
        _taken[_window!] = _taken.GetValueOrDefault(_window!) + 1;
        Directory.CreateDirectory(folder);
        PngFile.Write(picture, Path.Combine(folder, _window + ".png"));
    }
}
