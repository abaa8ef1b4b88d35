namespace Zentor.Game.Ui;

/// <summary>An effect with which something comes and goes.</summary>
public interface IEffectHandler
{
    /// <summary>Whether its owner, a page for example, plays it.</summary>
    bool PlayByController { get; }

    bool PlayOnStart { get; }

    void OnShow();

    void OnHide();
}
