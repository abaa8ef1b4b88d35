using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lends visuals by their number to the parts of a battle's scene, and takes them back.</summary>
public sealed class ZBehaviourProvider : Component
{
    private readonly Dictionary<int, Template?> EntityPrefabs = [];
    private readonly Dictionary<int, Queue<ZRecycableBehaviour>> EntityPool = [];

    /// <summary>Null when there is no such template; it isn't looked for again.</summary>
    public T? Rent<T>(int id) where T : ZRecycableBehaviour
    {
        if (EntityPool.TryGetValue(id, out Queue<ZRecycableBehaviour>? idle) && idle.TryDequeue(out ZRecycableBehaviour? kept))
        {
            kept.Object.SetActive(true);
            return kept as T;
        }

        if (!EntityPrefabs.TryGetValue(id, out Template? template))
            EntityPrefabs[id] = template = ResourceBundle.Load<Template>($"zentor/prefabs/{id}");
        if (template?.Instantiate(Object).Get<ZRecycableBehaviour>() is not { } made)
            return null;
        made.Identifier = id;
        return made as T;
    }

    public void Return(ZRecycableBehaviour behaviour)
    {
        if (!EntityPool.TryGetValue(behaviour.Identifier, out Queue<ZRecycableBehaviour>? idle))
            EntityPool[behaviour.Identifier] = idle = new Queue<ZRecycableBehaviour>(32);
        idle.Enqueue(behaviour);
        behaviour.Object.SetActive(false);
        behaviour.Object.SetParent(Object, keepWorldPlace: true);
        behaviour.OnRecycle();
    }
}
