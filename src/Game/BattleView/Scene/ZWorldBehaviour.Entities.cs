using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// Visuals and bars of entities.
public sealed partial class ZWorldBehaviour
{
    private const int ViewerLayer = 28;
    private const float CloseBy = 0.3f;
    private const int SpareBars = 16;

    private static readonly Colour _takeOver = Colour.Parse("#A8ECFF");

    /// <summary>
    /// Heights that staggered aircraft take in turns: far enough apart that the wings of two don't touch, and so small that all look
    /// equally large.
    /// </summary>
    private static readonly float[] _heights = [-0.45f, 0.15f, -0.15f, 0.45f];

    private int _staggered;

    private readonly Stack<ZEntityHUDBehaviour> _idleBars = new();
    private readonly Stack<ZEntityHUDBehaviour> _idleUnitBars = new();

    /// <summary>The bar over the player's aircraft, to be copied.</summary>
    [FromTemplate(Optional = true)]
    public ZEntityHUDBehaviour? EntityHUDPrefab { get; set; }

    /// <summary>The bar over the stage's units, to be copied.</summary>
    [FromTemplate(Optional = true)]
    public ZEntityHUDBehaviour? UnitHUDPrefab { get; set; }

    public IEntityBehaviour? NewBehaviour(string asset, int phases)
    {
        if (string.IsNullOrWhiteSpace(asset) || _isWon && Assets.EntityAssets.GetValueOrDefault(asset)?.Sample is { Fired: true })
            return null;
        SceneObject parent =
            ((Int32Flags)phases).Any(ZEntityPhases.Grounded) ? TileMapManager.GroundedEntitiesNode
            : IsAfloat(asset) ? TileMapManager.Object
            : Object;
        if (Assets.TryReuseEntity(asset, out ZEntityBehaviour? visual))
        {
            // A reused visual may still hang below a carrier or on the ground.
            if (visual.Object.Parent != parent)
                visual.Object.SetParent(parent);
        }
        else
        {
            visual = Assets.NewEntity(asset, parent);
            if (visual != null && World?.Flags.Any(ZWorldFlags.Viewer) == true)
                PrepareForViewer(visual);
        }

        if (visual is { Staggered: true } && parent == Object)
            visual.Height = _heights[_staggered++ % _heights.Length];
        return visual;
    }

    /// <summary>
    /// Makes shots, muzzle flashes and trails smaller for the hangar's viewer. They are drawn large for the battle's high camera, and would
    /// outshine the aircraft from nearby.
    /// </summary>
    private static void PrepareForViewer(ZEntityBehaviour visual)
    {
        visual.Object.SetLayerOfAll(ViewerLayer);
        if (visual.Object.GetBelow<Shot>() is { } shot)
            shot.Width *= CloseBy;
        foreach (ZEntityBehaviourLight flash in visual.Object.AllBelow<ZEntityBehaviourLight>())
            flash.Size *= CloseBy;
        if (visual.Object.GetBelow<Trail>() is not { } trail)
            return;
        trail.Width *= CloseBy;
        trail.Transform.LocalScale *= 0.5f;
    }

    public void OnEntityEvent(ZEntity entity, ZEntityEventKind kind)
    {
        if (kind != ZEntityEventKind.WillJoin)
            return;
        if (entity.Tags.Any(ZTags.BOSS))
            BattleUIBehaviour?.OnWillBossFight();
        WillJoinEntities.Add(entity);
    }

    public void OnEntityAdded(ZEntity entity)
    {
        WillJoinEntities.Remove(entity);
        entity.Phases = entity.Phases.Set(ZEntityPhases.Joined);
        if (entity.Tags.Any(ZTags.BOSS) && BattleUIBehaviour != null)
        {
            BattleUIBehaviour.ShowBossUIEffect(true);
            BattleUIBehaviour.AssignHP(entity, ZBattleHPLinkType.Boss);
        }

        if (entity.Behaviour is not ZEntityBehaviour visual)
            return;
        visual.OnEvent(this, ZEntityEventKind.Joined);
        if (entity.Tags.Any(ZTags.BOSS | ZTags.LEAD | ZTags.WINGMAN))
            visual.UseSlant();
        if (entity.Tags.Any(ZTags.BOSS))
            visual.GrowToBoss();
    }

    /// <summary>Updates all visuals and shows the battle's events, once for each picture in which the battle has moved on.</summary>
    public void UpdateEntityBehaviours()
    {
        UpdateTransforms(World!.Entities);
        UpdateTransforms(WillJoinEntities);
        GotDamagePool?.ResetLimitCounter();
        GotDamageCritPool?.ResetLimitCounter();
        if (World.Flags.Any(ZWorldFlags.TeamActivationChanged))
            ShowTeam(World); // first: it removes the words over the aircraft, and the events may bring new ones
        World.Commands.Flush(World);
    }

    public void OnBuffDirtyEvent(ZEntity entity)
    {
        if (entity.Behaviour is not ZEntityBehaviour { IsAlive: true } visual || entity.Attributes == null)
            return;
        bool visible = !IsInvisible(entity);
        visual.SetVisible(visible && !entity.IsInactive);
        if (visible && visual.HUD.Exists())
            UpdateEntityHUD(entity);
    }

