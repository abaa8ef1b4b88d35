using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

// The player's buttons.
public sealed partial class ZBattleUIBehaviour
{
    private const float Translucent = 0.3f;
    private const string SkillSound = "skill-use";

    [FromTemplate] private readonly CanvasGroup m_buttonGroup = null!;
    [FromTemplate] private readonly ZBattleSkillButton m_SkillBtn = null!;
    [FromTemplate] private readonly ZBattleSkillButton m_DispersionBtn = null!;

    /// <summary>Number of supports that come when they are called.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? m_SupportCount = null;

    /// <summary>Parts of the display that can cover the player's aircraft.</summary>
    [FromTemplate(Optional = true)] private readonly CanvasGroup[] m_SeeThrough = [];

    /// <summary>Score and coins: they can cover enemies, which enter the picture behind them.</summary>
    [FromTemplate(Optional = true)] private readonly CanvasGroup[] m_Counters = [];

    private bool _leftHanded;
    private string StraightFtypeDialogue = "";
    private string HorizontalFtypeDialogue = "";

    /// <summary>
    /// Chooses what the pilot says when the supports are called: odd for the straight formation's words, even for the horizontal one's.
    /// </summary>
    public int FormationIndex { get; set; }

    public long SpecialEquipmentId { get; private set; }

    public bool HaveDispersionSkill { get; private set; }

    /// <summary>
    /// True while the aircraft flies behind the buttons, on a narrow screen. They stand at the left or the right edge, as the player has
    /// set it.
    /// </summary>
    private bool IsBehindButtons => (_leftHanded
        ? m_WorldBehaviour.PlayerNormalizedPosition
        : (Fixed)1 - m_WorldBehaviour.PlayerNormalizedPosition) < AlphaButtonsPosition;

    private static float AlphaButtonsPosition => Math.Clamp((GameTools.ScreenRatio - 0.641266f) / (0.428571f - 0.641266f), 0, 1) * 0.085f;

    /// <summary>
    /// Fades the parts of the display that cover the player's aircraft or an enemy. A button that a guide points at stays as it is,
    /// and at the edge all buttons fade already: twice they could hardly be seen.
    /// </summary>
    private void SeeThrough()
    {
        if (m_WorldBehaviour.MainEntity is { } aircraft)
            foreach (CanvasGroup group in m_SeeThrough)
                Fade(group, Covers(group, aircraft)
                    && !((IsBehindButtons || UIPointer.IsAnyShown) && m_SkillBtn.Object.Parent == group.Object));
        foreach (CanvasGroup group in m_Counters)
            Fade(group, group.Object.ActiveSelf && CoversEnemy(group));
    }

    /// <summary>Locks the skill button while the aircraft has a buff that forbids skills, as some races do.</summary>
    private void LockSkill()
    {
        bool locked = false;
        if (m_WorldBehaviour.MainEntity?.Behaviour is ZEntityBehaviour visual)
            foreach (BuffBehaviour buff in visual.Buffs)
                locked |= buff.LocksSkill;
        m_SkillBtn.IsLocked = locked;
    }

    private bool CoversEnemy(CanvasGroup group)
    {
        List<ZEntity> entities = m_WorldBehaviour.World!.Entities;
        for (int i = 0; i < entities.Count; i++)
            if (entities[i].Tags.Any(ZTags.UNIT | ZTags.BOSS) && !entities[i].IsDeadOrWillDispose && Covers(group, entities[i]))
                return true;
        return false;
    }

    /// <summary>True when the part covers the entity or its bar.</summary>
    private bool Covers(CanvasGroup group, ZEntity entity)
    {
        if (entity.Behaviour is not ZEntityBehaviour { IsAlive: true } visual)
            return false;
        Vector3 middle = visual.Transform.Position;
        Vector2 at = m_WorldBehaviour.MainCamera.ToScreen(middle);
        float unit = m_WorldBehaviour.MainCamera.ToScreen(middle + Vector3.UnitX).X - at.X;
        return Covers(group, at, visual.Reach * unit)
            || visual.HUD is { } bar
                && Covers(group, m_WorldBehaviour.MainCamera.ToScreen(middle + new Vector3(0, 0, visual.HudAhead)), bar.Rect.Size / 2);
    }

    private static bool Covers(CanvasGroup group, Vector2 at, Vector2 reach)
    {
        Area area = group.Rect.Area;
        Vector2 away = Vector2.Abs(group.Rect.ScreenToLocal(at) - area.Centre) - area.Size / 2 - reach;
        return away.X < 0 && away.Y < 0;
    }

