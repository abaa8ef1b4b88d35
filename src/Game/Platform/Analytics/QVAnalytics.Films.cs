namespace Zentor.Game.Platform;

// Films that are watched for a reward.
public sealed partial class QVAnalytics
{
    public enum ADPlacementType
    {
        MissionReward,
        PersonnelItems,
        EnergyRefill,
    }

    public enum ADStatusType
    {
        NotAvailable,
        Started,
        Complete,
        Incomplete,
        Partial,
    }

    /// <summary>What the next film is watched for.</summary>
    public static ADPlacementType AdvertisingPlacementType { get; set; }

    public static void LogADImpression(ADStatusType status) =>
        Note("ad", ("placementName", AdvertisingPlacementType.ToString()), ("status", status == ADStatusType.NotAvailable ? "AD NOT AVAILABLE" : status.ToString().ToUpperInvariant()));
}
