using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Runs the sequences that AIs have started.</summary>
public sealed class ZAIActionSequencePlayerHandler : SharedObject<ZAIActionSequencePlayerHandler>
{
    private static readonly Predicate<ZAIActionSequencePlayer> _isExpired =
        player => player.Flags.Any(ZAIActionSequencePlayer.FLAG_EXPIRED);

    /// <summary>In the order in which they were started.</summary>
    public readonly List<ZAIActionSequencePlayer> Players = [];

    public void Add(ZAIActionSequencePlayer player) => Players.Add(player);

    /// <summary>A player that is added meanwhile waits for the next frame.</summary>
    public void NextFrame(ZWorld world)
    {
        int count = Players.Count;
        for (int i = 0; i < count; i++)
        {
            ZAIActionSequencePlayer player = Players[i];
            try
            {
                player.NextFrame(world);
            }
            catch (Exception error)
            {
                // The action counts as done; the sequence goes on with the next frame.
                Log.Error(error, $"An action of a sequence of '{player.Skill.Owner.Asset}' failed and is left out");
            }
        }

        if (count > 0)
            Players.RemoveAll(_isExpired);
    }
}
