using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// The pilots' lines: as a greeting, after a drink, and before they join.
public sealed partial class UIBarRoomPage
{
    private const long AwayLine = 805100001;
    private const int CharactersPerSecond = 10;

    /// <summary>Number of drinks on the same day after which a pilot uses other lines.</summary>
    private const int Merry = 5;

    /// <summary>Pilots who have already commented on the last flight. The lobby is created anew after each.</summary>
    private readonly HashSet<long> _spokeOfFlight = [];

    /// <summary>Pilots who have joined today. They still use the lines of guests.</summary>
    private readonly HashSet<long> _joinedTonight = [];

    /// <summary>
    /// Says a greeting for the pilot's situation: in the player's fleet, after some drinks, or on a mission.
    /// </summary>
    private void Greet(ZPilotData pilot)
    {
        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilot.DesignID);
        bool flies = pilot.Entity is { Star: > 0 } && !_joinedTonight.Contains(pilot.DesignID);
        long[] lines = flies && SpeaksOfFlight(pilot) is { } won ? [won ? content.WonID : content.LostID]
            : pilot.Entity is { ShotCount: >= Merry } && content.BarMerryChatIDs.Length > 0 ? content.BarMerryChatIDs
            : flies && ZUtility.GetUnitsOnErrands().Contains(pilot.Entity!.SerialNumber) ? [AwayLine]
            : flies && content.BarCrewChatIDs.Length > 0 ? content.BarCrewChatIDs : content.BarSelectChatIDs;
        _textPilotLine.TextID = OneOf(lines, _textPilotLine.TextID);
    }

    /// <summary>
    /// True for a comment on a victory, false for one on a defeat. Null when the pilot didn't fly along or has already commented.
    /// </summary>
    private bool? SpeaksOfFlight(ZPilotData pilot) =>
        GameData.GetData<bool?>(ZDefine.KEY_GAME_LAST_FLIGHT_WON, null) is { } won
        && UIBattleResult_Utility.FlownFleet?.WingmanList?.Any(id => id.ID == pilot.Entity!.SerialNumber) == true
        && _spokeOfFlight.Add(pilot.DesignID) ? won : null;

    /// <summary>Says another line when the player stays for some time.</summary>
    private void Nudge()
    {
        if (_selectedPilot is not { } pilot)
            return;
        Greet(pilot);
        Tween.KillAll(_imagePilotPortrait.Transform);
        _imagePilotPortrait.Transform.LocalScale = Vector3.One;
        _imagePilotPortrait.Transform.Punch(new Vector3(0.012f), 0.5f, 3);
    }

    /// <summary>Shows the lines, until the player has read them or has left.</summary>
    private async Task DoTalk(string name, params long[] lines)
    {
        const int Pilot = 0;
        UIChat chat = UIChat.Instance!;
        try
        {
            // Without a picture, because the pilot is visible in the room.
            await chat.AddCharacter(Pilot, CharacterType.Left, name, (Template?)null);
            chat.SetBackground((Texture?)null, 0).Forget();
            chat.SetTalkingCharacter(Pilot, 0);
            chat.HasTools = false; // no buttons for a short text
            for (int i = 0; i < lines.Length; i++)
            {
                chat.ShowNextHintWhenFinished = i + 1 < lines.Length;
                Task shown = chat.Show(GameStringParser.Parse(LocalizationManager.Get(lines[i])), CharactersPerSecond);
                chat.ShowMask(false); // at once: otherwise the room would be dark while the text box fades in
                await shown;
                await Wait.Until(() => chat.IsChatFinished, Disabled);
            }
        }
        finally
        {
            await chat.Hide();
        }
    }
}
