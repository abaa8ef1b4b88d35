using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Rules;

/// <summary>Something that is raised level by level. Its first row of upgrades says what each level is called and gives.</summary>
public abstract class ZUpgradeData(long designID, IList<Skillinfo>? tracks)
{
    public readonly long DesignID = designID;

    /// <summary>The player's own; null for what they don't have.</summary>
    public virtual int? Level => null;

    public abstract bool HasDesign { get; }

    public virtual bool Unlocked => true;

    protected IList<Skillinfo> Tracks { get; } = tracks ?? [];

    /// <summary>What opens it.</summary>
    public virtual string GetLockHint() => "";

    /// <summary>0 when the design data has no such thing.</summary>
    public int GetMaxLevel() => (int)(Tracks.FirstOrDefault()?.MaxLV ?? 0);

    /// <summary>The row of a level, from 1; 0 for none.</summary>
    public long GetUpgradeDesignID(int level)
    {
        if (Tracks.Count == 0)
            return 0;
        if (level >= 1 && level <= Math.Min(Tracks[0].MaxLV, Tracks[0].UpgradeID.Count))
            return Tracks[0].UpgradeID[level - 1];
        Log.Error($"Can not get upgrade ID of Level {level} (Max Level is {Tracks[0].MaxLV}) in skill {DesignID}");
        return 0;
    }

    public Upgrade? GetUpgradeDesign(int level)
    {
        long id = GetUpgradeDesignID(level);
        if (ZentorDocument.Instance!.Upgrades.TryGetValue(id, out Upgrade? design))
            return design;
        Log.Error($"Invalid upgrade {IdWord} {id} to get design data");
        return null;
    }

    public string GetName(int level) => ContentOf(level).Name;

    public string GetDesc(int level) => ContentOf(level).Description;

    public Task<Sprite?> GetSprite(int level) => ZUtility.GetCachedSprite(ContentOf(level).ImageAddr);

    protected virtual string IdWord => "design ID";

    private ZUpgradeContent ContentOf(int level) => ZContentManager.Assets.GetUpgrade(GetUpgradeDesignID(level));
}
