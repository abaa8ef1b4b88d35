namespace Zentor.Workbench.Battles;

/// <summary>How the autopilot steers for somebody who plays less well.</summary>
/// <param name="Attention">Percent of the time in which it minds shots and enemies at all.</param>
/// <param name="Presses">Whether it uses the leader's skill and the supports.</param>
internal sealed record SlowHand(string Name, int Attention, bool Presses)
{
    public static readonly SlowHand[] All = [new("half", 50, true), new("third", 33, false), new("never", 0, true)];

    public static SlowHand? Find(string? name) => name == null
        ? null
        : All.FirstOrDefault(hand => hand.Name == name)
            ?? throw new CommandException($"there is no hand {name}; try one of {string.Join(' ', All.Select(hand => hand.Name))}");

    public float CareAt(int frame)
    {
        const int Frames = 24; // of one thought
        return frame / Frames * 37 % 100 < Attention ? 0.3f : 0f;
    }
}
