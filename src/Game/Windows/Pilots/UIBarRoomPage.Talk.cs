using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// What the pilots say: to whoever comes to their table, to a drink, and before they sign on.
public sealed partial class UIBarRoomPage
{
    private const long AwayLine = 805100001;
    private const int CharactersPerSecond = 10;

    /// <summary>Drinks a night after which somebody is merry.</summary>
    private const int Merry = 5;

    /// <summary>Who has spoken of the last flight. The lobby is another one after each.</summary>
    private readonly HashSet<long> _spokeOfFlight = [];

    /// <summary>Who joined tonight still speaks as a guest: there are no old times yet.</summary>
    private readonly HashSet<long> _joinedTonight = [];

    /// <summary>They know with whom they fly, what they have had tonight, and where they ought to be. The same words come twice only when there are no others.</summary>
    private void Greet(ZPilotData pilot)
    {
        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilot.DesignID);
        bool flies = pilot.Entity is { Star: > 0 } && !_joinedTonight.Contains(pilot.DesignID);
        long[] lines = flies && SpeaksOfFlight(pilot) is { } won ? [won ? content.WonID : content.LostID]
            : pilot.Entity is { ShotCount: >= Merry } && content.BarMerryChatIDs.Length > 0 ? content.BarMerryChatIDs
            : flies && ZUtility.GetUnitsOnErrands().Contains(pilot.Entity!.SerialNumber) ? [AwayLine]
            : flies && content.BarCrewChatIDs.Length > 0 ? content.BarCrewChatIDs : content.BarSelectChatIDs;
        long[] others = [.. lines.Where(line => line != _textPilotLine.TextID)];
        _textPilotLine.TextID = OneOf(others.Length > 0 ? others : lines);
    }

    /// <summary>Once after each flight: whether it was won. Null when they weren't there, or have spoken of it.</summary>
    private bool? SpeaksOfFlight(ZPilotData pilot) =>
        GameData.GetData<bool?>(ZDefine.KEY_GAME_LAST_FLIGHT_WON, null) is { } won
        && UIBattleResult_Utility.FlownFleet?.WingmanList?.Any(id => id.ID == pilot.Entity!.SerialNumber) == true
        && _spokeOfFlight.Add(pilot.DesignID) ? won : null;

    /// <summary>Whoever is looked at for long has something else to say.</summary>
    private void Nudge()
    {
        if (_selectedPilot is not { } pilot)
            return;
        Greet(pilot);
        Tween.KillAll(_imagePilotPortrait.Transform);
        _imagePilotPortrait.Transform.LocalScale = Vector3.One;
        _imagePilotPortrait.Transform.Punch(new Vector3(0.012f), 0.5f, 3);
    }

    /// <summary>Ends when the player has read it, or has left.</summary>
    private async Task DoTalk(string name, params long[] lines)
    {
        const int Pilot = 0;
        UIChat chat = UIChat.Instance!;
        try
        {
            await chat.AddCharacter(Pilot, CharacterType.Left, name, (Template?)null); // who speaks is seen in the room
            chat.SetBackground((Texture?)null, 0).Forget();
            chat.SetTalkingCharacter(Pilot, 0);
            chat.HasTools = false; // a few words between two people
            for (int i = 0; i < lines.Length; i++)
            {
                chat.ShowNextHintWhenFinished = i + 1 < lines.Length;
                await chat.Show(GameStringParser.Parse(LocalizationManager.Get(lines[i])), CharactersPerSecond);
                chat.ShowMask(false);
                await Wait.Until(() => chat.IsChatFinished, Disabled);
            }
        }
        finally
        {
            await chat.Hide();
        }
    }
}
