/*
 * Defines the messages about an account and its player, from login and player state to preferences
 * and the transfer of an account. EventIdentifier ties each type to its event id, which
 * ServiceCall reads by reflection, while the client methods pair a request with its ack. Requests
 * start with a NetHeader, except the ping and the server timestamp. Acks other than NetPong start
 * with a NetResult and hand it on as Result, so code can check an outcome through
 * IZentorNetworkResult without knowing the ack's type.
 */
namespace Zentor.Networking;

/// <summary>
/// Has no fields, so all its values are equal and the event id alone gives it meaning.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PING)]
public readonly record struct NetPing;

/// <summary>
/// Doesn't implement IZentorNetworkResult, so code that reads outcomes through that interface can't
/// be used on it.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PONG)]
public readonly record struct NetPong;

/// <summary>The only request besides the ping that has no header.</summary>
[EventIdentifier(NetEventID.EVTID_GET_SERVER_TIMESTAMP)]
public readonly record struct NetGetServerTimestamp;

[EventIdentifier(NetEventID.EVTID_GET_SERVER_TIMESTAMP_ACK)]
public readonly record struct NetGetServerTimestampAck(NetResult responseResult) : IZentorNetworkResult
{
    /// <summary>
    /// Computed from responseResult on each read and not stored, so the two can't differ.
    /// </summary>
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_LOGIN)]
public readonly record struct NetLogin(NetHeader header, string RCode, string UID, string SocialID, bool QueryAccount);

[EventIdentifier(NetEventID.EVTID_LOGIN_ACK)]
public readonly record struct NetLoginAck(
    NetResult responseResult,
    long AccId,
    string ShowID,
    int TTL,
    string TransferCode) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Answered by one or more acks: all but the last carry <see cref="RESULT.ERROR_WAIT_FOR_MORE"/>, each brings a part of the state.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GET_PLAYER_INFO)]
public readonly record struct NetGetPlayerInfo(NetHeader header, long AccId, int TTL, string TransferCode);

/// <summary>
/// AccId stands in each part, while CoSync holds that part alone. A reader has to take in one ack
/// after another until one comes without ERROR_WAIT_FOR_MORE, or the state stays incomplete.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GET_PLAYER_INFO_ACK)]
public readonly record struct NetGetPlayerInfoAck(
    NetResult responseResult,
    long AccId,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GET_PLAYER_UPDATE)]
public readonly record struct NetGetPlayerUpdate(NetHeader header, long AccId);

/// <summary>
/// Has no AccId, unlike NetGetPlayerInfoAck, so the caller must remember which account it asked
/// about.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GET_PLAYER_UPDATE_ACK)]
public readonly record struct NetGetPlayerUpdateAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_PLAYER_CHANGE_NAME)]
public readonly record struct NetPlayerChangeName(NetHeader header, string NewName);

[EventIdentifier(NetEventID.EVTID_PLAYER_CHANGE_NAME_ACK)]
public readonly record struct NetPlayerChangeNameAck(
    NetResult responseResult,
    string recommendNewName,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GET_PLAYER_VIEW)]
public readonly record struct NetGetPlayerView(NetHeader header, long AccountID);

/// <summary>
/// Names the view by a CoreID and not by the AccountID of the request, so the two ids mustn't be
/// compared with each other.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GET_PLAYER_VIEW_ACK)]
public readonly record struct NetGetPlayerViewAck(
    NetResult responseResult,
    CoreID PlayerViewID,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// ForceBind is a number with three meanings, not a flag. Its default, 0, is the mild one, which
/// leaves an id that is already taken alone.
/// </summary>
[EventIdentifier(NetEventID.EVTID_BIND_SOCIALID)]
public readonly record struct NetBindSocial(
    NetHeader header,
    string RCode,
    string UID,
    string SocialID,
    byte ForceBind); // 0 bind if free, 1 bind anyway, 2 unbind

[EventIdentifier(NetEventID.EVTID_BIND_SOCIALID_ACK)]
public readonly record struct NetBindSocialAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// The type says Ware and the event WEAR. The attribute alone ties them, so the spellings needn't
/// match.
/// </summary>
[EventIdentifier(NetEventID.EVTID_HELMET_WEAR)]
public readonly record struct NetHelmetWare(NetHeader header, long HelmetID);

[EventIdentifier(NetEventID.EVTID_HELMET_WEAR_ACK)]
public readonly record struct NetHelmetWareAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_COMMISSION_UPGRADE)]
public readonly record struct NetCommissionUpgrade(NetHeader header);