    public void OnEntityEvent(in ZEntityEventArg arg)
    {
        if (arg.EventKind == ZEntityEvents.Reactive)
            BattleUIBehaviour?.ShowReactiveEffect(arg.Sender);
        else if (arg.Sender.Phases.TryReset(ZEntityPhases.RefreshHUD))
            UpdateEntityHUD(arg.Sender);
    }

    public void OnEntityDisposed(IEntityBehaviour visual)
    {
        var gone = (ZEntityBehaviour)visual;
        if (WillJoinEntities.Count > 0 && gone.Entity is { } entity)
            WillJoinEntities.Remove(entity);
        gone.OnDispose(this);
    }

    /// <summary>Updates the entity's bar. It gets one with the first change that there is to show.</summary>
    public void UpdateEntityHUD(ZEntity entity)
    {
        if (IsInvisible(entity) || entity.Transform == null || entity.Attributes == null
            || entity.Behaviour is not ZEntityBehaviour { IsAlive: true } visual)
        {
            return;
        }

        if (entity.Tags.Any(ZTags.BOSS) && BattleUIBehaviour != null)
            return; // the display has a bar for the boss
        if (!visual.HUD.Exists())
        {
            if (entity.IsInactive)
                return; // the winner has no bar on the last flight
            bool unit = entity.Tags.Any(ZTags.UNIT);
            if (!(unit ? _idleUnitBars : _idleBars).TryPop(out ZEntityHUDBehaviour? bar) && (bar = NewHUD(unit)) == null)
                return;
            bar.Object.SetActive(true);
            visual.HUD = bar;
            visual.UpdateHUDTransform();
        }

        visual.HUD.Assign(entity.Attributes);
    }

    /// <summary>Creates bars before the battle begins, as many as a busy one needs.</summary>
    private void ReserveHUD()
    {
        for (int i = 0; i <= SpareBars; i++)
            if (NewHUD(unit: i < SpareBars) is { } bar) // the last one is for the player's aircraft
                ReturnHUD(bar);
    }

    private ZEntityHUDBehaviour? NewHUD(bool unit)
    {
        if ((unit ? UnitHUDPrefab : EntityHUDPrefab) is not { } template)
            return null;
        ZEntityHUDBehaviour bar = template.Copy(GeneralRect.Object);
        bar.OfUnit = unit;
        bar.Object.SetActive(true);
        return bar;
    }

    /// <summary>Puts the bar of an entity that is gone back into its pool.</summary>
    public void ReturnHUD(ZEntityHUDBehaviour bar)
    {
        bar.Object.SetActive(false);
        (bar.OfUnit ? _idleUnitBars : _idleBars).Push(bar);
    }

    /// <summary>Shows the aircraft that leads now and hides the wingmen who wait.</summary>
    private void ShowTeam(ZWorld world)
    {
        foreach (ZEntity member in world.MainTeam!.Wingmans)
            if (member.Behaviour is ZEntityBehaviour { IsAlive: true } visual)
                visual.SetVisible(!member.IsInactive && !IsInvisible(member));
        if (MainEntity?.Behaviour is ZEntityBehaviour { IsAlive: true } next)
            Blasts.Ring(next.Transform.Position, 1.9f, _takeOver, 0.45f);
    }

    /// <summary>
    /// Assigns the team to the display's bars: first the aircraft that leads, then the next ones, then those that were shot down.
    /// </summary>
    public void UpdateTeamUI()
    {
        if (BattleUIBehaviour == null || World?.MainTeam is not { Wingmans: { Count: > 0 } members } team)
            return;
        int index = 0;
        for (int pass = 0; pass < 2; pass++)
        {
            for (int i = 0; i < members.Count; i++)
            {
                ZEntity member = members[(team.ActiveIndex + i) % members.Count];
                if (member.IsDeadOrWillDispose != (pass == 1))
                    continue;
                if (!NextHPLinkTypeWithIndex(ref index, out ZBattleHPLinkType slot))
                    return;
                if (pass == 0)
                {
                    if (member.Behaviour is not ZEntityBehaviour visual)
                        continue;
                    visual.HPLinkCase = slot;
                }

                BattleUIBehaviour.AssignHP(member, slot);
            }
        }
    }

    /// <summary>Moves an element of the interface over a point of the battle.</summary>
    public void SetRectPosition(RectTransform rect, Vector3 world)
    {
        if (rect.Parent is not RectTransform parent)
            return;
        rect.LocalPosition = new Vector3(parent.ScreenToLocal(MainCamera.ToScreen(world)), 0);
    }

    internal static bool IsInvisible(ZEntity entity) => entity.Attributes is { } attributes && attributes.Buffs.Any(ZEntityBuffs.Invisible);

    private bool IsAfloat(string asset) => Assets.EntityAssets.GetValueOrDefault(asset)?.Sample is { Afloat: true };

    private static bool NextHPLinkTypeWithIndex(ref int index, out ZBattleHPLinkType slot)
    {
        slot = index switch { 1 => ZBattleHPLinkType.Pilot1, 2 => ZBattleHPLinkType.Pilot2, _ => ZBattleHPLinkType.Player };
        return index++ is >= 0 and < 3;
    }

    private static void UpdateTransforms(List<ZEntity> entities)
    {
        for (int i = 0; i < entities.Count; i++)
            if (entities[i] is { Transform: not null, Behaviour: ZEntityBehaviour { IsAlive: true } visual })
                visual.UpdateTransform();
    }
}
