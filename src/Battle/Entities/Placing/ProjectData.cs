/*
 * Joins a shot's placement, its optional movement and its projectile's design row, which
 * FromDesign looks up by ID; without a movement Move stays null.
 */
namespace Zentor.Battle;

/// <summary>One shot of a volley.</summary>
public struct ProjectData
{
    public ZTransformData Transform;
    public ProjectMove? Move;
    public Design.Projectile Data;

    public static ProjectData FromDesign(Design.ProjectData data) => new()
    {
        Data = DesignRows.Document.Projectiles.Row(data.ID, "Projectile reference"),
        Transform = ZTransformData.FromDesign(data.Transform),
        Move = data.Move == null ? null : ProjectMove.FromDesign(data.Move),
    };
}
