/*
 * Gives rule tests a signed-in player and nearly empty design tables. The constructor installs
 * them in the static places that ZUtility reads, and derived tests then fill Sheets and Player.
 * Dispose clears the account, puts the earlier document back and removes the entities that Make
 * registered.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Tests.Rules;

/// <summary>A player and a design document of the test's own, without servers.</summary>
public abstract class RulesFixture : IDisposable
{
    /// <summary>
    /// Initialisers run before the constructor's body, so this still holds the earlier document.
    /// </summary>
    private readonly AllDataSheet? _before = ZentorDocument.Instance;
    private readonly List<CoreID> _made = [];

    protected RulesFixture()
    {
        SaveManager.Store = new Preferences();
        CoreObjectManager.Instance.MigrateFactory<MigrateCoreObject>();
        CoreObjectManager.Instance.loadBinary(File.ReadAllBytes(Path.Combine(ContentFolder.Find(), "AllDataSheet")));
        ZentorDocument.Instance = Sheets;
        ZClient.Account = Player = Make<Account>(Account.Category, 1);
    }

    protected World World { get; } = new();

    protected AllDataSheet Sheets { get; } = new()
    {
        BattleConfigs = new BattleConfig { PowerFireControl = 1, SpeedSkillCoefficient = 2, SC = 10, RC = 0.5, GC = 100 },
        GameConfigs = new GameConfig(),
    };

    protected Account Player { get; }

    public void Dispose()
    {
        ZClient.Account = null;
        ZentorDocument.Instance = _before;
        foreach (CoreID id in _made)
            CoreObjectManager.Instance.removeCoreObject(id);
        World.Dispose();
    }

    /// <summary>
    /// Creates an entity under a chosen number and notes it for removal; the manager outlives the
    /// test.
    /// </summary>
    protected T Make<T>(string category, long number) where T : CoreObject
    {
        var id = new CoreID(category, number);
        CoreObjectManager.Instance.removeCoreObject(id); // an earlier test may have logged in
        _made.Add(id);
        return (T)CoreObjectManager.Instance.createCoreObject(id);
    }
}
