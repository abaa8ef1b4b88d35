namespace Zentor.Game.Platform;

// Events for films that are watched for a reward.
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

    /// <summary>Purpose of the next film.</summary>
    public static ADPlacementType AdvertisingPlacementType { get; set; }

    public static void LogADImpression(ADStatusType status) =>
        Note("ad", ("placementName", AdvertisingPlacementType.ToString()),
            ("status", status == ADStatusType.NotAvailable ? "AD NOT AVAILABLE" : status.ToString().ToUpperInvariant()));
}
