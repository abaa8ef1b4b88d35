/*
 * Checks that the rows of the design document have what players see of them: a name, the texts
 * that windows print, and pictures or a prefab. Faults opens the game loop and the content, then
 * fetches the built content collection and the document that all further lookups use. Look judges
 * each aircraft, skin, pilot, item and special equipment, while units are checked in Faults
 * itself. Gaps and Places only list the text ids and picture paths that ought to exist, and Faults
 * keeps those that it can't find.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Aircraft, pilots, enemies and items without a name or picture of their own, which would be shown by a default,
/// and places and goods without texts or a picture.
/// </summary>
public sealed class Presentation : ICheck
{
    private const string Collection = "module/contentcollection/ContentCollection";
    /// <summary>
    /// Bases for text ids, to which Gaps adds the pilot and Texts one more digit. For pilot 12,
    /// BarWords gives 80509012 and so the texts 805090121 to 805090127. PilotSkills has the skill's
    /// digit in between: skill 1 gives 62000000 + 120 + 1 = 62000121, with the texts 620001211 and
    /// 620001212.
    /// </summary>
    private const long PilotSkills = 62000000, BarWords = 80509000;

    public IEnumerable<string> Faults()
    {
        // Both must be open before the first lookup and stay so until the last, because
        // Assets.Find and ZentorDocument.Instance are asked all through the list below.
        using var loop = new GameLoop();
        using var content = new LocalContent();
        // Without the collection or the document no row could be judged, so this one fault
        // replaces the whole list.
        if (Assets.Find<ZContentCollection>(Collection) is not { } shown || ZentorDocument.Instance is not { } document)
            return [$"the content has no {Collection}: build it first"];
        // The spreads fill the list before the method returns, thus before the loop and the
        // content are disposed; a lazy query returned from here would do its lookups too late.
        // Items and BattleItems share HasItem and GetItem. Of the stages, Gaps takes those whose
        // hundreds end in 01: 20000101 / 100 % 100 is 1 and counts, 20000201 gives 2 and is left
        // out. Distinct keeps a picture that several places use from being reported more than
        // once.
        return
        [
            .. document.Airplanes.Keys.SelectMany(id => Look("Airplanes", id, shown.HasAircraft(id),
                shown.GetAircraft(id), shown.GetAircraft(id).CardImageAddr, shown.GetAircraft(id).FullImageAddr)),
            .. document.AirplaneSkins.Keys.SelectMany(id =>
                Look("AirplaneSkins", id, shown.HasAircraftSkin(id), shown.GetAircraftSkin(id), shown.GetAircraftSkin(id).CardImageAddr)),
            .. document.Wingmen.Keys.SelectMany(id => Look("Wingmen", id, shown.HasWingman(id), shown.GetWingman(id),
                shown.GetWingman(id).SmallImageAddr, shown.GetWingman(id).CardImageAddr, shown.GetWingman(id).HalfPortraitImageAddr)),
            .. document.Items.Keys.SelectMany(id => Look("Items", id, shown.HasItem(id), shown.GetItem(id), shown.GetItem(id).ImageAddr)),
            .. document.BattleItems.Keys.SelectMany(id =>
                Look("BattleItems", id, shown.HasItem(id), shown.GetItem(id), shown.GetItem(id).ImageAddr)),
            .. document.SpecialEquipments.Keys.SelectMany(id =>
                Look("SpecialEquipments", id, shown.HasSpEquip(id), shown.GetSpEquip(id), shown.GetSpEquip(id).CardImageAddr)),
            .. document.Units.Where(row => !document.StringTable.ContainsKey(row.Value.NameID))
                .Select(row => $"Units {row.Key}: has no name"),
            .. document.Units.Where(row => Assets.Find<Template>($"zentor/prefabs/{row.Value.Entity.Prefab}") == null)
                .Select(row => $"Units {row.Key}: there is no '{row.Value.Entity.Prefab}'"),
            .. Gaps(document).Where(gap => !document.StringTable.ContainsKey(gap.Text))
                .Select(gap => $"{gap.Row}: has no text {gap.Text}, and players see a gap there"),
            .. Places(shown, document).Distinct().Where(picture => Assets.Find<Sprite>(picture) == null)
                .Select(picture => $"there is no picture '{picture}'"),
        ];
    }

    /// <summary>
    /// Texts that windows show without asking whether there are any: of pilots and their skills, of parcels, shops, events with a flyer,
    /// and the campaign's flights, whose harder ones have the same.
    /// </summary>
    private static IEnumerable<(string Row, long Text)> Gaps(AllDataSheet document) =>
    [
        .. document.Wingmen.Keys.SelectMany(pilot => Texts("Wingmen", pilot, pilot, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9)
            .Concat(Texts("Wingmen", pilot, BarWords + pilot, 1, 2, 3, 4, 5, 6, 7))),
        .. document.Wingmen.Keys.SelectMany(pilot =>
            new[] { 1, 2 }.SelectMany(skill => Texts("Wingmen", pilot, PilotSkills + pilot * 10 + skill, 1, 2))),
        .. document.Gacha.Keys.SelectMany(parcel => Texts("Gacha", parcel, parcel, 1, 2, 5, 6)),
        .. document.ShopSetting.Where(shop => shop.Value.PageType?.CatCase != PageType.CatOneofCase.Gacha)
            .SelectMany(shop => Texts("ShopSetting", shop.Key, shop.Key, 1, 2)),
        .. document.Stages.Keys.Where(stage => stage is > 20000100 and < 20100000 && stage / 100 % 100 == 1)
            .SelectMany(stage => Texts("Stages", stage, stage, 1, 2)),
        .. document.Activity.Where(one => one.Value.ADOrder > 0).SelectMany(one => Texts("Activity", one.Key, one.Key, 1, 2, 4)),
    ];

    /// <param name="first">The texts' ids without their last digit.</param>
    private static IEnumerable<(string, long)> Texts(string sheet, long row, long first, params int[] numbers) =>
        numbers.Select(number => ($"{sheet} {row}", first * 10 + number));

    /// <summary>Pictures of the chapters, the events, the arena's courses, parcels and bundles.</summary>
    private static IEnumerable<string> Places(ZContentCollection shown, AllDataSheet document) =>
    [
        .. shown.chapters.Select(chapter => chapter.ImageAddr.AssetGUID),
        .. shown.activities.SelectMany(one =>
            new[] { one.bannerImageAddr.AssetGUID, one.detailImageAddr.AssetGUID, one.adImageAddr.AssetGUID }),
        .. document.Stages.Values.Where(stage => stage.SubType == StageSubType.Pvp).Select(stage => $"vista/{stage.DefaultMap}"),
        .. document.Gacha.Keys
            .Concat(document.ShopSetting
                .Where(shop => shop.Value.PageType?.CatCase == PageType.CatOneofCase.Activity).Select(shop => shop.Key))
            .Select(id => $"parcel/{id}-open"),
    ];

    /// <summary>
    /// Callers read the pictures from the record before this method runs, even if known is false,
    /// so the collection's Get methods have to return a record for an unknown id too. An empty list
    /// of pictures would leave only the first two tests.
    /// </summary>
    private static IEnumerable<string> Look<T>(
        string sheet, long id, bool known, IZContent<T> record, params AssetReferenceSprite[] pictures) where T : IZContent<T>
    {
        // The tests build on each other, and a row gets only the first kind of fault that applies:
        // an unknown row has just the default's name and pictures, which say nothing about it.
        // Only a row with a name has its pictures checked, and then each missing one is a fault of
        // its own.
        if (!known)
            yield return $"{sheet} {id}: would be shown by the default";
        else if (record.NameID <= 0 || ZentorDocument.Instance?.StringTable.ContainsKey(record.NameID) != true)
            yield return $"{sheet} {id}: has no name";
        else
            foreach (AssetReferenceSprite picture in pictures)
                if (Assets.Find<Sprite>(picture.AssetGUID) == null)
                    yield return $"{sheet} {id}: there is no picture '{picture.AssetGUID}'";
    }
}
