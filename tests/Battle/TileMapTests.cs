/*
 * Moves the ground of a stage and checks what depends on its position: units placed on a tile, the
 * choice and order of following tiles, changes of speed, and actions along the way. Tile and Speed
 * fill the design rows, which has to happen before the first use of the map; the tests then run
 * frames and compare positions. Distances follow from speed and time, so with a constant speed
 * each expected place can be worked out by hand.
 */
namespace Zentor.Battle.Tests;

public sealed class TileMapTests : IDisposable
{
    private const int Sea = 1, Land = 2;

    private readonly Arena _arena = new();

    private ZWorld World => _arena.World;
    private ZTileMapController Map => World.TileMap!;

    public void Dispose() => _arena.Dispose();

    private void Tile(string name, int length, int head, int tail, Design.TileMapExtend? extend = null)
    {
        // Length is in 16.16 fixed point. Class packs both ends of the tile, the tail in the high
        // half and the head in the low one: coast, from Sea to Land, is 2 * 65536 + 1 = 131073.
        _arena.Rows.TileMaps[name] = new Design.TileMap { Length = length << 16, Class = (tail << 16) | head };
        if (extend != null)
            _arena.Rows.TileMapExtends[name] = extend;
        _arena.Rows.Stages[1].Maps.Add(name);
    }

    /// <summary>
    /// With equal limits the ground has one constant speed.
    /// </summary>
    private void Speed(double speed) => _arena.Rows.Stages[1].MinMapSpeed = _arena.Rows.Stages[1].MaxMapSpeed = speed;

    [Fact]
    public void Units_stand_on_their_tile_and_leave_with_it()
    {
        _arena.Rows.Units[1] = new Design.Unit { HP = 1, Entity = Arena.Body(Design.Layer.Ground) };
        Design.MapUnit unit = new()
        {
            Unit = 1, Position = new Design.FTransform { Position = new Design.FVector2 { Y = 50 << 16 }, Rotation = fixmath.fix16_pi },
        };
        Tile("sea", 100, Sea, Sea, new Design.TileMapExtend
        {
            Groups =
            {
                new Design.MapUnitGroup { Name = "fort", SpawnsOnActivate = true, Units = { unit, new Design.MapUnit { Unit = 404 } } },
            },
        });
        Speed(40);
        Map.OnTileActivate(World);
        // A single entity also shows that the map unit with the unknown ID 404 is passed over
        // without stopping its neighbour.
        ZEntity first = Assert.Single(World.Entities);
        // The half turn is taken up by the direction alone; left in the rotation as well, it would
        // count twice.
        Assert.Equal(ZDirection.Bottom, first.Transform!._localDirection);
        Assert.Equal(Fixed.Zero, first.Transform._localRotation);

        // The unit starts at 50 and the ground moves 40 a second, so it is at 10 after one second.
        // After three, 120 units have passed: the tile of 100 is used up with its unit, and the
        // next pass is 20 in, with a new unit at 50 - 20 = 30.
        _arena.Seconds(1);
        Assert.Equal(10, (double)first.Transform.worldPosition.y);
        _arena.Seconds(2);
        Assert.Equal(20, (double)Map.CurPos);
        Assert.True(first.Disposed);
        Assert.Equal(30, (double)Assert.Single(World.Entities).Transform!.worldPosition.y);
    }

    [Fact]
    public void The_next_tile_is_drawn_from_those_of_its_class()
    {
        Tile("sea", 10, Sea, Sea);
        Tile("reef", 10, Sea, Sea);
        Tile("isles", 10, Sea, Sea);
        Tile("coast", 10, Sea, Land);
        Speed(320); // a tile in every frame
        _arena.Draws();
        var seen = new HashSet<string>();
        string last = Map.CurMap.Name;
        for (int i = 0; i < 40; i++)
        {
            _arena.Frames(1);
            Assert.NotEqual(last, Map.CurMap.Name);
            seen.Add(last = Map.CurMap.Name);
        }

        // Coast begins with Sea like the others but ends with Land, so it isn't drawn. Forty tiles
        // cost forty draws, one for each change, though the current tile is excluded.
        Assert.Equal(["isles", "reef", "sea"], seen.Order());
        Assert.Equal(40, _arena.Draws());
    }

