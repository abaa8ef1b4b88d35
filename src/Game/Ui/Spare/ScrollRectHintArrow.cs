/*
 * Follows a carousel from creation to destruction and switches two arrow objects by the index that
 * it reports. Without a carousel it subscribes to nothing.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Arrows that show whether a carousel has more children before or after the current one.</summary>
public sealed class ScrollRectHintArrow : Component
{
    [FromTemplate(Optional = true)] private readonly ScrollRectCenterOnChild? _centerOnChild = null;
    [FromTemplate] private readonly SceneObject _next = null!;
    [FromTemplate] private readonly SceneObject _prev = null!;

    public void OnCurrentChildChanged(int index)
    {
        int count = _centerOnChild?.ChildCount ?? 0;
        // Of 3 children, index 0 shows only _next, 1 shows both and 2 only _prev. A single child
        // shows neither.
        _next.SetActive(count != 1 && index + 1 != count);
        _prev.SetActive(count != 1 && index != 0);
    }

    protected override void OnCreated() => _centerOnChild?.OnCurChildChanged.Add(OnCurrentChildChanged);

    protected override void OnDestroyed() => _centerOnChild?.OnCurChildChanged.Remove(OnCurrentChildChanged);
}
