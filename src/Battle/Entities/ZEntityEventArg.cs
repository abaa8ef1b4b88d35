namespace Zentor.Battle;

public enum ZEntityEvents
{
    RefreshHUD = 0,
    Reactive = 1,
}

public readonly record struct ZEntityEventArg(ZEntity Sender, ZEntityEvents EventKind);
