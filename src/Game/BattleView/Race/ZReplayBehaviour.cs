using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>
/// One row of a race's standings: place, helmet, name, and what is left of the way or of the boss. Texts change only with their value.
/// </summary>
public sealed class ZReplayBehaviour : Component
{
    [FromTemplate] private readonly UIText PlayerNameText = null!;
    [FromTemplate] private readonly UIImage SkinImage = null!;
    [FromTemplate] private readonly UIText RankText = null!;
    [FromTemplate] private readonly UIText ValueText = null!;

    /// <summary>Pictures for a racer on the way, at the boss, shot down and at the goal. One of them is shown.</summary>
    [FromTemplate] private readonly SceneObject[] Phases = [];

    /// <summary>Background of the player's own row.</summary>
    [FromTemplate] private readonly SceneObject HighlightPos = null!;

    /// <summary>Plays "up" and "down" when the player gains or loses a place.</summary>
    [FromTemplate] private readonly TimelineController _highlight = null!;

    /// <summary>Seconds that a row needs to its new place, roughly.</summary>
    [FromTemplate] private readonly float TransformDuration = 0.25f;

    private const long MilesLeft = 810005114;

    /// <summary>Texts for the rest of the way, which all rows share, and the language's format for them.</summary>
    private static (string Format, NumberTexts Texts) _left = ("", NumberTexts.Plain);

    private int _phase = -1;
    private int _value = -1;

    /// <summary>Place in the race; 0 before the first update.</summary>
    public int Rank { get; private set; }

    public IReplayAccessor Source { get; private set; } = null!;

    public void Assign(IReplayAccessor source)
    {
        Source = source;
        if (LocalizationManager.Get(MilesLeft) is var format && format != _left.Format)
            _left = (format, new NumberTexts(format));
        PlayerNameText.Text = source.Target.PlayerName;
        if (source.Target.SkinID != 0)
            ZUtility.SetCachedSprite(SkinImage, ZContentManager.Assets.GetHelmet(source.Target.SkinID).CardImageAddr,
                setNativeSize: false).Forget();
        UpdateValue(Fixed.Zero);
    }

    public int CompareTo(ZReplayBehaviour other) => Source.CompareTo(other.Source);

    /// <param name="start">Seconds of the battle at which the race began. Times count from there, as on the result's page.</param>
    public void UpdateValue(Fixed start)
    {
        int phase = Source.GetValue(ZReplay.ValueKeys.Phase);
        if (phase < 0 || phase >= Phases.Length)
            return;
        int value = Source.GetValue(phase);
        if (phase == _phase && value == _value)
            return;
        if (phase != _phase)
            for (int i = 0; i < Phases.Length; i++)
                Phases[i].SetActive(i == phase);
        _phase = phase;
        _value = value;
        ValueText.Text = phase switch
        {
            ZReplay.ValueKeys.Mileage => _left.Texts[Math.Max(0, value)],
            ZReplay.ValueKeys.BossHP => WholeNumbers.Percent(ZReplay.ValueToPercentage(value)),
            _ => ZUtility.GetTimeSpanString(ZReplay.ValueToTimeSpan(value) - TimeSpan.FromSeconds((double)start)),
        };
    }

    public void SetRank(int rank, bool isPlayer)
    {
        if (rank == Rank)
            return;
        HighlightPos.SetActive(isPlayer);
        if (Rank != 0 && isPlayer)
            _highlight.Play(rank < Rank ? "up" : "down").Forget();
        Rank = rank;
        RankText.Text = WholeNumbers.Text(rank);
    }

    /// <summary>
    /// Moves the row towards its place, once for each picture. It uses no tweens, because rows change places often and each tween would
    /// make garbage.
    /// </summary>
    public void MoveTo(Vector2 position, float scale)
    {
        float share = Math.Min(1, 3 * Time.Delta / TransformDuration), now = Rect.LocalScale.Y;
        if (Vector2.DistanceSquared(position, Rect.AnchoredPosition) > 0.01f)
            Rect.AnchoredPosition = Vector2.Mix(Rect.AnchoredPosition, position, share);
        if (MathF.Abs(scale - now) > 0.001f)
            Rect.LocalScale = new Vector3(now + (scale - now) * share);
    }
}
