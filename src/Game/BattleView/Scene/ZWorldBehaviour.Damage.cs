/*
 * Turns the battle's damage events into what the player sees, hears and feels. OnEntityGotDamage
 * first updates the display's bars, then shows sparks, number and flash on a visible target, and
 * last queues a refresh for the bar over it, which OnEntityEvent carries out. The numbers come
 * from a normal and a critical pool, which InitialDamageEffectPool has to create beforehand;
 * without them a hit still has its sparks. The place and time of the latest number are kept from
 * hit to hit, so that KeepApart can separate two that would overlap.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// Damage numbers, sparks and shaking at hits.
public sealed partial class ZWorldBehaviour
{
    private const float FlashSeconds = 0.25f;
    /// <summary>
    /// KeepApart takes two numbers as overlapping when they are closer than this in both
    /// directions. The height is also the step by which it lifts the second one.
    /// </summary>
    private const float NumberWidth = 56;
    private const float NumberHeight = 28;

    private static readonly Predicate<ZEntity> _isFightingBoss = entity => entity.Tags.Any(ZTags.BOSS) && !entity.IsDeadOrWillDispose;

    private Vector3 _lastNumber;
    private double _lastNumberAt;

    /// <summary>True from a boss's warning until it fights.</summary>
    public bool IsBossComing => WillJoinEntities.Exists(_isFightingBoss);

    /// <summary>The number that is copied for each hit.</summary>
    [FromTemplate(Optional = true)]
    public ZGotDamageBehaviour? GotDamagePrefab { get; set; }

    [FromTemplate(Optional = true)]
    public ZGotDamageBehaviour? GotDamageCritPrefab { get; set; }

    public FlyweightPool<ZGotDamageBehaviour>? GotDamagePool { get; private set; }

    public FlyweightPool<ZGotDamageBehaviour>? GotDamageCritPool { get; private set; }

    public void OnEntityGotDamage(in ZGotDamageArg arg)
    {
        ZEntity entity = arg.Entity;
        // Stands before the check for invisibility, so that the display's bars follow hits that
        // are otherwise not shown.
        TellDisplay(entity);
        if (IsInvisible(entity))
            return;

        // Healing shows no number: its buff has a hint of its own.
        if (arg.Damage.Value != Fixed64.Zero && !arg.Damage.Modifier.Any(DamageModifiers.Health))
        {
            var visual = entity.Behaviour as ZEntityBehaviour;
            ShowDamage(arg);
            visual?.GotDamageEffect?.Assign(FlashSeconds);
            if (entity == MainEntity)
            {
                Sounds.Play("hit", 1, 0.1f);
                VibrateBehaviour?.Shake(0.3f, 0.16f);
                BattleUIBehaviour?.ShowHurt();
            }
            else
            {
                Sounds.Play("tick", 0.8f, 0.09f);
            }
        }

        // The phase stays set until OnEntityEvent resets it, so three hits before that queue one
        // refresh, not three. A shield hit counts even with a value of zero, and healing counts
        // too, although it shows no number.
        if ((arg.Damage.Value != Fixed64.Zero || arg.Damage.Modifier.Any(DamageModifiers.Shield))
            && entity.Phases.TrySet(ZEntityPhases.RefreshHUD))
        {
            World!.Commands.EntityEvents.Add(new ZEntityEventArg(entity, ZEntityEvents.RefreshHUD));
        }
    }

    private void TellDisplay(ZEntity entity)
    {
        if (BattleUIBehaviour == null)
            return;
        if (entity == MainEntity)
        {
            BattleUIBehaviour.UpdateHP(ZBattleHPLinkType.Player);
        }
        else if (entity.Tags.Any(ZTags.BOSS))
        {
            TellOfBoss(entity, BattleUIBehaviour);
        }
        else if (entity.Tags.Any(ZTags.LEAD | ZTags.WINGMAN))
        {
            // A fallen member changes the order of the bars, as UpdateTeamUI puts the fallen
            // behind the others. Otherwise it is enough to update the one bar that UpdateTeamUI
            // noted in HPLinkCase.
            if (entity.IsDeadOrWillDispose)
                UpdateTeamUI();
            else if (entity.Behaviour is ZEntityBehaviour visual)
                BattleUIBehaviour.UpdateHP(visual.HPLinkCase);
        }
    }

    /// <summary>
    /// The bar belongs to the boss who came last. When that one falls while another still fights, as in the endless run, the other gets it.
    /// </summary>
    private void TellOfBoss(ZEntity boss, ZBattleUIBehaviour display)
    {
        if (display.Boss == boss)
            display.UpdateHP(ZBattleHPLinkType.Boss);
        if (!boss.IsDeadOrWillDispose)
            return;
        // The predicate leaves out the fallen boss itself, even while it is still in the list.
        if (World!.Entities.Find(_isFightingBoss) is { } other)
        {
            if (display.Boss == boss)
                display.AssignHP(other, ZBattleHPLinkType.Boss);
            return;
        }

        display.OnBossDefeat();
        // In the endless run the banner waits as long as another boss has been announced but
        // hasn't joined.
        if (World.Stage!.MileageMode == ZMileageMode.Unlimited && !IsBossComing)
            display.ShowAreaCleared();
    }

    /// <summary>Shows sparks and the damage as a number above them.</summary>
    private void ShowDamage(in ZGotDamageArg arg)
    {
        // The battle's Y becomes the scene's Z: (3, 5) turns into (3, 0, 5). For targets on the
        // ground this is a point of the tile map, which has to be converted to the world's space.
        Vector2 point = arg.Position;
        var at = new Vector3(point.X, 0, point.Y);
        if (IsOnGround(arg.Entity))
            at = TileMapManager.Transform.ToWorld(at);
        Blasts.Hit(at);
        if (IsAfloat(arg.Entity.Asset))
            Splashes.AddMiss(at);

        // A missing pool, or one that has nothing to rent, costs this hit its number but not its
        // sparks.
        FlyweightPool<ZGotDamageBehaviour>? pool = arg.Damage.Modifier.Any(DamageModifiers.Critical) ? GotDamageCritPool : GotDamagePool;
        if (pool?.Rent() is not { } number)
            return;
        SetRectPosition(number.Rect, at);
        KeepApart(number.Rect);
        number.Assign(arg.Damage, pool, hitsPlayer: arg.Entity.Tags.Any(ZTags.LEAD | ZTags.WINGMAN));
    }

    /// <summary>Two guns hit at once: their numbers stand one above the other, since "33" on "33" reads 333.</summary>
    private void KeepApart(RectTransform number)
    {
        // If the last number is at Y 100 and a new one comes at Y 110 within 0.05 seconds and near
        // enough in X, it moves to 128. The moved place is what is stored, so a third one at 110
        // goes to 156.
        Vector3 apart = number.LocalPosition - _lastNumber;
        if (Time.Now - _lastNumberAt < 0.05 && MathF.Abs(apart.X) < NumberWidth && MathF.Abs(apart.Y) < NumberHeight)
            number.LocalPosition = number.LocalPosition with { Y = _lastNumber.Y + NumberHeight };
        _lastNumber = number.LocalPosition;
        _lastNumberAt = Time.Now;
    }

    /// <summary>
    /// Visuals that are afloat hang below the tile map too, as NewBehaviour places them, so they
    /// count even without the Grounded phase.
    /// </summary>
    private bool IsOnGround(ZEntity entity) => entity.Phases.Any(ZEntityPhases.Grounded) || IsAfloat(entity.Asset);

    private void InitialDamageEffectPool()
    {
        (int normal, int normalShare, int critical, int criticalShare) = Graphics.Quality switch
        {
            Quality.High => (32, 32, 16, 16),
            Quality.Medium => (32, 8, 16, 4),
            _ => (8, 4, 4, 2),
        };
        GotDamagePool = NewPool(GotDamagePrefab, GeneralRect, normal, normalShare);
        GotDamageCritPool = NewPool(GotDamageCritPrefab, HighlightRect, critical, criticalShare);
    }

    /// <summary>
    /// The pools become null because ShowDamage and UpdateEntityBehaviours test for that and skip
    /// them until new ones are created.
    /// </summary>
    private void ResetDamageEffectPool()
    {
        GotDamagePool?.Dispose();
        GotDamageCritPool?.Dispose();
        GotDamagePool = GotDamageCritPool = null;
    }

    /// <summary>
    /// The templates are optional: without one there is no pool.
    /// </summary>
    private FlyweightPool<ZGotDamageBehaviour>? NewPool(ZGotDamageBehaviour? template, RectTransform parent, int capacity, int share) =>
        template == null ? null : new(capacity, share, () =>
        {
            ZGotDamageBehaviour made = template.Copy(parent.Object);
            made.Object.SetActive(true); // woken once now, so that the first hit doesn't have to
            made.Object.SetActive(false);
            return made;
        });
}
