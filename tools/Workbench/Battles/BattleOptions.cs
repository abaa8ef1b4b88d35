/*
 * Declares the options that battle commands share and turns their values into a design document
 * that is ready to fly. A command calls AddTo while it is built and Load once its line is parsed.
 * Load reads the document, changes it in place step by step and then publishes it through
 * ZentorDocument.Instance.
 */
using System.CommandLine;
using Zentor.Design;

namespace Zentor.Workbench.Battles;

/// <summary>Options of all commands about battles: other design data, the fleet and its parts.</summary>
internal sealed class BattleOptions
{
    private readonly Option<string?> _data =
        new("--data") { Description = "A folder of design data, or one document as JSON or bytes; the game's own when left out" };
    private readonly Option<string?> _aircraft =
        new("--aircraft") { Description = "Who flies, ID,ID,...: the leader, two wingmen, two supports" };
    private readonly Option<bool> _alone = new("--alone") { Description = "Leaves all but the leader at home" };
    private readonly Option<bool> _top = new("--top") { Description = "Gives them all parts at their top level" };
    private readonly Option<int?> _parts = new("--parts") { Description = "The level of their parts; 1 is a new player's" };
    private readonly Option<int> _pilots =
        new("--pilots") { Description = "Lets those pilots fly who have just joined, with their skills, at that level" };
    private readonly Option<int> _skill = new("--skill") { Description = "A skill for the leader" };

    /// <param name="parts">False for a command that gives the aircraft parts of every level itself.</param>
    public void AddTo(Command command, bool parts = true)
    {
        foreach (Option option in (Option[])[_data, _aircraft, _alone, .. parts ? (Option[])[_top, _parts] : [], _pilots, _skill])
            command.Options.Add(option);
    }

    /// <summary>"top", a level, or null when the command may choose.</summary>
    public string? PartsOf(ParseResult given) => given.GetValue(_top) ? "top" : given.GetValue(_parts)?.ToString();

    public AllDataSheet Load(ParseResult given) => Load(given, out _);

    /// <param name="own">The design data's own team, also when other aircraft fly.</param>
    public AllDataSheet Load(ParseResult given, out BattleConfig own)
    {
        // GiveParts cuts the highest int down to the last level each part has, so a part with four
        // levels gets 4. Without either option the 1 skips GiveParts, and the document's own
        // levels stay.
        int parts = given.GetValue(_top) ? int.MaxValue : given.GetValue(_parts) ?? 1,
            pilots = given.GetValue(_pilots), skill = given.GetValue(_skill);
        AllDataSheet document = BattleData.Read(given.GetValue(_data));
        // Copied before the steps below, which change BattleConfigs in place.
        own = document.BattleConfigs.Clone();
        // Comes before GiveParts, which limits levels by the chosen aircraft. IDs pair up with
        // leader, wingmen and supports in that order; with fewer IDs the remaining places keep
        // their aircraft.
        if (given.GetValue(_aircraft) is { } aircraft)
            BattleData.Choose(document, aircraft.Split(','));
        if (given.GetValue(_alone))
            BattleData.LeaveAtHome(document);
        if (parts > 1)
            BattleData.GiveParts(document, parts);
        if (pilots > 0)
            BattleData.LetPilotsFly(document, pilots);
        if (skill > 0)
            BattleData.GiveSkill(document, skill);
        // Assigned last: an unknown aircraft or skill throws before it gets here.
        return ZentorDocument.Instance = document;
    }
}
