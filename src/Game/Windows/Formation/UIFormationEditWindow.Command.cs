using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// The command of the opener, and the result.
public sealed partial class UIFormationEditWindow
{
    /// <summary>Kind of the place that is edited.</summary>
    public enum UIEditType
    {
        /// <summary>The leader's aircraft and special equipment.</summary>
        LeaderAircraft = 0,

        /// <summary>The leader's two skills.</summary>
        LeaderSkill = 1,

        /// <summary>An aircraft and its pilot, in a fleet or on a dispatch mission.</summary>
        Wingman = 2,
    }

    public enum UIPageType
    {
        Aircraft = 0,
        Pilot = 1,
        SpEquip = 2,
        SkillA = 3,
        SkillB = 4,
    }

    /// <summary>An aircraft or pilot and the name of the place that uses it.</summary>
    public readonly record struct UsingInfo(long ID, string UserName);

    public sealed class FormationEditCmd
    {
        /// <summary>Number of the stage whose rule for tiers applies; 0 for none.</summary>
        public long StageID;

        public UIEditType EditType;
        public UIPageType PageType;

        /// <summary>Name of the place that is edited.</summary>
        public string CurUserName = "";

        /// <summary>Type and tier that a dispatch mission prefers. Null for a fleet.</summary>
        public (int Type, int Tier)? Wanted;

        public readonly List<UsingInfo> UsingAircrafts = [];
        public readonly List<UsingInfo> UsingPilots = [];

        /// <summary>Aircraft and pilots on dispatch missions.</summary>
        public readonly List<UsingInfo> OnDutyAircrafts = [], OnDutyPilots = [];

        public UsingInfo UsingSpEquip { get; private set; } = new(0, "");

        public UsingInfo UsingSkillA { get; private set; } = new(0, "");

        public UsingInfo UsingSkillB { get; private set; } = new(0, "");

        public void AddToUsingAircrafts(long id, string userName) => Add(UsingAircrafts, id, userName);

        public void AddToUsingAircrafts(ZAircraftData? aircraft, string userName) =>
            Add(UsingAircrafts, aircraft?.Entity?.SerialNumber, userName);

        public void AddToUsingPilots(long id, string userName) => Add(UsingPilots, id, userName);

        public void AddToUsingPilots(ZPilotData? pilot, string userName) => Add(UsingPilots, pilot?.Entity?.SerialNumber, userName);

        public void AddToOnDutyAircrafts(long id, string userName) => Add(OnDutyAircrafts, id, userName);

        public void AddToOnDutyPilots(long id, string userName) => Add(OnDutyPilots, id, userName);

        public void SetUsingSpEquip(long id, string userName) => UsingSpEquip = Known(id, userName) ?? UsingSpEquip;

        public void SetUsingSpEquip(ZSpEquipData? equipment, string userName) =>
            SetUsingSpEquip(equipment?.Entity?.SerialNumber ?? 0, userName);

        public void SetUsingSkillA(long id, string userName) => UsingSkillA = Known(id, userName) ?? UsingSkillA;

        public void SetUsingSkillA(ZSkillData? skill, string userName) => SetUsingSkillA(skill?.Entity?.SerialNumber ?? 0, userName);

        public void SetUsingSkillB(long id, string userName) => UsingSkillB = Known(id, userName) ?? UsingSkillB;

        public void SetUsingSkillB(ZSkillData? skill, string userName) => SetUsingSkillB(skill?.Entity?.SerialNumber ?? 0, userName);

        private static void Add(List<UsingInfo> list, long? id, string userName)
        {
            if (Known(id, userName) is { } user)
                list.Add(user);
        }

        private static UsingInfo? Known(long? id, string userName) => id is { } number and not 0 ? new UsingInfo(number, userName) : null;
    }

    /// <summary>Entity numbers; 0 for none.</summary>
    public sealed class FormationEditResult
    {
        public long SelectedAircraft;
        public long SelectedPilot;
        public long SelectedSpEquip;
        public long SelectedSkillA;
        public long SelectedSkillB;
    }

    /// <summary>Opens the window for one place. The callback is called only when the player confirms the choice.</summary>
    public static async Task Open(FormationEditCmd cmd, Action<FormationEditResult> callback) =>
        await UIWindowManager.Instance!.OpenWindow<UIFormationEditWindow>(async window =>
        {
            await window.Assign(cmd);
            window.SetConfirmCallback(callback);
        });

    /// <summary>The current aircraft, pilot, skills and equipment of the place.</summary>
    private static FormationEditResult InitResult(FormationEditCmd cmd)
    {
        return new FormationEditResult
        {
            SelectedAircraft = cmd.UsingAircrafts.FindLast(IsOwn).ID,
            SelectedPilot = cmd.UsingPilots.FindLast(IsOwn).ID,
            SelectedSpEquip = IsOwn(cmd.UsingSpEquip) ? cmd.UsingSpEquip.ID : 0,
            SelectedSkillA = IsOwn(cmd.UsingSkillA) ? cmd.UsingSkillA.ID : 0,
            SelectedSkillB = IsOwn(cmd.UsingSkillB) ? cmd.UsingSkillB.ID : 0,
        };

        bool IsOwn(UsingInfo user) => user.UserName == cmd.CurUserName;
    }
}
