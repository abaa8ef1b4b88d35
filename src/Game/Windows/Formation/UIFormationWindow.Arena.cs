using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// The formation for the arena. Its button starts a race, unless the arena is closed or counts yesterday's results.
public sealed partial class UIFormationWindow
{
    [FromTemplate] private readonly UIButton _btnPVPGrouping = null!;
    [FromTemplate] private readonly UIText _textGroupingNormal = null!;
    [FromTemplate] private readonly UIText _textGroupingRestTime = null!;
    [FromTemplate] private readonly UIText _textGroupingTeaTime = null!;
    [FromTemplate] private readonly UIText _textCostAPPVP = null!;
    [FromTemplate] private readonly SceneObject _imageCostAPPVP = null!;
    [FromTemplate] private readonly SceneObject _goGroupingEffect = null!;
    [FromTemplate] private readonly TimelineDirector _pdGrouping = null!;

    /// <summary>Shows what the arena below has heard: tea time has ended, or a day with another course has begun.</summary>
    private async Task FollowArena(ZentorEventPVPInfoReceivedArgs arena)
    {
        await Wait.While(() => _leaving, Disabled); // until it is known whether the race is entered or refused
        if (!IsRunning || !_isPVP || UIWindowManager.Instance!.IsWindowOpened(nameof(UIPVPGroupingWindow)))
            return; // a race that has been entered is flown on its own course
        GameData.SetData(ZDefine.KEY_PVP_INFO_IN_FORMATION, arena.Ack);
        if (ZUtility.GetCourse(arena.Ack.PVP_Day) is not 0 and var course)
            ZUtility.HandOverFlight(course);
        InitStage();
        Refresh();
    }

    private void RefreshGroupingButton(bool enough, bool go)
    {
        _btnPVPGrouping.Object.SetActive(_isPVP);
        if (!_isPVP)
            return;
        NetPVPInfoAck arena = GameData.GetData<NetPVPInfoAck>(ZDefine.KEY_PVP_INFO_IN_FORMATION, default);
        var state = (RESULT)(-(int)arena.responseResult.ResponseCode); // the arena's answer contains the codes as negative numbers
        bool rests = state == RESULT.ERROR_PVP_REST_DAY, tea = state == RESULT.ERROR_PVP_TEA_TIME;
        bool open = !rests && !tea && state is not (RESULT.ERROR_PVP_TABLE_LOCKED or RESULT.ERROR_PVP_ID_NOT_FOUND);
        _btnPVPGrouping.Interactable = open;
        ZUtility.ShowCost(_textCostAPPVP, _costAP, enough);
        _btnPVPGrouping.LooksDisabled = !go;
        _textGroupingNormal.Object.SetActive(open);
        _textGroupingRestTime.Object.SetActive(rests);
        _textGroupingTeaTime.Object.SetActive(tea);
        _goGroupingEffect.SetActive(open && go);
        if (open && go)
            _pdGrouping.Play();
        else
            _pdGrouping.Stop();
    }

    private Task ButtonPVPGroupingOnClicked() => Leave(() => TakeOff(ServerPVPStageEnter));

    private Task ServerPVPStageEnter() =>
        UIPVPGroupingWindow.Enter(StageID, _costAP, _imageCostAPPVP,
            GameData.GetData<List<UIPVPWindow.PlayerData>>(ZDefine.KEY_PVP_GROUP_PLAYER_DATA_IN_FORMATION, null) ?? []);
}
