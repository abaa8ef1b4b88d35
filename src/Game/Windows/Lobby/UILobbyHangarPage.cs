using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The hangar, with the aircraft on show that leads the player's fleet.</summary>
public sealed class UILobbyHangarPage : IUILobbyPageBase, IDrag, IScroll
{
    private const string SceneName = "Hangar001";

    /// <summary>A turn of the wheel as a share of the size.</summary>
    private const float ZoomStep = 0.05f;

    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _role = null!;

    public void OnDrag(PointerEvent pointer) => UIModelHangar.Instance?.ManualRotate(pointer.Delta.X, pointer.Delta.Y);

    public void OnScroll(PointerEvent pointer) => UIModelHangar.Instance?.ManualZoomIn(pointer.Scroll.Y * -ZoomStep);

    protected override async Task OnPreload()
    {
        Log.Info("UILobbyHangarPage, OnPreload");
        await GameTools.TryLoadScene(SceneName);
        await ShowLeader();
    }

    protected override Task OnLoaded()
    {
        Log.Info("UILobbyHangarPage, OnLoaded");
        GameTools.TrySetSceneActive(SceneName);
        UIModelHangar.Instance?.StartAutoRotate();
        return Task.CompletedTask;
    }

    protected override Task OnUnload()
    {
        Log.Info("UILobbyHangarPage, OnUnload");
        return Task.CompletedTask;
    }

    private static AirplaneEntity? FindLeader(Account account)
    {
        Fleet? fleet = account.FleetMain is [var first, ..] ? Fleet.Resolve(first.ID) : null;
        return fleet?.Leader is [var leader, ..] && AirplaneEntity.Resolve(leader.ID) is { Template: not 0 } chosen ? chosen
            : account.AirplaneBackpack is [var any, ..] ? AirplaneEntity.Resolve(any.ID) : null;
    }

    private async Task ShowLeader()
    {
        if (ZClient.Account is not { } account || FindLeader(account) is not { } aircraft || ZentorDocument.Instance?.Airplanes.GetValueOrDefault(aircraft.Template) is not { } row)
            return;
        _name.Text = LocalizationManager.Get(row.NameID);
        _role.Text = LocalizationManager.Get(row.NameID + 2);
        long skin = aircraft.Skin != 0 ? aircraft.Skin : row.SkinID.FirstOrDefault();
        string prefab = ZentorDocument.Instance.AirplaneSkins.GetValueOrDefault(skin)?.Prefab ?? row.Entity.Prefab;
        if (await ResourceBundle.LoadAsync<Template>($"zentor/prefabs/{prefab}_Hangar") is { } template && UIModelHangar.HasInstance())
            UIModelHangar.Instance!.SetAircraft(template.Instantiate());
    }
}
