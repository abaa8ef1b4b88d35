/*
 * Answers yes-or-no questions about the present state of the game, so that a tutorial can wait for
 * it or choose by it. Settings come from the template, and TestTriggered works out the result anew
 * at each call; no trigger keeps a result or shares state with another. GuideTriggerAND and
 * GuideTriggerOR ask other triggers and can be nested. Most of the rest put one question to the
 * battle, the lobby or the account, while GuideTriggerCore fetches a value by its key, boxes it
 * and hands it to a comparison chosen by the value type.
 */
using System.Globalization;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tutorial;

public sealed class GuideTriggerAND : GuideTrigger
{
    [FromTemplate] private readonly GuideTrigger[] Triggers = [];

    /// <summary>
    /// Asks in the order of the array and stops at the first false. An empty array gives true.
    /// </summary>
    public override bool TestTriggered() => Array.TrueForAll(Triggers, trigger => trigger.TestTriggered());
}

public sealed class GuideTriggerOR : GuideTrigger
{
    [FromTemplate] private readonly GuideTrigger[] Triggers = [];

    /// <summary>
    /// Asks in order and stops at the first true. An empty array gives false, the opposite of
    /// GuideTriggerAND.
    /// </summary>
    public override bool TestTriggered() => Array.Exists(Triggers, trigger => trigger.TestTriggered());
}

public sealed class GuideTriggerIsSceneObjectActive : GuideTrigger
{
    [FromTemplate] private readonly ObjectFinder Finder = default;

    /// <summary>All parents of the object must be active, too.</summary>
    [FromTemplate] private readonly bool checkGlobal = false;

    /// <summary>
    /// An object that isn't found counts as inactive. An active child of an inactive parent gives
    /// true without checkGlobal and false with it.
    /// </summary>
    public override bool TestTriggered() =>
        Finder.FindSceneObject() is { } found && (checkGlobal ? found.ActiveInHierarchy : found.ActiveSelf);
}

/// <summary>True while the player can see an entity of this kind in the battle.</summary>
public sealed class GuideTriggerIsInSight : GuideTrigger
{
    public enum Kind
    {
        Enemy,

        /// <summary>A boss, from its arrival.</summary>
        Boss,

        /// <summary>A shot that would hit for damage.</summary>
        Shot,

        /// <summary>A drop to collect.</summary>
        Drop,
    }

    /// <summary>
    /// Still applies when Unit is set: an entity must fit both the kind and the design id.
    /// </summary>
    [FromTemplate] private readonly Kind What = Kind.Enemy;
    [FromTemplate] private readonly int Count = 1;

    /// <summary>Design id of a unit, from its arrival; 0 for all.</summary>
    [FromTemplate] private readonly int Unit = 0;

    /// <summary>
    /// Counts the entities that fit and lie within the edges, borders included. Without a battle
    /// world the answer is false, even for a Count of 0.
    /// </summary>
    public override bool TestTriggered()
    {
        if (ZBattleUIBehaviour.Instance.OrNone()?.m_WorldBehaviour.OrNone()?.World is not { } world)
            return false;
        // A boss or a particular unit counts from its arrival, so it is measured against the
        // area's edges; everything else against the edges for movement.
        MinMax<FVector2> edges = What == Kind.Boss || Unit != 0 ? world.AreaEdges : world.MoveEdges;
        int seen = 0;
        foreach (ZEntity entity in world.Entities)
            if (IsMeant(entity) && (Unit == 0 || entity.Identifier.ID == Unit)
                && !entity.IsDeadOrWillDispose && entity.Transform?.worldPosition is { } at
                && at.x >= edges.Min.x && at.x <= edges.Max.x && at.y >= edges.Min.y && at.y <= edges.Max.y)
            {
                seen++;
            }

        return seen >= Count;
    }

    /// <summary>
    /// The order of the arms matters. Drops are recognised by their layer before the group is
    /// looked at; whatever passes the second arm belongs to the enemy group, so the arms below
    /// needn't check that again. An entity without a group can only count as a drop.
    /// </summary>
    private bool IsMeant(ZEntity entity) => What switch
    {
        Kind.Drop => entity.MoveModifier?.ForceLayers == ZLayers.DROP,
        _ when entity.Group?.GroupID != ZWorld.EnemyGroupID => false,
        Kind.Shot => entity.Attributes != null && entity.Collider is { AtkLayer: not 0 } && !entity.Tags.Any(ZTags.UNIT | ZTags.EQUIP_ALL),
        Kind.Boss => entity.Tags.Any(ZTags.BOSS),
        _ => entity.Tags.Any(ZTags.UNIT),
    };
}

