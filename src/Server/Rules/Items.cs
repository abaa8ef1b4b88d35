/*
 * Moves what a player owns into and out of the account. Currencies are plain numbers in Account;
 * aircraft, pilots, skins and stacks of items are entities of the player whose ids are also listed
 * in a backpack, so entity and list have to change together. Rewards enter through the Give that
 * takes a CoreID, which chooses by category and hands items on to the other Give. Payments go
 * through Take, which checks Held first. Where a change counts as a deed, Deeds is told after the
 * account has changed.
 */
using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>The player's money, items, helmets, aircraft and pilots. Everything is given and taken here.</summary>
public sealed class Items(AllDataSheet design, Deeds deeds)
{
    /// <summary>Category of items in rewards, prices and letters. The sheet's name is Items.</summary>
    public const string Category = "Item";

    /// <summary>Category of aircraft skins in rewards.</summary>
    public const string SkinCategory = "AirplaneSkin";

    public static RewardItem Reward(long item, int count) => new(new CoreID(Category, item), count);

    /// <summary>
    /// Currencies come from their own fields in the account; for other items the stack is looked up
    /// by design id, and no stack means 0.
    /// </summary>
    public int Held(Player player, long item)
    {
        Account account = player.Account;
        return item switch
        {
            ZDefine.ITEM_COIN => account.Coin,
            ZDefine.ITEM_STONE => account.Stone,
            ZDefine.ITEM_ACTION_POINT => account.ActionPoint,
            ZDefine.ITEM_BAR_FREE_SHOT => account.BarFreeShot,
            _ => Stack(player, item)?.Count ?? 0,
        };
    }

    /// <summary>Ask <see cref="Held"/> first.</summary>
    public void Take(Player player, long item, int count)
    {
        // A negative count would turn the subtraction below into a gift, so it is refused like a
        // count above what is held. Nothing has changed yet when this throws.
        if (count < 0 || Held(player, item) < count)
            throw new InvalidOperationException($"{count} of {item} can't be taken from {Held(player, item)}");
        // Zero passes the check even if the player has no stack, so it must leave before the
        // default case, which relies on a stack being there.
        if (count == 0)
            return;
        Account account = player.Account;
        switch (item)
        {
            case ZDefine.ITEM_COIN:
                account.Coin -= count;
                deeds.Add(player, UnlockType.CatOneofCase.SpendCoin, count);
                deeds.Add(player, MissisonConditionType.MspendCoin, count);
                break;
            case ZDefine.ITEM_STONE:
                account.Stone -= count;
                deeds.Add(player, MissisonConditionType.MspendStone, count);
                break;
            case ZDefine.ITEM_ACTION_POINT:
                account.ActionPoint -= count;
                deeds.Add(player, MissisonConditionType.MenergyConsumption, count);
                break;
            case ZDefine.ITEM_BAR_FREE_SHOT:
                account.BarFreeShot -= count;
                break;
            default:
                TakeFromStack(player, Stack(player, item)!, count);
                break;
        }
    }

    /// <summary>
    /// Doesn't compare count with the stack: the caller must have done that, as Take does. A stack
    /// of 5 that loses 3 stays with 2; one that loses 5 disappears.
    /// </summary>
    public void TakeFromStack(Player player, ItemEntity stack, int count)
    {
        stack.Count -= count;
        if (stack.Count > 0)
            return;
        // Both the listed id and the entity go, so the backpack keeps no id without an entity. The
        // next Give starts a new stack.
        player.Account.ItemBackpack = Without(player.Account.ItemBackpack, stack.ID.ID);
        player.Remove(stack);
    }