    /// <summary>In real time: game time nearly stands still while a guide points at a button.</summary>
    private static void Fade(CanvasGroup group, bool covers) =>
        group.Alpha = Math.Clamp(group.Alpha + (covers ? -4 : 4) * Time.RealDelta, Translucent, 1);

    public void SetSpecialEquipmentId(long id)
    {
        SpecialEquipmentId = id;
        if (id < 1)
            m_SkillBtn.Object.SetActive(false);
        else if (Assets.SpEquipUIContents.TryGetValue(id, out UIContent content))
            m_SkillBtn.SetSprite(content.Small);
    }

    public void EnableDispersionButton(int supports)
    {
        HaveDispersionSkill = supports > 0;
        m_DispersionBtn.Object.SetActive(HaveDispersionSkill);
        if (m_SupportCount != null)
            m_SupportCount.Text = WholeNumbers.Text(supports);
    }

    public void SetDispersionButtonYellID(long straight, long horizontal)
    {
        StraightFtypeDialogue = Texts.Get(straight);
        HorizontalFtypeDialogue = Texts.Get(horizontal);
    }

    /// <summary>Guides hide the buttons until they have explained them.</summary>
    public void ShowSkillButtons(bool isShow)
    {
        m_SkillBtn.Transform.LocalScale = new(isShow && SpecialEquipmentId > 0 ? 1 : 0);
        m_DispersionBtn.Transform.LocalScale = new(isShow && HaveDispersionSkill ? 1 : 0);
    }

    [BoundInTemplate]
    public void OnPause() => m_WorldBehaviour.PauseImmediate();

    /// <summary>
    /// Escape opens the pause menu, or closes it while the mouse button is held. An open message box takes the key first.
    /// </summary>
    private void GoBack()
    {
        if (m_WorldBehaviour.State != ZWorldBehaviourState.Playing || MessageBox.Instance is { Object.ActiveInHierarchy: true })
            return;
        if (!m_MenuBehaviour.ActionOccupied)
        {
            OnPause();
        }
        else if (m_WorldBehaviour.MoveBehaviour is not { HaveControl: false })
        {
            // Closes only while the button is held, or the aircraft would fly on without the player.
            m_MenuBehaviour.Hide();
        }
    }

    /// <summary>Keys for skill and supports, because the mouse is busy steering.</summary>
    private void PressKeys()
    {
        if (!_uiPlayed || _isHidden || m_WorldBehaviour.IsPause)
            return;
        if ((Input.WentDown(Key.RightButton) || Input.WentDown(Key.Space)) && IsShown(m_SkillBtn))
            OnSkillClicked();
        if (Input.WentDown(Key.LeftShift) && IsShown(m_DispersionBtn))
            OnDispersionClicked();

        static bool IsShown(ZBattleSkillButton button) => button is { Object.ActiveInHierarchy: true, Transform.LocalScale.X: > 0 };
    }

    /// <summary>Called for a short tap on the battle.</summary>
    public void OnPlayerClicked() => OnFormationClicked();

    /// <summary>Lets the next living pilot lead.</summary>
    public void OnFormationClicked()
    {
        if (_isHidden || m_WorldBehaviour.World is not { IsGamePlaying: true } world)
            return;
        m_MenuBehaviour.Touch();
        world.Call(ZCalls.NextPilot);
    }

    public void OnSkillClicked()
    {
        if (m_WorldBehaviour.World is not { IsGamePlaying: true } world)
            return;
        m_MenuBehaviour.Touch();
        if (m_SkillBtn.IsLocked || m_SkillBtn.fillAmount < 1 || m_WorldBehaviour.MainEntity == null)
            return;
        ref readonly ZWorldConfig config = ref world.Config;
        world.Call(ZCalls.Skill);
        if (config.LeaderSpecialEquipmentSkillCD > Fixed.Zero)
            m_SkillBtn.StartCD(config.LeaderSpecialEquipmentSkillCD);
        ShowYellUIEffectWithSkill(config.LeaderSpecialEquipmentSkill.ID);
    }

    public void OnDispersionClicked()
    {
        if (m_WorldBehaviour.World is not { IsGamePlaying: true } world)
            return;
        m_MenuBehaviour.Touch();
        if (m_DispersionBtn.fillAmount < 1 || world.StageAIEntity == null)
            return;
        world.Call(ZCalls.Supports);
        if (world.Config.DispersionCD > Fixed.Zero)
            m_DispersionBtn.StartCD(world.Config.DispersionCD);
        AudioManager.PlaySound(SkillSound);
        ShowYellUIEffect(FormationIndex % 2 == 1 ? StraightFtypeDialogue : HorizontalFtypeDialogue, _clipNames[Random.Shared.Next(2)]);
    }
}
