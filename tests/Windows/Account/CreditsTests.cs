using System.Numerics;
using Zentor.Game.App;

namespace Zentor.Windows.Tests;

public sealed class CreditsTests
{
    [Fact]
    public void Links_in_the_credits_take_the_tap()
    {
        using var game = new HeadlessGame();
        UIText credits = game.Open<UIOptionOtherWindow>().Object.AllBelow<ZOpenHyperLinks>()
            .Select(links => links.Get<UIText>()!).Single(text => text.Text.Contains("<link"));
        Vector3 middle = credits.Rect.ToWorld(new Vector3(credits.Rect.Area.Centre, 0));
        Assert.Equal(credits, Interface.Hit(new Vector2(middle.X, middle.Y)));
    }
}
