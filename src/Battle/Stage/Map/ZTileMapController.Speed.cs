namespace Zentor.Battle;

/// <summary>How fast the ground scrolls: as the stage says, or on its way to a given speed at a given place.</summary>
public sealed partial class ZTileMapController
{
    public MoveMode OpMode;

    /// <summary>Requests, of which each frame takes one.</summary>
    public Queue<MoveOperation> CustomMoves = new(8);

    public Fixed CustomMoveStartTime;

    /// <summary>At the start and at the goal.</summary>
    public MinMax<Fixed> CustomMoveSpeed;

    public Fixed CustomMoveDuration;
    public Fixed CustomMoveFromPosition;
    public Fixed CustomMoveToPosition;

    public enum MoveMode
    {
        ByStage = 0,
        Custom = 1,
        Resume = 2,
    }

    /// <param name="Value">The position to reach.</param>
    /// <param name="ToSpeed">The speed to have there.</param>
    public readonly record struct MoveOperation(MoveMode Mode, Fixed Value, Fixed ToSpeed);

    public void SetCustomSpeedToPosition(Fixed pos, Fixed speed) => CustomMoves.Enqueue(new(MoveMode.Custom, pos, speed));

    public void ResumeSpeed() => CustomMoves.Enqueue(new(MoveMode.Resume, Fixed.Zero, Fixed.Zero));

    public Fixed GetCurrentMoveSpeed(ZWorld world) =>
        OpMode == MoveMode.Custom
            ? CurrentMoveSpeed(CustomMoveSpeed, ElapsedTime - CustomMoveStartTime, CustomMoveDuration)
            : CurrentStageMoveSpeed(world, ElapsedTime, ElapsedTime);

    /// <summary>Back to the stage's speed, without a jump: the map rate starts where the speed is and eases off.</summary>
    public void OnResume(ZWorld world, Fixed t)
    {
        if (OpMode != MoveMode.Custom)
            return;
        Fixed speed = CurrentMoveSpeed(CustomMoveSpeed, t - CustomMoveStartTime, CustomMoveDuration);
        ZMileageController mileage = world.Mileage;
        mileage._Modifier2.Reset(speed / CurrentStageMoveSpeed(world, t, t), Fixed.One);
        mileage.RefreshMapRate(); // the ground still moves in this frame
        CustomMoves.Clear();
        OpMode = MoveMode.ByStage;
    }

    public static Fixed CurrentMoveSpeed(MinMax<Fixed> spd, Fixed t, Fixed duration) => CalculateMoveSpeed(spd.Min, spd.Max, t, duration);

    /// <summary>The stage's mean speed between two times.</summary>
    public static Fixed CurrentStageMoveSpeed(ZWorld world, Fixed t1, Fixed t2)
    {
        ZStage stage = world.Stage!;
        Fixed first = CurrentMoveSpeed(stage.MapSpd, t1, stage.SpdLerpDuration);
        return t1 == t2
            ? first * world.Mileage.MapRate
            : (first + CurrentMoveSpeed(stage.MapSpd, t2, stage.SpdLerpDuration)) * world.Mileage.MapRate * Fixed.Half;
    }

    public static Fixed CalculateMoveSpeed(Fixed spd1, Fixed spd2, Fixed elapsed, Fixed duration) =>
        Fixed.Lerp(spd1, spd2, Fixed.Clamp01(elapsed / duration));

    /// <summary>The way since the start of an even change of speed that then stays.</summary>
    public static Fixed CalculateMoveIncrements(Fixed spd1, Fixed spd2, Fixed elapsed, Fixed duration)
    {
        Fixed way = (spd1 + CalculateMoveSpeed(spd1, spd2, elapsed, duration)) * elapsed * Fixed.Half;
        return elapsed > duration ? way + (elapsed - duration) * spd2 : way;
    }

    public static Fixed CalculateMoveIncrements(ZWorld world, Fixed t1, Fixed t2) => CurrentStageMoveSpeed(world, t1, t2) * (t2 - t1);

    private void Scroll(ZWorld world, Fixed t1, Fixed t2)
    {
        if (CustomMoves.TryDequeue(out MoveOperation request))
        {
            if (request.Mode == MoveMode.Resume)
                OnResume(world, t1);
            else if (request.Mode == MoveMode.Custom)
                StartCustomMove(request, CurrentStageMoveSpeed(world, t1, t1), t1);
        }

        if (OpMode != MoveMode.Custom)
        {
            CurPos += CalculateMoveIncrements(world, t1, t2);
            return;
        }

        Fixed elapsed = t2 - CustomMoveStartTime;
        CurPos = elapsed < CustomMoveDuration
            ? CustomMoveFromPosition + CalculateMoveIncrements(CustomMoveSpeed.Min, CustomMoveSpeed.Max, elapsed, CustomMoveDuration)
            : CustomMoveToPosition + (elapsed - CustomMoveDuration) * CustomMoveSpeed.Max;
    }

    private void StartCustomMove(MoveOperation request, Fixed speed, Fixed now)
    {
        CustomMoveStartTime = now;
        CustomMoveFromPosition = CurPos;
        CustomMoveToPosition = request.Value;
        CustomMoveSpeed = new(speed, request.ToSpeed);
        CustomMoveDuration = (request.Value - CurPos) / ((speed + request.ToSpeed) * Fixed.Half);
        OpMode = MoveMode.Custom;
    }
}
