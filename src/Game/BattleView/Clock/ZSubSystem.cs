namespace Zentor.Game.BattleView;

/// <summary>Hears when the battle's clock stops and goes on.</summary>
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

/// <summary>Lets a part of a timeline find the clock that plays it. Outside the clock's own calls there is none.</summary>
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
