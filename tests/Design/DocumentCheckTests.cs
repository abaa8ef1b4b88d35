/*
 * Runs DocumentCheck over the real sheets of the game and expects no faults. Then it shows that
 * the check would notice some: a copy of the same document is damaged in one place, and a fault
 * with the expected beginning must turn up. The last test holds the field names in References
 * against the protobuf descriptors. As the damages name real rows, a change to the design data can
 * require a change here.
 */
using Google.Protobuf.Reflection;
using Zentor.Design.Checks;

namespace Zentor.Design.Tests;

public sealed class DocumentCheckTests
{
    /// <summary>
    /// Built once from the sources and shared by the tests, so it must not be altered; the damages
    /// work on a clone.
    /// </summary>
    private static readonly AllDataSheet _game = DocumentBuilder.Build(DocumentBuilder.FindSources());

    [Fact]
    public void The_game_has_no_faults() => Assert.Empty(DocumentCheck.Faults(_game));

    /// <summary>
    /// Pairs the beginning of a fault with the damage that causes it. The ids must exist in the
    /// sheets and must be sound before the damage, or the case shows nothing. A number such as
    /// 5000000 is one that no row has, and "names 5" is enough to match it. Some damages break a
    /// relation between two rows: SaveFlag 2 is given to a second unlock, and level 3 gets the same
    /// worth as the level below. Preloads.Remove finds its entry with a new Asset because protobuf
    /// messages are compared by value.
    /// </summary>
    public static TheoryData<string, Action<AllDataSheet>> Damages => new()
    {
        { "Skills 1: EffectGroup.EID names 5", game => game.Skills[1].EffectGroup[0].EID.Add(5000000) },
        // In UnitAIs the same message refers to another sheet.
        { "StageAIs 1001: AIActionProb.ID names 7", game => game.StageAIs[1001].AIActionID[0].ID[0] = 7 },
        { "Effects 1: Effect.GiveBuff names 5", game => game.Effects[1].GiveBuff = new IntArray { ID = { 5000000 } } },
        { "Stages 20000101: Stage.Maps names moon", game => game.Stages[20000101].Maps.Add("moon") },
        { "GiveScopePro 35000001: GiveScopePro.OS names the sheet 'Item'", game => game.GiveScopePro[35000001].Table = "Item" },
        { "LoginRewards 65000001: LoginReward.TitleID names 12", game => game.LoginRewards[65000001].TitleID = "12" },
        { "Items 50000001: the program asks for this row", game => game.Items.Remove(ZDefine.ITEM_COIN) },
        { "StringTable 800000050: the program asks for this row", game => game.StringTable.Remove(ZDefine.LOCALIZATION_CONFIRM) },
        { "SystemUnlock 41000300, 41000400: SaveFlag 2", game => game.SystemUnlock[41000400].SaveFlag = 2 },
        { "GameConfigs SecondStone must be above 0", game => game.GameConfigs.SecondStone = 0 },
        { "Equipments 40020043: level 3 is worth no more",
            game => game.Equipments[40020043].PowerValue = game.Equipments[40020042].PowerValue },
        { "Waves 1022: FrameTime is out of order", game => game.Waves[1022].Units[3].FrameTime = 60 },
        { "StageAIActions 1001: brings 4 enemies for the 5 places of wave 1001",
            game => game.StageAIActions[1001].CW.Waves[0].Unit.RemoveAt(0) },
        { "BattleConfigs StageKillGrade is out of order", game => game.BattleConfigs.StageKillGrade[0].Percentag = 0 },
        { "Stages 20000105: it ends with its boss, but has none", game => game.Units[70000008].UnitType = UnitType.Ce },
        { "Stages 20010104: it ends with its last enemy, but each of its maps brings new ones",
            game => game.Stages[20010104].Maps.Remove("sorting-hall") },
        { "Stages 20000101: CoinMax must be above 0", game => game.Stages[20000101].CoinMax = 0 },
        { "Stages 20000101: 'midge' can appear", game => game.Stages[20000101].Preloads.Clear() },
        { "Stages 20000105: 'Password' can appear", game => game.Stages[20000105].Preloads.Remove(new Asset { QTE = "Password" }) },
        { "Stages 20100122: '251' can appear", game => game.Stages[20100122].Preloads.Remove(new Asset { Buff = "251" }) },
        { "Skills 31: a support fires it", game => game.Skills[31].Hint = SkillHint.None },
        { "Skills 62010012: a wingman helps the leader", game => game.Skills[62010012].Hint = SkillHint.None },
        { "Buffs 215: they come from different skills", game => game.Buffs[215].BuffRule = BuffRuleType.Ccr },
        { "Units 70000002: no shot hits it", game => game.Units[70000002].Entity.SelfLayer = Layer.P },
        { "SeasonMission 37300105, 37300116, 37300135, 37300139: the same words",
            game => game.SeasonMission[37300105].MissionCondition = MissisonConditionType.Mdrink },
        { "Airplanes 210300: 'shell' can appear", game => game.Airplanes[210300].Preloads.Clear() },
    };

    /// <summary>
    /// The damages are delegates, which xUnit can't serialize, so the rows are listed when the test
    /// runs and not when tests are discovered.
    /// </summary>
    [Theory, MemberData(nameof(Damages), DisableDiscoveryEnumeration = true)]
    public void A_damage_is_found_and_named(string expected, Action<AllDataSheet> damage)
    {
        AllDataSheet game = _game.Clone();
        damage(game);
        // One damage may cause further faults, so the expected one only has to be among them.
        Assert.Contains(DocumentCheck.Faults(game), fault => fault.StartsWith(expected, StringComparison.Ordinal));
    }

    /// <summary>
    /// The fields are named in plain strings, which the compiler doesn't check against the
    /// messages.
    /// </summary>
    [Fact]
    public void Every_field_that_is_followed_exists()
    {
        foreach (string field in References.Fields)
        {
            // An entry may carry a prefix that ends with a colon: "X:A.B" gives the message A and
            // its field B, and "A.B" without a prefix gives the same.
            string[] names = field.Split(':')[^1].Split('.');
            MessageDescriptor? message = AllDataSheetReflection.Descriptor.FindTypeByName<MessageDescriptor>(names[0]);
            // An unknown message ends in false like an unknown field, and the entry is shown as
            // the reason.
            Assert.True(message?.FindFieldByName(names[1]) != null, field);
        }
    }
}
