using Zentor.Design;
using Zentor.Engine;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>What the battle's rows name must be in a bundle, or something flies that nobody sees. Looks at the last content build.</summary>
public sealed class BattleAssets : ICheck
{
    public IEnumerable<string> Faults()
    {
        using var loop = new GameLoop();
        using var content = new LocalContent();
        AllDataSheet document = ZentorDocument.Instance!;
        return [.. Named(document).Distinct().Where(asset => Assets.Find<Template>(asset.Path) == null).Select(asset => $"{asset.Row}: there is no '{asset.Path}'")];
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

    private static string? PathOf(Asset asset) => asset.SrcCase switch
    {
        Asset.SrcOneofCase.Map => $"zentor/map/{asset.Map}",
        Asset.SrcOneofCase.Buff => $"zentor/prefabs/{asset.Buff}",
        Asset.SrcOneofCase.Prefab => $"zentor/prefabs/{asset.Prefab}",
        Asset.SrcOneofCase.BuffHint => $"zentor/buff/{asset.BuffHint}",
        _ => null,
    };
}
