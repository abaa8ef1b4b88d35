/*
 * Builds small templates, steps the loop so that the layout runs, and compares the rectangles that
 * come out. Places writes them as "x,y,width,height", counted from the group's lower left corner
 * with y upwards, so the first child of a column has the greatest y. A change takes effect on the
 * next step, and the tests step before they read.
 */
namespace Zentor.Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    /// <summary>Without fonts every character is half as wide as high, and lines stand 1.2 sizes apart.</summary>
    [Theory]
    [InlineData("<Row size=\"400 100\" gap=\"10\" padding=\"5\"><Panel size=\"50 40\"/><Panel size=\"60 20\"/></Row>",
        "5,55,50,40 65,75,60,20")]
    [InlineData("<Row size=\"400 100\" gap=\"10\" stretch=\"true\"><Panel width=\"50\"/><Panel grow=\"1\"/><Panel grow=\"3\"/></Row>",
        "0,0,50,100 60,0,82.5,100 152.5,0,247.5,100")]
    [InlineData("<Row size=\"400 100\" align=\"Right\" alignY=\"Middle\"><Panel size=\"50 40\"/><Panel size=\"60 20\"/></Row>",
        "290,30,50,40 340,40,60,20")]
    // Four lines of ten.
    [InlineData("<Column size=\"100 400\" gap=\"10\"><Text fontSize=\"20\" text=\"twelve chars twelve chars\"/><Panel height=\"30\"/></Column>",
        "0,304,100,96 0,264,100,30")]
    [InlineData("<Cells size=\"100 100\" cell=\"40 30\" gap=\"5\"><Panel/><Panel active=\"false\"/><Panel/><Panel/></Cells>",
        "0,70,40,30 45,70,40,30 0,35,40,30")]
    public void Groups_place_their_children(string xml, string expected)
    {
        // The second row has 400 - 50 - 2 × 10 = 330 to share, which grow splits 1 to 3 into 82.5
        // and 247.5. In the column, four lines of 24 are 96 high, so the text starts at 400 - 96 =
        // 304 and the panel at 304 - 10 - 30 = 264. Two cells fit side by side, and the inactive
        // one takes no place.
        SceneObject group = new Template("t", xml).Instantiate();
        _loop.Step(0.1);
        Assert.Equal(expected, Places(group));
    }

    [Fact]
    public void What_changes_inside_reaches_the_outside_in_the_same_frame()
    {
        SceneObject root = new Template("t", """
            <Column left="0" top="0" width="200" gap="10" padding="10">
              <Row gap="4"><Text name="Name" fontSize="20" text="ab"/><Panel size="30"/></Row>
              <Panel height="40"/>
            </Column>
            """).Instantiate();
        _loop.Step(0.1);
        // The height is made up of padding 10, row 30, gap 10, panel 40 and padding 10. The text
        // of two characters is 20 wide, so its neighbour starts at 24.
        Assert.Equal((200, 100), (root.Rect.Width, root.Rect.Height));
        Assert.Equal("0,0,20,30 24,0,30,30", Places(root.Children[0]));

        // Four characters are 40 wide, which moves the neighbour to 44. Without the second child
        // its gap goes too, and 10 + 30 + 10 = 50 is left.
        root.Find("Row/Name")!.Get<UIText>()!.Text = "abcd";
        root.Children[1].SetActive(false);
        _loop.Step(0.1);
        Assert.Equal(50, root.Rect.Height); // hangs on its upper edge
        Assert.Equal(Screen.Height, root.Rect.Position.Y + root.Rect.Height / 2);
        // The position is that of the panel's middle, so half its width of 30 is taken off to get
        // its left edge.
        Assert.Equal(44, root.Children[0].Children[1].Rect.LocalPosition.X - root.Children[0].Rect.Area.Min.X - 15);
    }

    /// <summary>Lower left corner and size of each active child, seen from the group's lower left corner.</summary>
    private static string Places(SceneObject group) => string.Join(" ", group.Children.Where(child => child.ActiveSelf).Select(child =>
    {
        // A local position is that of the child's pivot, counted from the group's pivot. With both
        // in the middle, a child of 50 by 40 at -170,25 in a group of 400 by 100 has its corner at
        // -195,5, and taking off the group's corner at -200,-50 gives 5,55.
        System.Numerics.Vector2 corner = new(child.Rect.LocalPosition.X, child.Rect.LocalPosition.Y);
        corner -= child.Rect.Size * child.Rect.Pivot + group.Rect.Area.Min;
        // The comma separates the numbers, so a culture that writes 82,5 would spoil the
        // comparison.
        return FormattableString.Invariant($"{corner.X},{corner.Y},{child.Rect.Width},{child.Rect.Height}");
    }));
}
