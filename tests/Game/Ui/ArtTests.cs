using System.Numerics;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class ArtTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    [Theory]
    [InlineData("20", "true", "chest check lock chest")]
    [InlineData("-20", "true", "chest lock check chest")]
    [InlineData("20", "false", "chest check lock lock")] // stays on the last
    public void Pictures_follow_one_another(string rate, string loop, string expected)
    {
        SceneObject image = Make($"""<Image><With.ImageAnimation framerate="{rate}" loop="{loop}" frames="kit/icon-chest kit/icon-check kit/icon-lock"/></Image>""");
        _game.Step(0.01);
        var seen = new List<string>();
        for (int i = 0; i < 4; i++)
        {
            seen.Add(image.Get<UIImage>()!.Sprite!.Name.Split('-')[^1]);
            _game.Step(0.06);
        }

        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void Things_swing_and_turn_by_themselves()
    {
        SceneObject swinging = Make("""<Node space="world"><With.PositionRepeater m_add="0 10 0" m_time="2" m_smooth="false"/></Node>""");
        SceneObject turning = Make("""<Node space="world"><With.RotationAdder m_add="0 90 0"/></Node>""");
        var heights = new List<int>();
        for (int i = 0; i < 8; i++)
        {
            _game.Step(0.25);
            heights.Add((int)MathF.Round(swinging.Transform.LocalPosition.Y));
        }

        Assert.Equal([5, 10, 5, 0, -5, -10, -5, 0], heights);
        Assert.Equal(180, turning.Transform.LocalAngles.Y, 0.1f);
    }

    public void Dispose() => _game.Dispose();

    private SceneObject Make(string template) => _game.Start(() => new Template("Art", template).Instantiate());
}
