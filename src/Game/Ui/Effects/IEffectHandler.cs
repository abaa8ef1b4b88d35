namespace Zentor.Game.Ui;

/// <summary>An effect that shows and hides an object.</summary>
public interface IEffectHandler
{
    /// <summary>True when the owner, a page for example, plays the effect.</summary>
    bool PlayByController { get; }

    bool PlayOnStart { get; }

    void OnShow();

    void OnHide();
}
