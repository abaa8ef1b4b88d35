/*
 * Shows badges for new pilots, for skills that can be upgraded and for levels that can be gained.
 * New pilots are left to the base class, which gets the list of joined ones from Owned. The other
 * two classes each remember the selected pilot from the training events and look it up again among
 * the joined pilots at every check, so they judge its present state. Changes of selection,
 * training, items and money call Notify for the nodes concerned.
 */
using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

// Badges of the pilots' training.

/// <summary>New pilots, on the button of the training and on their cards.</summary>
public sealed class ZHighlight_Base_WingmanTraining_New()
    : NewThingsHighlight("PilotNew", ZDefine.WINDOW_PILOT_TRAINING,
        INNER_NODE_KEY, "Base", "Base.WingmanTraining", "Base.WingmanTraining.New")
{
    public const string INNER_NODE_KEY = "Base.WingmanTraining.{0}.New";

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_PILOT_TRAINING;

    protected override Task OnRegister()
    {
        // Pilots who join while the game runs are marked once their window has completed.
        Listen(EGameEvent.UI_PILOT_JOINED_WINDOW_COMPLETED, MarkNew);
        return base.OnRegister();
    }

    protected override List<long> Owned() => [.. ZUtility.GetJoinedPilot().Select(pilot => pilot.DesignID)];
}

/// <summary>A skill can be upgraded: of any pilot, and of the selected one.</summary>
public sealed class ZHighlight_Base_WingmanTraining_Upgrade : ZHighlight
{
    private const string Any = "Base.WingmanTraining.Upgrade",
        Selected = "Base.WingmanTraining.Upgrade.Selected", Skill = "Base.WingmanTraining.Upgrade.Selected.Skill";

    /// <summary>
    /// Until a training event names a pilot, this is 0 and is simply looked up like any other
    /// number; if no joined pilot has it, there is no badge.
    /// </summary>
    private long _selectedPilotDesignID;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_PILOT_TRAINING;

    protected override Task OnRegister()
    {
        Group(Selected);
        Count(Any, "", () => ZUtility.GetJoinedPilot().Exists(ZUtility.IsPilotHasAnySkillUpgradable));
        // Only the selected pilot counts here, while the node above is lit by any joined one. A
        // new selection therefore has to update just this node.
        Count(Skill, Selected, () => ZUtility.GetJoinedPilot()
            .Exists(pilot => pilot.DesignID == _selectedPilotDesignID && ZUtility.IsPilotHasAnySkillUpgradable(pilot)));
        Listen<ZentorEventTrainingPilotSelectedArgs>(EGameEvent.TRAINING_PILOT_SELECTED, args => Select(args.DesignID));
        Listen<ZentorEventTrainingPilotTrainingArgs>(EGameEvent.TRAINING_PILOT_TRAINING, args => Select(args.DesignID));
        NotifyAt(EGameEvent.TRAINING_PILOT_TRAINED, Any, Skill);
        NotifyAt(EGameEvent.RESOURCE_CHANGED, Any, Skill);
        // Skills are paid for with these, and a balance can change without RESOURCE_CHANGED, so
        // the account is watched too.
        foreach (string price in (string[])[nameof(Account.Coin), nameof(Account.Stone)])
            ListenToAccount(price, () =>
            {
                Notify(Any);
                Notify(Skill);
            });
        return Task.CompletedTask;
    }

    private void Select(long pilotDesignID)
    {
        _selectedPilotDesignID = pilotDesignID;
        Notify(Skill);
    }
}

/// <summary>The selected pilot can gain levels with the manuals that the player has.</summary>
public sealed class ZHighlight_Base_WingmanTraining_Level_Upgrade : ZHighlight
{
    private const string Any = "Base.WingmanTraining.Upgrade2", Node = "Base.WingmanTraining.Level.Upgrade";

    private long _selectedPilotDesignID;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_PILOT_TRAINING;

    protected override Task OnRegister()
    {
        Count(Any, "", static () => false); // some pilot can always gain a level: a mark for that would never go
        Count(Node, "", CheckSelectedWingmanTrainingLevel);
        Listen<ZentorEventTrainingPilotSelectedArgs>(EGameEvent.TRAINING_PILOT_SELECTED, args => Select(args.DesignID));
        Listen<ZentorEventTrainingPilotTrainingArgs>(EGameEvent.TRAINING_PILOT_TRAINING, args => Select(args.DesignID));
        NotifyAt(EGameEvent.TRAINING_PILOT_TRAINED_LEVEL, Node);
        // Manuals are items, so gaining or using one can change the answer.
        NotifyAt(EGameEvent.ITEM_ENTITY_CHANGED, Node);
        return Task.CompletedTask;
    }

    private void Select(long pilotDesignID)
    {
        _selectedPilotDesignID = pilotDesignID;
        Notify(Node);
    }

    private bool CheckSelectedWingmanTrainingLevel()
    {
        // No badge if the selected pilot hasn't joined or has no entity.
        if (ZUtility.GetJoinedPilot().Find(pilot => pilot.DesignID == _selectedPilotDesignID)?.Entity is not { } pilot)
            return false;
        // The highest level depends on the pilot's stars. If it is 40, a pilot at 39 passes and
        // one at 40 doesn't, however many manuals there are; below it, a single manual is enough.
        return pilot.Lv < ZentorDocument.Instance!.GameConfigs.GetPilotLevelMax(pilot.Star)
            && ZUtility.GetOwnedItemByType(ItemType.TrainingManual).Exists(manual => manual.Count > 0);
    }
}
