using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Shows the distances ahead in the endless stage, and the player's best one.</summary>
public sealed class EndlessCourse : Component
{
    private const string Unknown = "--";
    private const long Miles = 810005113;

    /// <summary>Distance between two marks.</summary>
    private const int MarkStep = 2000;

    [FromTemplate] private readonly UIText _textBestHistory = null!;
    [FromTemplate] private readonly UIText[] _textMarks = null!;

    /// <summary>Text for a score.</summary>
    public static string Figure(long number) => number > 0 ? NumberTexts.Grouped[number] : Unknown;

    /// <summary>Text for a distance, with its unit.</summary>
    public static string Distance(long miles) => miles > 0 ? $"{NumberTexts.Grouped[miles]} {Texts.Get(Miles)}" : Unknown;

    protected override void OnEnabled()
    {
        int best = SaveManager.GetInt(ZDefine.KEY_GAME_BEST_UNLIMITED_DISTANCE_RECORD_HISTORY), first = Math.Max(best / MarkStep, 1);
        _textBestHistory.Text = Distance(best);
        for (int i = 0; i < _textMarks.Length; i++)
            _textMarks[i].Text = Distance((first + i) * MarkStep);
    }
}
