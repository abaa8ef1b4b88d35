using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Gives its object the localised text or picture when it starts, then removes itself. One that code has added stays and follows changes of
/// its <see cref="Key"/>.
/// </summary>
public abstract class Localizer : Component
{
    [FromTemplate] private long _key = 0;

    private string _language = "";
    private bool _inited;

    public long Key
    {
        get => _key;
        set
        {
            if (_key == value)
                return;
            _key = value;
            Localize();
        }
    }

    public static void Localize<T>(SceneObject obj, long key) where T : Localizer, new() =>
        Localize<T>(obj, key, LocalizationManager.CurrentLanguage);

    public static void Localize<T>(SceneObject obj, long key, string lang) where T : Localizer, new()
    {
        T localizer = obj.GetOrAdd<T>();
        localizer._key = key;
        if (!localizer._inited)
            localizer.FindTarget();
        localizer.Localize(lang);
    }

    public void Localize() => Localize(LocalizationManager.CurrentLanguage);

    public void Localize(string language)
    {
        _inited = true;
        _language = language;
        OnLocalize(_key < 1 ? "" : LocalizationManager.Get(_key, _language));
    }

    protected sealed override void OnStart()
    {
        if (_inited)
            return;
        FindTarget();
        Localize();
        DestroyComponent();
    }

    protected virtual void OnLocalize(string val) { }

    protected virtual void FindTarget() { }
}
