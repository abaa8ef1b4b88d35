/*
 * Runs battles over randomly damaged design data and fails if one of them throws. For each of 60
 * seeds it parses a fresh document, picks a stage, changes values in up to 40 rows through
 * protobuf reflection and then runs 30 seconds of battle. The seed drives the choice of stage, the
 * damage and the battle, and the failure message lists the changes made, so that a failing case
 * can be repeated and read.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Zentor.Battle.Tests;

/// <summary>A battle that has begun goes on, also with faulty design rows.</summary>
public class DamagedRowsTests
{
    /// <summary>
    /// Each name must be a map field of AllDataSheet with at least one row, or the lookup by name
    /// or the choice of a key fails. Stages is not among them, so the row of the chosen stage
    /// itself stays whole.
    /// </summary>
    private static readonly string[] _sheets =
    [
        "Skills", "SkillTriggers", "EffectTargets", "Effects", "SelectConditions", "Buffs", "Units", "UnitAIs", "UnitEquipments",
        "Projectiles", "AIActions", "StageAIs", "StageAIActions", "Waves", "Timelines", "TileMapExtends", "BattleItems", "BattleDropProbs",
    ];

    [Fact]
    public void Battles_go_on_over_damaged_rows()
    {
        // Kept as bytes, so that each seed parses its own copy and no damage carries over to the
        // next.
        byte[] sound = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources()).ToByteArray();
        for (int seed = 0; seed < 60; seed++)
        {
            var random = new System.Random(seed);
            Design.AllDataSheet document = Design.AllDataSheet.Parser.ParseFrom(sound);
            long stage = document.Stages.Keys.ElementAt(random.Next(document.Stages.Count));
            var damage = new List<string>();
            for (int i = 0; i < 40; i++)
            {
                string sheet = _sheets[random.Next(_sheets.Length)];
                var rows = (IDictionary)Design.AllDataSheet.Descriptor.FindFieldByName(sheet).Accessor.GetValue(document);
                object key = rows.Keys.Cast<object>().ElementAt(random.Next(rows.Count));
                // The row is changed in place inside the document. A row may be hit twice, and one
                // without usable fields stays as it is.
                Damage((IMessage)rows[key]!, random, $"{sheet} {key}", damage);
            }

            ZentorDocument.Instance = document;
            try
            {
                // Built inside the try, so an error while the battle is set up is reported with
                // its damage too.
                using var battle = new BattleRunner(stage, seed);
                battle.Run(30 * FixedTime.FramesPerSecond);
            }
            catch (Exception error)
            {
                Assert.Fail($"stage {stage}, seed {seed}: {error}\n{string.Join('\n', damage)}");
            }
        }
    }

    /// <summary>Changes one value somewhere in the record.</summary>
    private static void Damage(IMessage record, System.Random random, string path, List<string> damage)
    {
        // Maps are passed over. Plain values count as set even at their default, because their
        // accessor returns that default and not null.
        List<FieldDescriptor> fields = [.. record.Descriptor.Fields.InDeclarationOrder()
            .Where(field => !field.IsMap && IsSet(record, field))];
        if (fields.Count == 0)
            return;
        FieldDescriptor field = fields[random.Next(fields.Count)];
        object old = field.Accessor.GetValue(record);
        path += $".{field.Name}";
        if (old is IList list)
        {
            // One time in four the element goes, which also shifts the later ones. Otherwise a
            // record is damaged further down and a plain value is replaced.
            int at = random.Next(list.Count);
            if (random.Next(4) == 0)
                list.RemoveAt(at);
            else if (list[at] is IMessage item)
                Damage(item, random, $"{path}[{at}]", damage);
            else
                list[at] = Other(list[at]!, random);
        }
        else if (old is IMessage inner && random.Next(8) != 0)
        {
            // Seven times in eight the damage goes deeper. The inner call logs it under the longer
            // path, hence the return; the eighth time the whole record is cleared and reads as
            // null.
            Damage(inner, random, path, damage);
            return;
        }
        else if (old is IMessage)
        {
            field.Accessor.Clear(record);
        }
        else
        {
            field.Accessor.SetValue(record, Other(old, random));
        }

        damage.Add($"{path}: {old} -> {field.Accessor.GetValue(record)}");
    }

    /// <summary>
    /// An empty list has no element to pick and a missing record nothing to descend into, so both
    /// are left out before the draw.
    /// </summary>
    private static bool IsSet(IMessage record, FieldDescriptor field) => field.Accessor.GetValue(record) switch
    {
        null => false,
        IList list => list.Count > 0,
        _ => true,
    };

    /// <summary>
    /// The result must keep the boxed type of the old value, or the accessor cannot store it; hence
    /// 0L and the cast of int.MaxValue. An enum may get a number from 0 to 39 that has no name.
    /// Types not listed come back unchanged.
    /// </summary>
    private static object Other(object value, System.Random random) => value switch
    {
        long number =>
            random.Next(5) switch { 0 => 0L, 1 => -1L, 2 => long.MaxValue, 3 => (long)int.MaxValue, _ => number + random.Next(-5, 6) },
        double number => random.Next(5) switch { 0 => 0.0, 1 => double.NaN, 2 => 1e12, 3 => 1e-6, _ => -number },
        bool flag => !flag,
        string => "nothing",
        Enum choice => Enum.ToObject(choice.GetType(), random.Next(40)),
        _ => value,
    };
}
