/*
 * Takes a player's main fleet out of an account, keeps it as one line of text and turns it into
 * the configuration of a battle. Of works through the game's static account and document, while
 * Read rebuilds fleets from lines in the form that ToString gives. WithMight makes a stronger or
 * weaker copy. ConfigFor reads ZentorDocument.Instance, which Of sets but Read doesn't, so a
 * caller that starts from a file has to set it first.
 */
using Google.Protobuf;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;
using AircraftInfo = Zentor.Design.AircraftInfo;

namespace Zentor.Workbench.Battles;

/// <summary>
/// A player's fleet as the game itself puts it together: with pilots, skills, equipment and what the workshop has learnt.
/// </summary>
/// <param name="Stage">Where it was chosen.</param>
/// <param name="Might">What its window shows.</param>
internal sealed record RealFleet(long Stage, int Might, long Equipment, int EquipmentLevel, BattleConfig Team)
{
    private const int Parts = 6;
    private const int Steps = 60; // enough from the worst parts to the best
    /// <summary>
    /// Relative, to both sides: for a goal of 1000, WithMight lowers levels until at most 1030 is
    /// left, or raises them until 970 is reached.
    /// </summary>
    private const double Tolerance = 0.03;

    /// <param name="account">Who has chosen it as the main fleet.</param>
    public static RealFleet Of(Account account, AllDataSheet document, long stage)
    {
        // The lookups below take neither account nor document, so both must be in the static state
        // first. They stay there afterwards.
        ZClient.Account = account;
        ZentorDocument.Instance = document;
        ZFleetData fleet = ZUtility.GetFleetData(EFleetType.EFleetType_FleetMain, 0)!;
        fleet.Refresh();
        SpecialEquipmentEntity? equipment = ZUtility.GetSpEquipData(fleet.LeaderEquipment)?.Entity;
        return new(stage, fleet.Might, equipment?.Template ?? 0, equipment?.Lv ?? 0,
            ZGameModule.GetTeam(fleet, ZUtility.GetAircraftData(fleet.LeaderAircraft)!));
    }

    /// <param name="file">Of the command month --fleets.</param>
    public static RealFleet[] Read(string file)
    {
        try
        {
            // The spread parses here, inside the try. An empty line or one with fewer than five
            // fields rejects the whole file.
            return File.ReadAllLines(file) is { Length: > 0 } lines
                ? [.. lines.Select(Parse)]
                : throw new CommandException($"there are no fleets in {file}");
        }
        catch (Exception error) when (error is FormatException or IndexOutOfRangeException
            or InvalidProtocolBufferException or InvalidJsonException)
        {
            throw new CommandException($"{file} isn't a file of month --fleets");
        }
    }

    public override string ToString() => $"{Stage} {Might} {Equipment} {EquipmentLevel} {JsonFormatter.Default.Format(Team)}";

    public ZWorldConfig ConfigFor(long stage)
    {
        ZWorldConfig config = ZWorldConfig.FromDesign(Team, stage);
        int skill = Equipment == 0 ? 0 : ZGameModule.ConvertUpgradeSkill(Equipment, EquipmentLevel);
        config.LeaderSpecialEquipment = Equipment;
        config.LeaderSpecialEquipmentSkill = new ZLevelID(skill, new ZLevel(EquipmentLevel));
        if (ZentorDocument.Instance!.Skills.TryGetValue(skill, out Skill? row))
            config.LeaderSpecialEquipmentSkillCD = (double)row.SpecialEquipmentCD;
        return config;
    }

    /// <summary>The same fleet with better or worse parts, or with fewer aircraft, so that it has about as much might.</summary>
    public RealFleet WithMight(AllDataSheet document, double might)
    {
        // The might is computed from the document, so a clone of the team stands in its
        // BattleConfigs until the end. Both share that clone, and changes to team count in the
        // next Now().
        BattleConfig own = document.BattleConfigs, team = document.BattleConfigs = Team.Clone();
        // Carries the ratio between the window's might and the computed one over to the changed
        // team: with 1500 shown and 1000 computed, a computed 800 counts as 1200.
        double crew = Might / (double)BattleData.Might(document);
        for (int step = 0; Now() > (1 + Tolerance) * might && step < Steps; step++)
        {
            bool changed = ChangeAll(step % Parts, -1);
            // Aircraft go only from step 30 on, and only when this step's part can't sink on any
            // of them. Supports go before wingmen, and the leader stays.
            if (!changed && step >= Steps / 2 && (team.Supports.Count > 0 ? team.Supports : team.Wingmans) is { Count: > 0 } last)
                last.RemoveAt(last.Count - 1);
        }

        for (int step = 0; Now() < (1 - Tolerance) * might && step < Steps; step++)
            ChangeAll(step % Parts, 1); // also when one aircraft fewer was too much
        int now = Now();
        document.BattleConfigs = own;
        return this with { Might = now, Team = team };

        int Now() => (int)(crew * BattleData.Might(document));

        bool ChangeAll(int part, int by)
        {
            bool changed = false;
            foreach (AircraftInfo aircraft in (AircraftInfo[])[team.Leader, .. team.Wingmans, .. team.Supports])
                changed |= Change(document.Airplanes[aircraft.AircraftID], aircraft, part, by);
            return changed;
        }
    }

    private static RealFleet Parse(string line)
    {
        // At most five fields, as the JSON at the end may have spaces of its own.
        string[] fields = line.Split(' ', 5);
        return new(long.Parse(fields[0]), int.Parse(fields[1]), long.Parse(fields[2]), int.Parse(fields[3]),
            JsonParser.Default.Parse<BattleConfig>(fields[4]));
    }

    private static bool Change(Airplane row, AircraftInfo own, int part, int by)
    {
        (long level, int count) = part switch
        {
            0 => (own.EngineLV, row.Engine.Count),
            1 => (own.ArmorLV, row.Armor.Count),
            2 => (own.FireControlLV, row.FireControl.Count),
            3 => (own.MachineGunLV, row.Gun?.LV.Count ?? 0),
            4 => (own.RocketLV, row.Rocket?.LV.Count ?? 0),
            _ => (own.MissleLV, row.Missile?.LV.Count ?? 0),
        };
        // A level already outside 1 to count is its own limit: at 12 of 10, a step up leaves 12
        // and a step down gives 11. At 0, a step up gives 1 only if the row lists levels for the
        // part.
        long now = Math.Clamp(level + by, Math.Min(level, 1), Math.Max(level, count));
        switch (part)
        {
            case 0: own.EngineLV = now; break;
            case 1: own.ArmorLV = now; break;
            case 2: own.FireControlLV = now; break;
            case 3: own.MachineGunLV = now; break;
            case 4: own.RocketLV = now; break;
            default: own.MissleLV = now; break;
        }

        return now != level;
    }
}