    [Theory]
    [InlineData("coast", "coast")]
    [InlineData("land", "coast land")] // over a tile between
    [InlineData("sea", "")]
    [InlineData("moon", "")]
    public void A_route_leads_over_at_most_one_tile_between(string target, string route)
    {
        Tile("sea", 10, Sea, Sea);
        Tile("coast", 10, Sea, Land);
        Tile("land", 10, Land, Land);
        // From sea, coast connects directly, while land begins with Land and needs coast before
        // it. For the tile already there and for an unknown name the route stays empty.
        Map.TransitTo(World, target);
        Assert.Equal(route, string.Join(' ', Map.NextMaps.Select(map => map.Name)));
    }

    [Fact]
    public void The_ground_can_reach_a_speed_at_a_place_and_ease_back()
    {
        Tile("sea", 1000, Sea, Sea);
        Speed(10);
        _arena.Seconds(2);
        // The ground is at 20 with speed 10. Reaching 30 at position 80 means 60 units at an
        // average of 20, which takes three seconds, so half of that brings speed 20.
        Map.SetCustomSpeedToPosition(80, 30);
        _arena.Seconds(1.5);
        Assert.Equal(20, (double)Map.GetCurrentMoveSpeed(World), 1); // halfway in time from 10 to 30
        _arena.Seconds(1.5);
        Assert.Equal(80, (double)Map.CurPos, 0);

        Map.ResumeSpeed();
        _arena.Frames(1);
        Assert.InRange((double)Map.GetCurrentMoveSpeed(World), 9, 30.5);
        // The way back starts as a factor on the normal speed, 30 / 10 = 3, and eases down to 1,
        // which avoids a jump.
        Assert.Equal(3, (double)World.Mileage._Modifier2.CurValue, 1);
        _arena.Seconds(40);
        Assert.Equal(10, (double)Map.GetCurrentMoveSpeed(World), 1);
    }

    [Fact]
    public void Halted_ground_goes_on_without_a_jerk()
    {
        Tile("sea", 1000, Sea, Sea);
        Speed(10);
        _arena.Seconds(1);
        // Ten units from speed 10 down to 0 average 5 and take two seconds, so after three the
        // ground has come to rest.
        Map.SetCustomSpeedToPosition(20, 0);
        _arena.Seconds(3);
        Fixed halted = Map.CurPos;
        Map.ResumeSpeed();
        _arena.Frames(1);
        Assert.Equal(halted, Map.CurPos);
        _arena.Seconds(2);
        Assert.True(Map.CurPos > halted);
    }

    [Fact]
    public void Actions_run_where_they_lie_and_not_again_on_the_same_tile()
    {
        Tile("sea", 20, Sea, Sea, new Design.TileMapExtend
        {
            Actions = { new Design.MapAction { Position = 10, Rate = 1.5 }, new Design.MapAction { Position = 10, TriggerSkill = 404 } },
        });
        Speed(10);
        // At speed 10 the actions at position 10 are due after one second: 0.9 is just before and
        // 1.1 just after. The unknown skill 404 at the same place doesn't hinder the change of
        // rate.
        _arena.Seconds(0.9);
        Assert.Equal(1, (double)World.Mileage._Modifier2.TarValue);
        _arena.Seconds(0.2);
        Assert.Equal(1.5, (double)World.Mileage._Modifier2.TarValue);
        // Setting the value back makes a second run visible: the next three seconds lead over the
        // end of the 20 units and past position 10 of the same tile again.
        World.Mileage._Modifier2.TarValue = 1;
        _arena.Seconds(3);
        Assert.Equal(1, (double)World.Mileage._Modifier2.TarValue);
    }
}
