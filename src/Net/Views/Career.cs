/*
 * Gives typed access to career figures. PlayerView has its own fields for them, such as CareerKill
 * beside Kill here, and no accessor copies one to the other.
 */
namespace Zentor.Networking;

public sealed class Career : CoreObject
{
    public const string Category = "Career";

    public int BestUnlimitedReputation { get => Get().ToInt32(); set => Set(value); }

    public int Kill { get => Get().ToInt32(); set => Set(value); }

    public int Mileage { get => Get().ToInt32(); set => Set(value); }

    public int Reputation { get => Get().ToInt32(); set => Set(value); }

    public int StagePass { get => Get().ToInt32(); set => Set(value); }

    public static Career? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<Career>(Category, id);
}
