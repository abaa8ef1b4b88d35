/*
 * Compares the assets in the design rows with the packed content and the template sources. Named
 * and PathOf turn rows into paths, and Faults reports those for which Assets finds no template.
 * Aground pairs each ship that a stage preloads with each map of that stage, and reads about both
 * in their XML sources through Parameter, not in the bundles.
 */
using System.Xml.Linq;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Assets that the battle's design rows name but no bundle has, which would fly invisibly, and ships in stages without sea. Looks
/// at the last content build.
/// </summary>
public sealed class BattleAssets : ICheck
{
    public IEnumerable<string> Faults()
    {
        using var loop = new GameLoop();
        using var content = new LocalContent();
        AllDataSheet document = ZentorDocument.Instance!;
        // The spreads run both lazy sequences here, while loop and content are still open.
        // Distinct compares row and path together, so an asset missing in two rows is reported for
        // both.
        return
        [
            .. Named(document).Distinct().Where(asset => Assets.Find<Template>(asset.Path) == null)
                .Select(asset => $"{asset.Row}: there is no '{asset.Path}'"),
            .. Aground(document),
        ];
    }

    /// <summary>The grounds of an endless flight come in any order, so each of them must suit every ship.</summary>
    private static IEnumerable<string> Aground(AllDataSheet document) =>
        from stage in document.Stages
        from ship in stage.Value.Preloads
        where ship.SrcCase == Asset.SrcOneofCase.Prefab && Parameter($"prefabs/{ship.Prefab}", "afloat") == "true"
        from map in stage.Value.Maps
        where Parameter($"map/{map}", "ground") != "sea"
        select $"Stages {stage.Key}: '{ship.Prefab}' would sail over '{map}', which isn't the sea";

    /// <summary>
    /// Gives null when the file or the attribute is missing. For a prefab that means it is no ship,
    /// but for a map that it isn't the sea, so a map without a template is reported under a ship.
    /// </summary>
    private static string? Parameter(string template, string name)
    {
        string file = Path.Combine(DocumentBuilder.FindSources(), "..", "templates", "zentor", template + ".xml");
        return File.Exists(file) ? (string?)XElement.Load(file).Attribute(name) : null;
    }

    private static IEnumerable<(string Row, string Path)> Named(AllDataSheet document)
    {
        foreach ((string map, MapEnv environment) in document.TileMapEnvs)
            yield return ($"TileMapEnvs {map}", $"zentor/map/{environment.Asset}");
        foreach ((long id, Airplane aircraft) in document.Airplanes)
            yield return ($"Airplanes {id}", $"zentor/prefabs/{aircraft.Entity.Prefab}");
        foreach ((long id, AirplaneSkin skin) in document.AirplaneSkins)
            yield return ($"AirplaneSkins {id}", $"zentor/prefabs/{skin.Prefab}");

        IEnumerable<(string Row, IEnumerable<Asset> Assets)> lists =
        [
            .. document.Stages.Select(row => ($"Stages {row.Key}", row.Value.Preloads.AsEnumerable())),
            .. document.Airplanes.Select(row => ($"Airplanes {row.Key}", row.Value.Preloads.AsEnumerable())),
            .. document.Skills.Select(row => ($"Skills {row.Key}", row.Value.Preloads.AsEnumerable())),
        ];
        foreach ((string row, IEnumerable<Asset> assets) in lists)
            foreach (Asset asset in assets)
                if (PathOf(asset) is { } path)
                    yield return (row, path);
    }

    /// <summary>
    /// Buffs lie in the folder of the prefabs, their hints in another. Null, for any other kind or
    /// none, makes Named skip the asset.
    /// </summary>
    private static string? PathOf(Asset asset) => asset.SrcCase switch
    {
        Asset.SrcOneofCase.Map => $"zentor/map/{asset.Map}",
        Asset.SrcOneofCase.Buff => $"zentor/prefabs/{asset.Buff}",
        Asset.SrcOneofCase.Prefab => $"zentor/prefabs/{asset.Prefab}",
        Asset.SrcOneofCase.BuffHint => $"zentor/buff/{asset.BuffHint}",
        _ => null,
    };
}
