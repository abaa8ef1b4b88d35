/*
 * Checks how DocumentBuilder turns a folder of JSON files into one AllDataSheet. The tests write
 * small source files with Write, build the folder and look at the resulting rows: merged sheets,
 * timelines made from paths, equipment and prices made from one aircraft row, and enemies handed
 * out to actions. The last test gives it broken sources and reads the faults from the message of
 * the one exception that Build throws.
 */
namespace Zentor.Design.Tests;

public sealed class DocumentBuilderTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so sources of one case can't leak into the
    /// build of another. Dispose removes the folder with its subfolders.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("design-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Sheets_are_merged_from_files_and_folders_in_the_order_of_their_rows()
    {
        Write("StringTable/a.json", """{ "7": {"en_us": "seven"}, "3": {"zh_tw": "三"} }""");
        Write("StringTable/b.json", """{ "5": {"en_us": "five"} }""");
        Write("TileMaps.json", """{ "sea": {"Length": 6553600} }""");
        Write("BattleConfigs.json", """{ "MoveSmooth": 0.5 }""");

        AllDataSheet document = DocumentBuilder.Build(_folder);

        // The keys keep the order in which they were read, a.json before b.json and 7 before 3 as
        // written, and aren't sorted by id.
        Assert.Equal([7, 3, 5], document.StringTable.Keys);
        Assert.Equal("三", document.StringTable[3].ZhTw);
        Assert.Equal(6553600, document.TileMaps["sea"].Length);
        Assert.Equal(0.5, document.BattleConfigs.MoveSmooth);
    }

    [Fact]
    public void A_drawn_path_becomes_the_frames_of_a_timeline_and_of_its_mirror_image()
    {
        // Down for 4 units, a stop of half a second, then away to the player's right.
        Write("Paths.json", """{ "7": {"Speed": 8, "Points": [[1, 10], [1, 6, 0.5], [5, 6]], "Mirror": 8} }""");

        AllDataSheet document = DocumentBuilder.Build(_folder);

        // Positions and rotations are whole numbers with 65536 to the unit or radian, and
        // positions count from the start of the path. The way down from y = 10 to y = 6 therefore
        // ends at 4 * 65536 ahead.
        TimelineFrame[] frames = [.. document.Timelines[7].Frames];
        Assert.Equal((0, 0), (frames[0].Position.X, frames[0].Position.Y));
        Assert.InRange(frames[0].Rotation / 65536.0, -0.3, 0.3);
        // While the unit moves its frames differ, so the frame that occurs most often is the stop.
        // This relies on TimelineFrame being compared by value.
        TimelineFrame stop = frames.GroupBy(frame => frame).MaxBy(group => group.Count())!.Key;
        Assert.Equal(17, frames.Count(frame => frame.Equals(stop)));
        Assert.Equal((0, 4 * 65536), (stop.Position.X, stop.Position.Y)); // ahead, since the unit faces down
        Assert.InRange(frames[^1].Position.X, -4.0 * 65536, -3.7 * 65536); // the player's right is the unit's left
        Assert.InRange(frames[^1].Rotation / 65536.0, 1.3, 1.8); // a quarter turn to its left
        // Row 8 exists only because of "Mirror": 8. It has the same frames in the same order, with
        // X and the rotation negated.
        Assert.Equal(frames.Select(frame => (-frame.Position.X, -frame.Rotation)),
            document.Timelines[8].Frames.Select(frame => (frame.Position.X, frame.Rotation)));
    }

    [Fact]
    public void Skill_0_stands_for_all_that_leaders_and_pilots_have()
    {
        Write("Effects.json", """{ "1": {"SkillCancel": {"ID": [0]}}, "2": {"SkillCancel": {"ID": [25]}} }""");
        Write("Skills.json", """{ "25": {}, "62010011": {}, "61000001": {} }""");

        AllDataSheet document = DocumentBuilder.Build(_folder);

        // The 0 is replaced by the ids 61000001 and 62010011, in the order of the ids and not of
        // the rows; 25 is left out. A list that names its skills, as in row 2, stays as it is.
        Assert.Equal([61000001, 62010011], document.Effects[1].SkillCancel.ID);
        Assert.Equal([25], document.Effects[2].SkillCancel.ID);
    }

    [Fact]
    public void An_aircraft_is_drawn_from_one_row_with_its_parts_and_all_that_they_cost()
    {
        const string Weapon =
            """{"Damage": 10, "Rhythm": [0.1, 0.5], "Growth": [1, 2, 3, 4, 5, 6], "Fires": {"1": "MA 160", "3": "MA 160, MB 161 x 0.5"}}""";
        // With two dollar signs only doubled braces insert a value, so the single braces of the
        // JSON can stay as they are.
        Write("Aircraft.json", $$"""
            { "210500": {"Model": "wren", "Series": "Lark", "Version": 2, "Tier": 2, "Label": "Speed", "Star": 3, "Order": 1, "SellingPrice": 1, "Upgrade": 250, "Dismantling": 1,
              "Engine": [1, 2, 3, 4, 5, 6], "Armor": [1, 2, 3, 4, 5, 6], "FireControl": [1, 2, 3, 4, 5, 6], "Gun": {{Weapon}}, "Rocket": {{Weapon}}, "Missile": {{Weapon}},
              "Radius": 0.2, "Mounts": {"Ma": [0, 0, 9], "Mb": [1, 0, 3]}, "Shots": ["bolt"]} }
            """);

        AllDataSheet document = DocumentBuilder.Build(_folder);

        Airplane aircraft = document.Airplanes[210500];
        // "Fires" has entries for levels 1 and 3 only. Level 4, at index 3, takes the nearest one
        // below it, which is why two mounts with the shares 1 and 0.5 are expected.
        Equipment fourth = document.Equipments[aircraft.Gun.LV[3].Equipment]; // fires as the third does
        Assert.Equal([1, 0.5], fourth.PS.Def.Select(mount => mount.D));
        // 10 is the damage, 0.5 the second number of the rhythm, 1.5 the sum of both shares and 4
        // the fourth number of "Growth", which gives 144.
        Assert.Equal(1.2 * 10 / 0.5 * 1.5 * 4, fourth.PowerValue);
        // Price goes from a give row to its cost row and on to the item and number. Single makes
        // the test fail if a step has no entry or more than one. 750 is three times the "Upgrade"
        // of 250.
        Assert.Equal((50000001, 750), Price(aircraft.Engine[1].CDU.GiveID));
        Assert.Equal((50000002, 8), Price(aircraft.Engine[1].UR)); // rounded up: finishing at once is never cheaper
        (long refit, _) = Price(aircraft.Rocket.LV[4].UR);
        // No Items file was written, so the builder made this item row itself and took its
        // category from the slot, here the rocket.
        Assert.Equal((ItemType.ComponentEnhancements, WeaponCategory.Rocket),
            (document.Items[refit].Type, document.Items[refit].WeaponCategory));
        // The diagram is its own price: the synthesis row of the diagram's item costs that same
        // item.
        Assert.Equal(aircraft.DesignDiagramID[0], Price(document.Items[aircraft.DesignDiagramID[0]].SynthesisID).Item);

        (long Item, double Count) Price(long give) =>
            document.GiveCost[document.Give[give].GiveCostID.Single()].OC.ID.Select(cost => (cost.ID, cost.Number)).Single();
    }

    [Fact]
    public void Each_action_gets_its_own_enemies_from_the_wave_that_it_plays()
    {
        Write("StageAIActions/a.json",
            """{ "1": {"CW": {"Waves": [{"Wave": 6}, {"Wave": 7}]}}, "2": {"CW": {"Waves": [{"Wave": 7}]}}, "3": {"CW": {"Waves": [{"Wave": 7}]}} }""");
        Write("Waves/a.json", """
            { "7": {"Length": 2, "Actions": [[1, 3], [2]], "Units": [
                {"Time": 0.5, "At": [-3, 14], "Path": 105, "Enemy": [10, 20]},
                {"Time": 1, "At": [3, 14], "Enemy": [11, 0]}
            ]} }
            """);

        AllDataSheet document = DocumentBuilder.Build(_folder);

        Assert.Equal([(0.5, -3, 105), (1, 3, 0)],
            document.Waves[7].Units.Select(unit => (unit.FrameTime, unit.Arg.Pos.Const.X, unit.Timeline)));
        // Wave 6 has no row in Waves, so its list stays empty and the build still succeeds.
        Assert.Empty(document.StageAIActions[1].CW.Waves[0].Unit);
        // "Actions" puts 1 and 3 into the first group and 2 into the second, and "Enemy" has one
        // number for each group. Actions 1 and 3 thus get 10 and 11, action 2 gets 20 and 0. The 0
        // is kept, so that the list stays in step with the units of the wave.
        Assert.Equal([10, 11], document.StageAIActions[1].CW.Waves[1].Unit);
        Assert.Equal([20, 0], document.StageAIActions[2].CW.Waves[0].Unit);
        Assert.Equal([10, 11], document.StageAIActions[3].CW.Waves[0].Unit);
    }

    /// <summary>
    /// Texts such as "action 5 " end with a blank, so that action 50 wouldn't match. In the second
    /// case the unit has one enemy for two groups and the actions 5 and 6 don't exist either; still
    /// one fault is expected, that of the unit, as a row reports only the first it meets. JSON that
    /// breaks off has no row to name, so its fault names the file alone.
    /// </summary>
    [Theory]
    [InlineData("Waves.json", """{ "7": {"Length": 2, "Actions": [[5]], "Units": []} }""", "Waves.json, row 7: action 5 ")]
    [InlineData("Waves.json", """{ "7": {"Length": 2, "Actions": [[5], [6]], "Units": [{"Time": 1, "At": [3, 14], "Enemy": [11]}]} }""",
        "Waves.json, row 7: unit 1 ")]
    [InlineData("Aircraft.json", """{ "210500": {"Model": "wren"} }""", "Aircraft.json, row 210500: ")]
    [InlineData("Paths.json", """{ "7": {"Speed": 8, "Points": [[1, 10]]} }""", "Paths.json, row 7: ")]
    [InlineData("Stages.json", """{ "1": {}, "2": {"Nmae": 5} }""", "Stages.json, row 2: ")]
    [InlineData("Stages.json", """{ "1": {}, "1": {} }""", "Stages.json, row 1: the id is taken already")]
    [InlineData("Stages.json", """{ "first": {} }""", "Stages.json, row first: ")]
    [InlineData("Stages.json", """{ "1": """, "Stages.json: ")]
    [InlineData("Stagse.json", "{}", "Stagse.json: there is no sheet Stagse")]
    [InlineData("GameConfigs.json", """{ "Nmae": 5 }""", "GameConfigs.json: ")]
    public void A_fault_names_its_file_and_row(string file, string text, string expected)
    {
        Write(file, text);
        // A second broken file goes with each case, to show that the first fault doesn't end the
        // run.
        Write("Units.json", """{ "1": 5 }""");

        string[] faults = Assert.Throws<InvalidDataException>(() => DocumentBuilder.Build(_folder)).Message.Split('\n');

        Assert.Equal(2, faults.Length); // one run shows them all
        Assert.Contains(faults, fault => fault.StartsWith(expected, StringComparison.Ordinal));
        Assert.Contains(faults, fault => fault.StartsWith("Units.json, row 1: ", StringComparison.Ordinal));
    }

    private void Write(string file, string text)
    {
        string path = Path.Combine(_folder, file);
        // Names such as "Waves/a.json" need their subfolder first; one that exists already does no
        // harm.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
