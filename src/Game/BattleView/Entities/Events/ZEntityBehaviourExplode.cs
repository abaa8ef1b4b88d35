using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>An explosion where the entity was. The battle's shared effects draw it, so the visual can go at once.</summary>
public sealed class ZEntityBehaviourExplode : ZEntityBehaviourEventHandler
{
    public float Size { get; set; } = 0.8f;

    public float Seconds { get; set; } = 0.9f;

    /// <summary>Strength with which the camera shakes; 0 for not at all.</summary>
    public float Shake { get; set; }

    /// <summary>Number of further explosions around the first, one after the other: for large ships.</summary>
    public int More { get; set; }

    public override void OnEvent(ZWorldBehaviour world)
    {
        System.Numerics.Vector3 at = Transform.Position;
        world.Blasts.Explode(at, Size, Seconds);
        if (at.Y > -1)
            world.Splashes.AddDebris(at, Size); // debris falls only from aircraft
        if (Shake > 0)
            world.VibrateBehaviour?.Shake(Shake, 0.35f);
        var random = new Scatter((uint)Time.Frame);
        for (int i = 1; i <= More; i++)
        {
            var way = new System.Numerics.Vector3(random.Between(-1, 1), 0.1f, random.Between(-1, 1));
            world.Blasts.Explode(at + way * Size * 1.1f, Size * random.Between(0.4f, 0.75f), Seconds, i * 0.13f);
        }
    }
}