/// <summary>True when the lobby isn't busy and shows no unlocked system and no purchase.</summary>
public sealed class GuideTriggerIsLobbyAtRest : GuideTrigger
{
    /// <summary>
    /// Without a lobby the answer is false. A single one of the four keys in ZMonitor is enough to
    /// hold the trigger back, even when the lobby itself isn't busy.
    /// </summary>
    public override bool TestTriggered() =>
        ZLobbyModule.Instance is { IsBusy: false } && !ZMonitor.Exist(ZDefine.LOCKER_KEY_MALL_PURCHASE)
        && !ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE) && !ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT)
        && !ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE);
}

/// <summary>True when the unlocking of a system was shown to the player.</summary>
public sealed class GuideTriggerIsSystemUnlockPlayed : GuideTrigger
{
    [FromTemplate, Names(Named.SystemUnlock)] private readonly long ID = 0;

    /// <summary>True for the broken lock, false for the window that announces the system.</summary>
    [FromTemplate] private readonly bool checkItem = true;

    public override bool TestTriggered() =>
        ZUtility.SystemUnlockPlayed(ID, checkItem ? ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM : ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW);
}

public sealed class GuideTriggerHasTutorialPilot : GuideTrigger
{
    public override bool TestTriggered() => ZUtility.HasTutorialPilot();
}

/// <summary>True when the player has already put a fleet together.</summary>
public sealed class GuideTriggerHasArrangedFleet : GuideTrigger
{
    public override bool TestTriggered() => UIFormationWindow.WasArranged;
}

/// <summary>True when an upgraded part of an aircraft is ready to be fitted.</summary>
public sealed class GuideTriggerHasFinishedWork : GuideTrigger
{
    public override bool TestTriggered() =>
        ZUtility.GetOwnedAircraft().Exists(aircraft => ZAircraftData.Parts.Any(aircraft.IsEquipmentReady));
}

/// <summary>True when the player has already upgraded a part.</summary>
public sealed class GuideTriggerHasFittedPart : GuideTrigger
{
    /// <summary>
    /// Level 1 counts as not upgraded. One part at level 2 on one aircraft is enough.
    /// </summary>
    public override bool TestTriggered() =>
        ZUtility.GetOwnedAircraft().Exists(aircraft => ZAircraftData.Parts.Any(part => aircraft.GetEquipmentLevel(part) > 1));
}

public sealed class GuideTriggerIsTutorialChestClaimed : GuideTrigger
{
    [FromTemplate, Names(Named.Chest)] private readonly long ID = 0;

    /// <summary>
    /// The account must be there already. A missing list of chests makes the comparison null ==
    /// true, thus false.
    /// </summary>
    public override bool TestTriggered() => ZClient.Account!.TutorialChestIDs?.Any(chest => chest.ID == ID) == true;
}

/// <summary>Compares a value of the account, the device or the game with the script's.</summary>
public sealed class GuideTriggerCore : GuideTrigger
{
    public enum CoreSourceType
    {
        /// <summary>An attribute of the player's account.</summary>
        Account,

        /// <summary>A saved preference.</summary>
        Preferences,

        /// <summary>A saved preference of guides, with <see cref="GuideKeySetting.kPrefix"/>.</summary>
        Guide,

        /// <summary>A field of the design data's GameConfigs.</summary>
        GameConfig,

        /// <summary>A value of <see cref="GameData"/>.</summary>
        Cache,
    }

    /// <summary>
    /// Equals and NotEquals work with all value types. HasKey, Contains and NotContains need
    /// String, the four order conditions Float or Integer, the bit conditions Integer. Any other
    /// pair gives false.
    /// </summary>
    public enum CoreCondition
    {
        HasKey,
        Equals,
        NotEquals,
        Contains,
        NotContains,
        LargeEquals,
        Large,
        LessEquals,
        Less,

        /// <summary>True when the bit is set. The lowest bit is number 1.</summary>
        BitContains,
        BitNotContains,
    }

    /// <summary>
    /// Chooses the comparison, and also how preferences, cached values and the configuration are
    /// read. Account attributes keep their own type, so a text "5" in the account never fits
    /// Integer.
    /// </summary>
    public enum CoreValueType
    {
        String,
        Float,
        Integer,
    }

    [FromTemplate] private readonly CoreSourceType Source = CoreSourceType.Account;
    [FromTemplate] private readonly CoreCondition Condition = CoreCondition.HasKey;
    [FromTemplate] private readonly CoreValueType ValueType = CoreValueType.String;
    [FromTemplate] private readonly string Key = "";
    [FromTemplate] private readonly string Value = "";

