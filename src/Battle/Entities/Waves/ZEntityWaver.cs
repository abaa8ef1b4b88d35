using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Lets the enemies' waves in.</summary>
public sealed class ZEntityWaver : SharedObject<ZEntityWaver>
{
    public ZWaveClip? CurrentClip;
    public ZWave? CurrentWave;
    public int NextUnitIndex;

    /// <summary>Wave seconds: they pass faster when the stage scrolls faster.</summary>
    public Fixed WaveElapsed;

    /// <summary>Bits of <see cref="States"/>.</summary>
    public Int32Flags State;

    /// <summary>The last wave has let all its units in.</summary>
    public bool WaveStopped => State.Any(States.LastEval) && (CurrentWave == null || State.Any(States.WaveStopped));

    /// <summary>Time since the wave's length ran out; negative while it runs.</summary>
    public Fixed WaveEndElapsed => CurrentWave == null ? WaveElapsed : WaveElapsed - CurrentWave.Length;

    /// <summary>
    /// Units that the current wave has still to send. A unit whose time lies after the wave's end isn't counted: it never comes,
    /// and only delays the next wave.
    /// </summary>
    public int UnitsToCome
    {
        get
        {
            int end = NextUnitIndex;
            while (end < CurrentWave?.WaveUnits.Length && CurrentWave.WaveUnits[end].FrameTime <= CurrentWave.Length)
                end++;
            return end - NextUnitIndex;
        }
    }

    public void PlayClip(ZWaveClip clip)
    {
        CurrentClip = clip;
        CurrentWave = null;
        NextUnitIndex = 0;
        WaveElapsed = Fixed.Zero;
        State = State.Reset(States.WaveEval);
    }

    public void NextFrame(ZWorld world)
    {
        if (CurrentWave == null || State.Any(States.WaveStopped))
        {
            State = State.Reset(States.WaveStopped);
            NextWave(world);
        }

        WaveElapsed += FixedTime.FrameDuration * world.Mileage.BuffedMoveRate;
        if (CurrentWave == null)
            return;

        ZWaveUnit[] units = CurrentWave.WaveUnits;
        while (NextUnitIndex < units.Length)
        {
            if (units[NextUnitIndex].FrameTime > WaveElapsed)
                return;
            if (units[NextUnitIndex].FrameTime > CurrentWave.Length)
                break;
            Spawn(world, units[NextUnitIndex++]);
        }

        State = State.Set(States.WaveStopped);
    }

    public void NextWave(ZWorld world)
    {
        if (CurrentClip == null || State.Any(States.LastEval) || (!CurrentClip.Loop && State.Any(States.WaveEval)))
            return;

        ZWaveProb choice = CurrentClip.SelectWaveProb(world);
        NextUnitIndex = 0;
        CurrentWave = choice.Wave;
        WaveElapsed = Fixed.Zero;
        State = State.Set(choice.Last ? States.WaveEval | States.LastEval : States.WaveEval);
    }

    private static void Spawn(ZWorld world, in ZWaveUnit unit)
    {
        try
        {
            ZEntity entity = world.NewEntity(unit.Data, world.CurrentUnitLevel, unit.TransformArg, Fixed.Zero, null, 0);
            if (unit.Timeline != null)
                world.TimelineDirector.Play(unit.Timeline, entity, true);
        }
        catch (Exception error)
        {
            Log.Error(error, $"A unit of a wave can't be made: '{unit.Data.Entity?.Prefab}'");
        }
    }

    public static class States
    {
        /// <summary>A wave of the current clip has been chosen.</summary>
        public const int WaveEval = 1;

        /// <summary>A wave marked as the last has been chosen. Never cleared.</summary>
        public const int LastEval = 2;

        public const int WaveStopped = 4;
    }
}