    /// <summary>
    /// Gives a reward: "Airplane", "Wingman", "AirplaneSkin" or, for any other category, an item. The number is the design id.
    /// </summary>
    public RewardItem Give(Player player, CoreID what, int count)
    {
        // When StonesFor yields a positive number, the reward is paid in stones, that many for
        // each piece: a count of 2 at 50 becomes 100 stones. Rewriting both variables leads the
        // switch to its default case and makes the returned reward show what was really given.
        if (player.Account.StonesFor(design, what.ID) is > 0 and var stones)
        {
            what = new CoreID(Category, ZDefine.ITEM_STONE);
            count *= stones;
        }

        switch (what.Category)
        {
            case ZDefine.CORE_OBJECT_CATEGORY_AIRPLANE:
                for (int i = 0; i < count; i++)
                    AddAircraft(player, what.ID);
                break;
            case ZDefine.CORE_OBJECT_CATEGORY_WINGMAN:
                // A pilot exists once, so count plays no part, and one who already has stars stays
                // as he is.
                AddPilot(player, what.ID);
                break;
            case SkinCategory:
                AddSkin(player, what.ID);
                break;
            default:
                Give(player, what.ID, count);
                break;
        }

        return new RewardItem(what, count);
    }

    /// <summary>
    /// What is neither a currency, a known pilot's badge nor a helmet ends up as a stack, even an
    /// id without a design row. Stored sums stop at int.MaxValue, while deeds are told the full
    /// count.
    /// </summary>
    public void Give(Player player, long item, int count)
    {
        Account account = player.Account;
        switch (item)
        {
            case ZDefine.ITEM_COIN:
                account.Coin = Sum(account.Coin, count);
                deeds.Add(player, MissisonConditionType.MgetCoin, count);
                return;
            case ZDefine.ITEM_STONE:
                account.Stone = Sum(account.Stone, count);
                deeds.Add(player, MissisonConditionType.MgetStone, count);
                return;
            case ZDefine.ITEM_ACTION_POINT:
                account.ActionPoint = Sum(account.ActionPoint, count);
                return;
            case ZDefine.ITEM_BAR_FREE_SHOT:
                account.BarFreeShot = Sum(account.BarFreeShot, count);
                return;
            case ZDefine.ITEM_ELITE_PASS_INTEGRAL:
                account.SeasonScore = Sum(account.SeasonScore, count);
                deeds.RaiseSeason(player);
                return;
        }

        Item? row = design.Items.GetValueOrDefault(item);
        if (row?.Type == ItemType.LegendaryShard && design.Wingmen.ContainsKey(row.ID1))
        {
            // With star 0 a missing pilot joins without stars and isn't counted as unlocked; one
            // who has stars keeps them.
            AddPilot(player, row.ID1, star: 0).SExp += count; // his badges count towards his stars at once
            return;
        }

        if (row?.Type == ItemType.Helmet)
        {
            // Helmets are a JSON list of ids without duplicates, so count doesn't matter and a
            // second helmet of the same kind changes nothing.
            long[] helmets = account.Helmets();
            if (!helmets.Contains(item))
                account.HelmetsJData = JsonSerializer.Serialize(helmets.Append(item));
            return;
        }

        if (Stack(player, item) is not { } stack)
        {
            // The entity has an id of its own, which goes into the backpack; Template holds the
            // design id by which Stack finds it again.
            stack = player.Add<ItemEntity>();
            stack.Template = item;
            account.ItemBackpack = With(account.ItemBackpack, stack);
        }

        stack.Count = Sum(stack.Count, count);
    }

    public AirplaneEntity AddAircraft(Player player, long id)
    {
        // Must be asked before the new aircraft joins the backpack, or it would find itself and
        // never count as new.
        bool isNew = player.All<AirplaneEntity>(player.Account.AirplaneBackpack).All(owned => owned.Template != id);
        var aircraft = player.Add<AirplaneEntity>();
        aircraft.Template = id;
        aircraft.EngineLv = aircraft.ArmorLv = aircraft.FireControlLv = aircraft.GunLv = aircraft.RocketLv = aircraft.MissileLv = 1;
        aircraft.EngineUpCD = aircraft.ArmorUpCD = aircraft.FireControlUpCD =
            aircraft.GunUpCD = aircraft.RocketUpCD = aircraft.MissileUpCD = -1;
        player.Account.AirplaneBackpack = With(player.Account.AirplaneBackpack, aircraft);
        // UnlockPlanes depends on the first skin, CompleteTier on the backpack: a kind bought
        // again after its sale is new for the second but not for the first.
        if (AddFirstSkin(player, id))
            deeds.Add(player, UnlockType.CatOneofCase.UnlockPlanes, 1);
        if (isNew)
            deeds.Review(player, UnlockType.CatOneofCase.CompleteTier);

        return aircraft;
    }

