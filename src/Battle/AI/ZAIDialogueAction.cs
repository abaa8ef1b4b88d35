/*
 * Posts a callback to the world's Behaviour that starts the dialogue named by Asset; without a
 * Behaviour nothing happens.
 */
namespace Zentor.Battle;

/// <summary>Asks the presentation for a dialogue.</summary>
public sealed class ZAIDialogueAction : ZAIAction
{
    public string Asset = "";

    public override void Invoke(ZSkillBase skill) =>
        skill.World.Behaviour?.PostAction(world => world.StartDialogue(Asset));

    public static ZAIDialogueAction Create(string assetName) => new() { Asset = assetName };
}
