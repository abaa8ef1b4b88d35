namespace Zentor.Battle;

/// <summary>How a shot flies instead of as its row says.</summary>
public struct ProjectMove
{
    /// <summary>Its velocity at the start.</summary>
    public FVector2 SetVector;

    /// <summary>Added to the velocity in every frame.</summary>
    public FVector2 ProVector;

    public static ProjectMove FromDesign(Design.ProjectMove move) => new()
    {
        SetVector = ZUtil.DegreeToVector(move.SetAngle, move.SetSpeed),
        ProVector = ZUtil.DegreeToVector(move.ProAngle, move.ProSpeed) * FixedTime.FrameDuration,
    };
}
