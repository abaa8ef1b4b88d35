/*
 * Checks how wave clips bring units into the world. The constructor stores two units and one wave
 * in a fresh arena, the helpers build choices that all use that wave, and Play hands a clip to the
 * world's waver. The tests then advance frames and count entities, so nothing else may join the
 * world.
 */
namespace Zentor.Battle.Tests;

public sealed class WaveTests : IDisposable
{
    private readonly Arena _arena = new();

    public WaveTests()
    {
        _arena.Rows.Units[1] = new Design.Unit { HP = 1, Entity = Arena.Body(Design.Layer.Air) };
        // No equipment 404 is stored here, which is what keeps this unit from being made.
        _arena.Rows.Units[2] = new Design.Unit { HP = 2, Entity = Arena.Body(Design.Layer.Air), EquipmentID = { 404 } };
        // The wave lasts 5 s and has slots at 0, 2 and 6 s, the last of them beyond its end.
        _arena.Rows.Waves[1] = Wave(5, 0, 2, 6);
    }

    private ZWorld World => _arena.World;

    public void Dispose() => _arena.Dispose();

    private static Design.Wave Wave(double length, params ReadOnlySpan<double> times)
    {
        var wave = new Design.Wave { Length = length };
        foreach (double time in times)
            wave.Units.Add(new Design.WaveUnit { FrameTime = time, Arg = new Design.TransformData() });
        return wave;
    }

    /// <summary>
    /// Units fill the wave's slots in order, so a choice with a single unit uses only the slot at
    /// 0.
    /// </summary>
    private static Design.WaveProb Choice(long weight, bool last, params ReadOnlySpan<long> units)
    {
        var choice = new Design.WaveProb { Prob = weight, Wave = 1, End = last };
        foreach (long unit in units)
            choice.Unit.Add(unit);
        return choice;
    }

    private void Play(bool loop, params ReadOnlySpan<Design.WaveProb> choices)
    {
        var clip = new Design.WaveClip { Loop = loop };
        foreach (Design.WaveProb choice in choices)
            clip.Waves.Add(choice);
        World.Waver.PlayClip(ZWaveClip.FromDesign(clip));
    }

    [Theory]
    [InlineData(1, 64)]
    [InlineData(2, 32)]
    public void Units_come_in_at_their_time_unless_the_wave_is_too_short(double moveRate, int secondFrame)
    {
        World.Mileage.MoveRate = moveRate;
        Play(false, Choice(10000, true, 1, 1, 1));
        _arena.Frames(1);
        Assert.Single(World.Entities);
        Assert.Equal(1, World.Waver.UnitsToCome); // the third is due after the end
        // One frame has passed already, so this stops one short of the second unit's: 63 of 64 at
        // rate 1, where 2 s are 64 frames, and 31 of 32 at double rate.
        _arena.Frames(secondFrame - 2);
        Assert.Single(World.Entities);
        _arena.Frames(1);
        Assert.Equal(2, World.Entities.Count);
        Assert.False(World.Waver.WaveStopped);
        _arena.Seconds(5);
        Assert.Equal(2, World.Entities.Count);
        Assert.True(World.Waver.WaveStopped);
    }

    /// <summary>
    /// A wave with no units left to come gives way at once instead of lasting its 5 s, hence ten
    /// units in ten frames. Without a loop or a last wave nothing more comes, yet the waver doesn't
    /// count as stopped.
    /// </summary>
    [Theory]
    [InlineData(false, false, 1, false)]
    [InlineData(true, false, 10, false)] // for ever
    [InlineData(true, true, 1, true)]
    public void A_clip_goes_on_until_its_last_wave(bool loop, bool last, int units, bool stopped)
    {
        Play(loop, Choice(10000, last, 1));
        _arena.Frames(10);
        Assert.Equal(units, World.Entities.Count);
        Assert.Equal(stopped, World.Waver.WaveStopped);
    }

    [Fact]
    public void Waves_are_chosen_by_weight_and_the_last_gets_the_rest()
    {
        ZWaveClip clip = ZWaveClip.FromDesign(new Design.WaveClip { Waves = { Choice(3000, false, 1), Choice(3000, true, 1) } });
        // Draws go over 10000 and not over the sum of 6000: the first choice gets 30 percent,
        // about 1200 of 4000, and the last gets the other 70.
        int first = Enumerable.Range(0, 4000).Count(_ => !clip.SelectWaveProb(World).Last);
        Assert.InRange(first, 1100, 1300);

        _arena.Draws();
        ZWaveClip.FromDesign(new Design.WaveClip { Waves = { Choice(10000, true, 1) } }).SelectWaveProb(World);
        // Even a choice without alternatives costs one draw, which keeps the random sequence
        // independent of the number of choices.
        Assert.Equal(1, _arena.Draws());
    }

    [Fact]
    public void A_unit_that_cant_be_made_costs_itself()
    {
        Play(false, Choice(10000, true, 2, 1));
        // Unit 2 was due at 0 s and unit 1 at 2 s, so the one entity is the later unit.
        _arena.Seconds(3);
        Assert.Single(World.Entities);
    }
}