    /// <summary>The player's pilot with that id, who joins if he hasn't yet.</summary>
    public WingmanEntity AddPilot(Player player, long id, int star = 1)
    {
        WingmanEntity? pilot = player.All<WingmanEntity>(player.Account.WingmanBackpack).FirstOrDefault(known => known.Template == id);
        if (pilot is null)
        {
            pilot = player.Add<WingmanEntity>();
            pilot.Template = id;
            pilot.Lv = 1;
            player.Account.WingmanBackpack = With(player.Account.WingmanBackpack, pilot);
        }

        // Passes only while the pilot has no stars: at once for a new pilot given star 1, or later
        // for one who joined through badges. So a second copy of a pilot doesn't count as another
        // unlock.
        if (pilot.Star == 0 && star > 0)
        {
            pilot.Star = star;
            pilot.SLv1 = pilot.SLv2 = 1;
            deeds.Add(player, UnlockType.CatOneofCase.UnlockWingmen, 1);
        }

        return pilot;
    }

    /// <summary>An aircraft comes with its first skin, which the player keeps when it is sold.</summary>
    /// <returns>Whether the player never had an aircraft of this kind.</returns>
    public bool AddFirstSkin(Player player, long aircraft)
    {
        // A kind without a design row or without skins also gives false, and nothing is added.
        if (design.Airplanes.GetValueOrDefault(aircraft)?.SkinID.FirstOrDefault() is not (> 0 and var skin)
            || player.Find<AirplanePainting>(skin) is not null)
        {
            return false;
        }

        AddSkin(player, skin);
        return true;
    }

    public void AddSkin(Player player, long id)
    {
        if (player.Find<AirplanePainting>(id) is not null)
            return;
        // The design id serves as the entity's id too, so Find can look a skin up directly, while
        // aircraft and pilots are searched by Template.
        var skin = player.Add<AirplanePainting>(id);
        skin.Template = id;
        player.Account.SkinBackpack = With(player.Account.SkinBackpack, skin);
    }

    public void AddSkill(Player player, long id)
    {
        // Unknown ids and skills already owned are passed over without an error, so repeated calls
        // add nothing.
        if (!design.PlayerSkills.ContainsKey(id)
            || player.All<SkillEntity>(player.Account.SkillBackpack).Any(owned => owned.Template == id))
        {
            return;
        }

        var skill = player.Add<SkillEntity>();
        skill.Template = id;
        skill.Lv = 1;
        player.Account.SkillBackpack = With(player.Account.SkillBackpack, skill);
    }

    public void AddSpecialEquipment(Player player, long id)
    {
        // Levels.OpenTechnology passes in the equipment of all levels reached each time and relies
        // on owned pieces being skipped here.
        if (!design.SpecialEquipments.ContainsKey(id)
            || player.All<SpecialEquipmentEntity>(player.Account.SpEquipBackpack).Any(owned => owned.Template == id))
        {
            return;
        }

        var equipment = player.Add<SpecialEquipmentEntity>();
        equipment.Template = id;
        equipment.Lv = 1;
        player.Account.SpEquipBackpack = With(player.Account.SpEquipBackpack, equipment);
    }

    /// <summary>
    /// Builds a new array and leaves the given list alone, so the result must be assigned to the
    /// account. A null list counts as empty.
    /// </summary>
    public static CoreID[] With(IReadOnlyList<CoreID>? list, CoreObject item) => [.. list ?? [], item.ID];

    /// <summary>
    /// Compares only the number and not the category, so it suits lists that hold one kind of
    /// object.
    /// </summary>
    public static CoreID[] Without(IReadOnlyList<CoreID>? list, long number) => [.. (list ?? []).Where(id => id.ID != number)];

    private static ItemEntity? Stack(Player player, long item) =>
        player.All<ItemEntity>(player.Account.ItemBackpack).FirstOrDefault(stack => stack.Template == item);

    /// <summary>Limited to the largest number: an overflow would turn a reward into a debt.</summary>
    private static int Sum(int held, int more) => (int)Math.Min((long)held + more, int.MaxValue);
}