    public override bool TestTriggered()
    {
        object? value = Source switch
        {
            CoreSourceType.Account => Stored(),
            CoreSourceType.Preferences => Saved(Key),
            CoreSourceType.Guide => Saved(GuideKeySetting.kPrefix + Key),
            CoreSourceType.GameConfig => Configured(),
            _ => Cached(),
        };
        // For numbers, a missing value or a Value that can't be parsed gives false under every
        // condition, NotEquals included. A uint keeps its bits when it becomes an int: 4294967295
        // turns into -1.
        return ValueType switch
        {
            CoreValueType.String => CheckText(value),
            CoreValueType.Float => value is int or uint or float or double
                && double.TryParse(Value, CultureInfo.InvariantCulture, out double wanted)
                && Compare(Convert.ToDouble(value, CultureInfo.InvariantCulture).CompareTo(wanted)),
            _ => value is int or uint && int.TryParse(Value, CultureInfo.InvariantCulture, out int wanted)
                && CheckInteger(unchecked((int)Convert.ToInt64(value, CultureInfo.InvariantCulture)), wanted),
        };
    }

    private object? Stored()
    {
        CoreValue value = ZClient.Account is { } account ? account.getAttribute(Key) : CoreValue.Null;
        // The cast makes object the common type of the arms, so each number is boxed as what it is
        // and the type tests in TestTriggered recognise it.
        return value.type switch
        {
            CoreValue.Type.Null => null,
            CoreValue.Type.String => (object)value.ToString(),
            CoreValue.Type.Int => value.ToInt32(),
            CoreValue.Type.UInt => value.ToUInt32(),
            CoreValue.Type.Real => value.ToReal(),
            _ => value, // another type: it exists, but can't be compared
        };
    }

    /// <summary>
    /// Asks for the key first, so that a missing entry becomes null and isn't mistaken for a saved
    /// default.
    /// </summary>
    private object? Saved(string key) => !SaveManager.HasKey(key) ? null : ValueType switch
    {
        CoreValueType.String => SaveManager.GetString(key),
        CoreValueType.Float => SaveManager.GetFloat(key),
        _ => SaveManager.GetInt(key),
    };

    /// <summary>
    /// Unlike the other sources, an unknown Key throws here instead of counting as missing. A field
    /// read as String must be a string, or the cast throws.
    /// </summary>
    private object Configured()
    {
        Design.GameConfig config = ZentorDocument.Instance!.GameConfigs;
        object value = Design.GameConfig.Descriptor.FindFieldByName(Key)?.Accessor.GetValue(config)
            ?? throw new InvalidOperationException($"the game's configuration has no {Key}");
        return ValueType switch
        {
            CoreValueType.String => (string)value,
            CoreValueType.Float => Convert.ToSingle(value, CultureInfo.InvariantCulture),
            _ => Convert.ToInt32(value, CultureInfo.InvariantCulture),
        };
    }

    private object? Cached() => !GameData.HasData(Key) ? null : ValueType switch
    {
        CoreValueType.String => GameData.GetData<string>(Key, null),
        CoreValueType.Float => GameData.GetData<float>(Key, 0),
        _ => GameData.GetData<int>(Key, 0),
    };

    /// <summary>
    /// A missing value, or one that isn't text, fulfils NotEquals and NotContains. HasKey accepts a
    /// value of any type.
    /// </summary>
    private bool CheckText(object? value) => Condition switch
    {
        CoreCondition.HasKey => value != null,
        CoreCondition.Equals => value as string == Value,
        CoreCondition.NotEquals => value as string != Value,
        CoreCondition.Contains => value is string text && text.Contains(Value, StringComparison.Ordinal),
        CoreCondition.NotContains => value is not string text || !text.Contains(Value, StringComparison.Ordinal),
        _ => false,
    };

    /// <summary>
    /// With a value of 5 (binary 101), a wanted 3 tests 1 &lt;&lt; 2 = 4, which is set; a wanted 2
    /// tests 2, which isn't.
    /// </summary>
    private bool CheckInteger(int value, int wanted) => Condition switch
    {
        CoreCondition.BitContains => (value & 1 << (wanted - 1)) > 0,
        CoreCondition.BitNotContains => (value & 1 << (wanted - 1)) == 0,
        _ => Compare(value.CompareTo(wanted)),
    };

    /// <summary>
    /// Takes the sign of CompareTo, with the game's value on the left: 5 against a Value of "3" is
    /// positive, so Large, LargeEquals and NotEquals hold.
    /// </summary>
    private bool Compare(int order) => Condition switch
    {
        CoreCondition.Equals => order == 0,
        CoreCondition.NotEquals => order != 0,
        CoreCondition.LargeEquals => order >= 0,
        CoreCondition.Large => order > 0,
        CoreCondition.LessEquals => order <= 0,
        CoreCondition.Less => order < 0,
        _ => false,
    };
}
