namespace Zentor.Game.BattleView;

/// <summary>Is told when the battle's clock stops and goes on.</summary>
public interface IZSubSystemListener
{
    void OnSubSystemPause();

    void OnSubSystemResume();
}

public interface IZSubSystemController
{
    void Register(IZSubSystemListener listener);

    void UnRegister(IZSubSystemListener listener);
}

/// <summary>
/// The clock that is playing timelines at the moment, for their clips to register with. Null outside the clock's own calls.
/// </summary>
public static class ZSubSystem
{
    public static IZSubSystemController? Current { get; set; }

    public static void Attach(IZSubSystemController controller) => Current ??= controller;

    public static void Detach(IZSubSystemController controller)
    {
        if (Current == controller)
            Current = null;
    }

    public static void Register(IZSubSystemListener listener) => Current?.Register(listener);

    public static void UnRegister(IZSubSystemListener listener) => Current?.UnRegister(listener);
}