[EventIdentifier(NetEventID.EVTID_COMMISSION_UPGRADE_ACK)]
public readonly record struct NetCommissionUpgradeAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// IsGetNewbieReward selects the newbie reward, so both kinds of reward share one event and one
/// type of ack.
/// </summary>
[EventIdentifier(NetEventID.EVTID_LOGIN_REWARD)]
public readonly record struct NetGetLoginReward(NetHeader header, bool IsGetNewbieReward);

/// <summary>
/// Has no list of items, unlike NetAchievementReceiveRewardAck, so what was won can be seen only
/// through CoSync.
/// </summary>
[EventIdentifier(NetEventID.EVTID_LOGIN_REWARD_ACK)]
public readonly record struct NetGetLoginRewardAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GET_ACHIEVEMENT_REWARD)]
public readonly record struct NetAchievementReceiveReward(NetHeader header, long achievementID);

[EventIdentifier(NetEventID.EVTID_GET_ACHIEVEMENT_REWARD_ACK)]
public readonly record struct NetAchievementReceiveRewardAck(
    NetResult responseResult,
    RewardItem[] Reward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>Keeps one entry of the account's preferences on the server.</summary>
[EventIdentifier(NetEventID.EVTID_SET_PREFS)]
public readonly record struct NetSetPrefs(NetHeader header, string Key, string Value);

[EventIdentifier(NetEventID.EVTID_SET_PREFS_ACK)]
public readonly record struct NetSetPrefsAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_SYSTEMUNLOCK_SET)]
public readonly record struct NetSystemUnlockSet(NetHeader header, long SystemUnlockID);

[EventIdentifier(NetEventID.EVTID_SYSTEMUNLOCK_SET_ACK)]
public readonly record struct NetSystemUnlockSetAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_CLEAR_SERVER_NOTIFY)]
public readonly record struct NetClearServerNotify(
    NetHeader header,
    EClearServerNotifyType FlagType,
    int FlagIndex); // which flag, unless all are cleared

[EventIdentifier(NetEventID.EVTID_CLEAR_SERVER_NOTIFY_ACK)]
public readonly record struct NetClearServerNotifyAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>The byte lists are texts scrambled with the transfer key.</summary>
[EventIdentifier(NetEventID.EVTID_APPLY_ACCOUNT_TRANSFER)]
public readonly record struct NetApplyAccountTransfer(
    NetHeader header,
    byte[] AccountData,
    byte[] RCodeData,
    byte[] DeviceModelData);

/// <summary>
/// TransferCode is a byte array here but a string in NetLoginAck and NetGetPlayerInfo, so a value
/// of one can't stand in for the other without conversion.
/// </summary>
[EventIdentifier(NetEventID.EVTID_APPLY_ACCOUNT_TRANSFER_ACK)]
public readonly record struct NetApplyAccountTransferAck(
    NetResult responseResult,
    int RemainingSec,
    byte[] TransferCode) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_DO_ACCOUNT_TRANSFER)]
public readonly record struct NetDoAccountTransfer(NetHeader header, string Code);

/// <summary>
/// Record equality compares AccountData by reference: two acks with the same bytes in different
/// arrays aren't equal. The same holds for the other messages with arrays.
/// </summary>
[EventIdentifier(NetEventID.EVTID_DO_ACCOUNT_TRANSFER_ACK)]
public readonly record struct NetDoAccountTransferAck(
    NetResult responseResult,
    long NewAccid,
    byte[] AccountData) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

public enum EClearServerNotifyType
{
    /// <summary>
    /// The zero value, so a request whose FlagType was left unset clears one flag and not all of
    /// them.
    /// </summary>
    ClearServerNotify_BIT = 0,
    ClearServerNotify_ALL = 1,
}
