/*
 * Shows badges for unspent talent points and for skills still to be revealed. Both hang under the
 * same parent node and need the same system to be unlocked. The points come from the account, the
 * skills from a number saved for each of them.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

// Badges of the leader's training.

/// <summary>Talent points to spend.</summary>
public sealed class ZHighlight_Base_PlayerTraining_Available : ZHighlight
{
    private const string Node = "Base.PlayerTraining.Available";

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_LEADER_TRAINING;

    protected override Task OnRegister()
    {
        Group("Base", "Base.PlayerTraining");
        // Without an account the comparison with null is false, so there is no badge.
        Count(Node, "Base.PlayerTraining", () => ZClient.Account?.PropertyPoint > 0);
        ListenToAccount(nameof(Account.PropertyPoint), () => Notify(Node));
        return Task.CompletedTask;
    }
}

/// <summary>A new skill after a promotion that the player hasn't revealed yet.</summary>
public sealed class ZHighlight_Base_PlayerTraining_Skill_New : ZHighlight
{
    private const string Node = "Base.PlayerTraining.Skill.New";

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_LEADER_TRAINING;

    protected override Task OnRegister()
    {
        Group("Base", "Base.PlayerTraining");
        Count(Node, "Base.PlayerTraining", () => ZentorDocument.Instance!.PlayerSkills.Keys.Any(IsPending));
        NotifyAt(EGameEvent.LEADER_TRAINING_SKILL_LOCKED, Node);
        NotifyAt(EGameEvent.LEADER_TRAINING_SKILL_UNLOCK, Node);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Any number but 0 means that the skill still waits to be revealed. Skill 7 is looked up under
    /// "Save.LeaderSkill.Unlocked.7".
    /// </summary>
    private static bool IsPending(long skill) => SaveManager.GetInt($"Save.LeaderSkill.Unlocked.{skill}") != 0;
}
