using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zentor.Design;

/// <summary>
/// A wave as a designer writes it: each unit's time, place, path and enemies side by side. In the document the enemies stand in
/// the actions that play the wave.
/// </summary>
internal sealed class WavePlan
{
    private static readonly JsonSerializerOptions _options = new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    public required double Length { get; init; }

    /// <summary>Rows of StageAIActions that play the wave: those of the first list with the first enemy of each unit, and so on.</summary>
    public required long[][] Actions { get; init; }

    public required WavePlanUnit[] Units { get; init; }

    public sealed class WavePlanUnit
    {
        public required double Time { get; init; }

        /// <summary>[x, y], where it appears.</summary>
        public required double[] At { get; init; }

        /// <summary>A row of Timelines. Without one the unit moves by its own speed.</summary>
        public long Path { get; init; }

        /// <summary>Rows of Units, one for each list of actions; 0 leaves the place empty.</summary>
        public required long[] Enemy { get; init; }
    }

    public static WavePlan Read(JsonElement row)
    {
        WavePlan plan = row.Deserialize<WavePlan>(_options) ?? throw new JsonException("the wave is empty");
        for (int i = 0; i < plan.Units.Length; i++)
        {
            if (plan.Units[i].At.Length != 2 || plan.Units[i].Enemy.Length != plan.Actions.Length)
                throw new JsonException(
                    $"unit {i + 1} needs a place of two numbers, and an enemy for each of {plan.Actions.Length} lists of actions");
        }

        return plan;
    }

    /// <summary>Adds the wave, and its enemies to the actions that play it.</summary>
    public void AddTo(AllDataSheet document, long id)
    {
        document.Waves.Add(id, new Wave { Length = Length, Units = { Units.Select(Place) } });
        for (int i = 0; i < Actions.Length; i++)
        {
            foreach (long action in Actions[i])
            {
                WaveProb played = document.StageAIActions.GetValueOrDefault(action)?.CW?.Waves
                        .FirstOrDefault(wave => wave.Wave == id && wave.Unit.Count == 0)
                    ?? throw new JsonException($"action {action} doesn't play it, or has its enemies already");
                played.Unit.Add(Units.Select(unit => unit.Enemy[i]));
            }
        }
    }

    private static WaveUnit Place(WavePlanUnit unit) => new()
    {
        FrameTime = unit.Time,
        Arg = new TransformData
        {
            Dir = TransformDirection.Dn, Pos = new VarientVector2 { Const = new Vector2 { X = unit.At[0], Y = unit.At[1] } },
        },
        Timeline = unit.Path,
    };
}
