using Zentor.Workbench.Battles;
using Zentor.Workbench.Commands;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Recorded flights of the arena's rivals from before a change to the battle: players would race against other aircraft than their own.
/// </summary>
public sealed class Rivals : ICheck
{
    public IEnumerable<string> Faults() =>
        RivalsCommand.AreCurrent(ZentorDocument.Instance = BattleData.Read(null))
            ? []
            : ["src/Server/Lobby/Arena/Traces: the arena's rivals would fly otherwise today: \"workbench rivals\" records them anew"];
}
