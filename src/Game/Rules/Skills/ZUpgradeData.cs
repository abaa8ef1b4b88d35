using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Rules;

/// <summary>Base of things with levels. The first upgrade track gives name and effect of each level.</summary>
public abstract class ZUpgradeData(long designID, IList<Skillinfo>? tracks)
{
    public readonly long DesignID = designID;

    /// <summary>The player's level; null when the player doesn't have it.</summary>
    public virtual int? Level => null;

    public abstract bool HasDesign { get; }

    public virtual bool Unlocked => true;

    protected IList<Skillinfo> Tracks { get; } = tracks ?? [];

    /// <summary>Hint how to unlock it.</summary>
    public virtual string GetLockHint() => "";

    /// <summary>The highest level; 0 when the design data has no upgrades for it.</summary>
    public int GetMaxLevel() => (int)(Tracks.FirstOrDefault()?.MaxLV ?? 0);

    /// <summary>Upgrade row of a level, from 1; 0 for none.</summary>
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
