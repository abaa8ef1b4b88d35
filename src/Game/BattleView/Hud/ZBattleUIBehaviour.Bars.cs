using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;

namespace Zentor.Game.BattleView;

// Hit points of the player's aircraft and of the boss.
public sealed partial class ZBattleUIBehaviour
{
    private static readonly Colour _fallen = new(0.45f, 0.45f, 0.45f);

    /// <summary>Below this share of hit points the screen's edges glow as a warning.</summary>
    [FromTemplate] private readonly float m_LowHpGain = 0.25f;

    [FromTemplate(Optional = true)] private readonly ZAnimatorStateSwitchBoolean? m_LowHpEffect = null;

    private bool _low;

    /// <summary>Edges that blink when the player is hit.</summary>
    [FromTemplate(Optional = true)] private readonly CanvasGroup? m_Hurt = null;

    /// <summary>The entity in the player's bar.</summary>
    public ZEntity? Target => LinkOf(ZBattleHPLinkType.Player)?.m_Target;

    /// <summary>The boss in the boss's bar; null before the first one.</summary>
    public ZEntity? Boss => LinkOf(ZBattleHPLinkType.Boss)?.m_Target;

    public void AssignHP(ZEntity entity, ZBattleHPLinkType type)
    {
        ZBattleHPLink link = _hpLinkCache[(int)type]!;
        link.m_Target = entity;
        if (type == ZBattleHPLinkType.Boss)
            ShowBossName(link, entity);
        else if (entity.Group is { } group)
            ShowPilot(link, group.WingmanID);
        if (type == ZBattleHPLinkType.Player)
            ShowWhoSpeaks(entity.Group?.WingmanID ?? 0);

        float share = entity.IsDead ? 0 : ShareOf(entity);
        link.ShowHitEffect(share);
        link.ShowValue(entity.IsDead || entity.Attributes == null ? 0 : entity.Attributes.HP.Value);
        if (entity.Attributes == null)
            return;
        if (link.m_Image != null)
            link.m_Image.Colour = share > 0 ? Colour.White : _fallen;
        link.m_Defeated?.SetActive(entity.IsDead);
        if (type == ZBattleHPLinkType.Player)
            UpdateHPEffect(share);
    }

    /// <summary>Updates a bar after a hit.</summary>
    public void UpdateHP(ZBattleHPLinkType type)
    {
        if (LinkOf(type) is not { m_Target: { } entity } link)
            return;
        float share = ShareOf(entity);
        link.ShowHitEffect(share);
        link.ShowValue(entity.Attributes?.HP.Value ?? 0);
        if (type == ZBattleHPLinkType.Player && entity.Attributes != null)
            UpdateHPEffect(share);
    }

    /// <summary>Lets the screen's edges blink after a hit on the player.</summary>
    public void ShowHurt()
    {
        if (m_Hurt != null)
            m_Hurt.Alpha = 1;
    }

    public void AssignDisposed(ZBattleHPLinkType type)
    {
        if (LinkOf(type) is not { } link)
            return;
        link.ShowValue(0);
        link.ShowHitEffect(0);
    }

    private ZBattleHPLink? LinkOf(ZBattleHPLinkType type) => _hpLinkCache[(int)type];

    private static float ShareOf(ZEntity entity) =>
        entity.Attributes is { } attributes && attributes.HP.Max > Fixed64.Zero
            ? Math.Clamp((float)(attributes.HP.Value / attributes.HP.Max), 0, 1) : 0;

    /// <param name="wingman">Number of the pilot; 0 for the player.</param>
    private void ShowPilot(ZBattleHPLink link, int wingman)
    {
        if (wingman > 0)
            link.m_Root.SetActive(true);
        if (link.m_Image == null)
            return;
        if (wingman < 1)
            link.m_Image.OverrideSprite = null;
        else if (Assets.WingmanUIContents.TryGetValue(wingman, out UIContent content))
            link.m_Image.OverrideSprite = content.Card;
    }

    /// <summary>Shows name and face of the pilot who leads now: the player, or a wingman after the player was shot down.</summary>
    private void ShowWhoSpeaks(int wingman)
    {
        m_playerName.Text = wingman > 0 ? ZContentManager.Assets.GetWingman(wingman).Name : ZClient.Account?.PlayerName ?? "Player";
        Sprite? face = wingman > 0 && Assets.WingmanUIContents.TryGetValue(wingman, out UIContent content)
            ? content.Card : Assets.HelmetUIContent.Card;
        if (face != null)
            m_yellMain.SetImage(face);
    }

    private static void ShowBossName(ZBattleHPLink link, ZEntity boss)
    {
        if (link.m_Name != null)
            link.m_Name.Text = ZentorDocument.Instance!.Units.TryGetValue(boss.Identifier.ID, out Design.Unit? unit)
                ? Texts.Get(unit.NameID) : "";
    }

    private void UpdateHPEffect(float share)
    {
        bool low = share < m_LowHpGain && !IsResultShown;
        if (low && !_low && share > 0)
            m_WorldBehaviour.Sounds.Play("alarm");
        _low = low;
        m_LowHpEffect?.EnableSwitch(low);
    }
}
