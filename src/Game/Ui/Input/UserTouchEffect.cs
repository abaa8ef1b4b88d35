using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows where the last touch landed.</summary>
public sealed class UserTouchEffect : Component
{
    /// <summary>Inactive in the template; each touch gets a copy.</summary>
    [FromTemplate] private readonly SceneObject _effect = null!;

    private SceneObject? _current;

    protected override void OnEnabled() => Pointers.AnyDown += Show;

    protected override void OnDisabled() => Pointers.AnyDown -= Show;

    private void Show(PointerEvent pointer)
    {
        GameTools.Destroy(_current);
        _current = _effect.Copy(Object);
        _current.Rect.LocalPosition = new Vector3(Rect.ScreenToLocal(pointer.Position), 0);
        _current.SetActive(true);
    }
}
