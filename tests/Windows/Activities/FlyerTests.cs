using System.Numerics;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Activities;

public sealed class FlyerTests
{
    [Fact]
    public void An_event_that_is_open_today_and_always_is_listed_once()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        long[] Open() => [.. game.Run(() => ZUtility.GetActivities(Design.StageSubType.Activity)).Select(activity => activity.DesignID)];
        long today = Open()[0];
        ZentorDocument.Instance!.GameConfigs.ResidentActivity.Add(today);
        try
        {
            Assert.Single(Open(), id => id == today);
        }
        finally
        {
            ZentorDocument.Instance.GameConfigs.ResidentActivity.Remove(today);
        }
    }

    [Fact]
    public void A_tap_on_a_flyer_at_the_side_only_brings_it_forward()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIActivityADWindow window = game.Run(() => UIActivityADWindow.TryShow(checkCondition: false))!;
        game.Wait(1);
        SceneObject next = game.Find("Flyers").Children[1];
        TapCorner();
        Assert.True(window.Object.ActiveSelf);
        game.Wait(1); // it has glided to the middle
        TapCorner();
        Assert.False(window.Object.ActiveSelf);

        void TapCorner()
        {
            Vector3 corner = next.Rect.ToWorld(new Vector3(next.Rect.Area.Min + new Vector2(40), 0));
            var at = new Vector2(corner.X, corner.Y);
            Input.Post(new InputEvent(InputKind.PointerDown, 0, at));
            game.Step(2);
            Input.Post(new InputEvent(InputKind.PointerUp, 0, at));
            game.Wait(0.5);
        }
    }
}
