/*
 * Loads aircraft into the preview scene through ZWorldBehaviourSimulator and looks at the entity
 * visuals below it. The tests cover what goes wrong around a load that takes time: a second
 * request, a sleeping scene and a viewer that is destroyed meanwhile.
 */
using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class PreviewTests
{
    [Fact]
    public void The_last_aircraft_asked_for_flies_and_fires_alone()
    {
        using var game = new HeadlessGame();
        ZWorldBehaviourSimulator sky = Assets.Find<Template>("views/machines-preview")!.Instantiate<ZWorldBehaviourSimulator>();
        ZTeamInfo team = ZWorldConfig.FromDesign(ZentorDocument.Instance!.BattleConfigs, 0).Team;
        game.Do(() =>
        {
            // No time passes between the two requests, so the second has to replace the first and
            // not join it.
            sky.Load(team.Leader);
            sky.Load(team.Wingmans[0]);
        });
        game.Wait(2);
        ZEntityBehaviour[] seen = [.. sky.Object.AllBelow<ZEntityBehaviour>()];
        Assert.Single(seen, visual => visual.Entity is { } entity && entity.Tags.Any(ZTags.AIRCRAFT));
        // A visual with a Shot shows that the aircraft has really opened fire.
        Assert.Contains(seen, visual => visual.VisualNode?.Get<Shot>() != null);

        game.Do(sky.Unload);
        game.Wait(3);
        Assert.Empty(sky.Object.AllBelow<ZEntityBehaviour>());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_aircraft_loads_while_its_scene_sleeps()
    {
        using var game = new HeadlessGame();
        ZWorldBehaviourSimulator sky = Assets.Find<Template>("views/machines-preview")!.Instantiate<ZWorldBehaviourSimulator>();
        sky.Object.SetActive(false);
        game.Do(() => sky.Load(ZWorldConfig.FromDesign(ZentorDocument.Instance!.BattleConfigs, 0).Team.Leader));
        game.Wait(1);
        // The assets must arrive although the scene is inactive, hence includeInactive; the
        // entities need to appear only once it is awake.
        Assert.NotEmpty(sky.Object.GetBelow<ZWorldAssetManagement>(includeInactive: true)!.EntityAssets);
        game.Do(() => sky.Object.SetActive(true));
        game.Wait(0.05);
        Assert.NotEmpty(sky.Object.AllBelow<ZEntityBehaviour>());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_viewer_that_closes_while_it_loads_just_ends()
    {
        using var game = new HeadlessGame();
        ZWorldBehaviourSimulator sky = Assets.Find<Template>("views/machines-preview")!.Instantiate<ZWorldBehaviourSimulator>();
        game.Wait(0.5);
        game.Do(() => sky.Load(ZWorldConfig.FromDesign(ZentorDocument.Instance!.BattleConfigs, 0).Team.Leader));
        game.Do(() => sky.Object.Destroy());
        // Leaves time for whatever is still loading to come back to the destroyed viewer, where an
        // error would be recorded.
        game.Wait(2);
        Assert.Empty(game.Errors);
    }
}
