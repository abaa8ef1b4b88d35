namespace Zentor.Networking;

/// <summary>Leads every request to the lobby server but the two that are empty.</summary>
public readonly record struct NetHeader(
    ushort ProtocolVer, // 103
    int Guid, // always 0: answers are told apart by type and order alone
    string JsonData);

/// <summary>Leads every answer.</summary>
public readonly record struct NetResult(
    RESULT ResponseCode,
    int Guid,
    string JsonData,
    long ServerTS); // the server's clock in whole seconds since 1970 UTC

/// <summary>Implemented by every answer: tells whether the request succeeded.</summary>
public interface IZentorNetworkResult
{
    NetResult Result { get; }
}

public readonly record struct RewardItem(CoreID cid, int num);

public readonly record struct IdNumber(long id, int num);

public readonly record struct IDtoRewardItems(long id, RewardItem[] Rewards);
