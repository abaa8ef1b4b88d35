using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>
/// Starts guide scripts and clears up behind them. Callers wait for a script to its end; whoever holds a lock meanwhile lets
/// go of it in a "finally", as a script can fail or be stopped.
/// </summary>
public sealed class GuideManager : IMonoSingleton<GuideManager>
{
    private readonly List<GuideMachine> _runingMachine = [];

    /// <summary>What runs in a script's place, for tools: whoever writes one changes it while the game is open.</summary>
    public static Func<GuideUnit, GuideUnit>? Draft { get; set; }

    public static void SetData(string key, object? data) => GameData.SetData(GuideKeySetting.kPrefix + key, data);

    public static T? GetData<T>(string key) => GameData.GetData<T>(GuideKeySetting.kPrefix + key, default);

    public static bool HasData(string key) => GameData.HasData(GuideKeySetting.kPrefix + key);

    public static bool RemoveData(string key) => GameData.RemoveData(GuideKeySetting.kPrefix + key);

    /// <summary>Nothing happens when there is no script of that name.</summary>
    public Task Run(string unitName) => Run(ResourceTools.GetGuideUnit(unitName));

    public async Task Run(GuideUnit? unit)
    {
        try
        {
            await RunWithin(unit);
        }
        catch (GuideStrayedException strayed)
        {
            Log.Info($"[GuideManager] the player is elsewhere: {strayed.Message}");
        }
    }

    /// <summary>For a script that is part of another one, which hears of it when the player strays.</summary>
    internal Task RunWithin(string unitName) => RunWithin(ResourceTools.GetGuideUnit(unitName));

    private Task RunWithin(GuideUnit? unit)
    {
        if (unit == null)
            return Task.CompletedTask;
        Log.Info($"[GuideManager] run: {unit.Path}");
        return Start((Draft?.Invoke(unit) ?? unit).EntryPoint);
    }

    /// <summary>One statement on a machine of its own.</summary>
    public Task Run(GuideStatement statement)
    {
        Log.Info($"[GuideManager] execute entry: {statement.Place}");
        return Start(statement);
    }

    /// <summary>Whoever waits for one of them finds it cancelled.</summary>
    public void StopAll()
    {
        foreach (GuideMachine machine in _runingMachine.ToArray())
            machine.Stop();
        _runingMachine.Clear();
        ClearAway();
    }

    protected override void Init() => UIHelpShower.RunGuide = Run;

    protected override void Finish() => UIHelpShower.RunGuide = null;

    private async Task Start(GuideStatement? entry)
    {
        var machine = Object.Add<GuideMachine>();
        _runingMachine.Add(machine);
        try
        {
            machine.Run(entry);
            await machine.Finished;
        }
        finally
        {
            GameTools.Destroy(machine);
            if (_runingMachine.Remove(machine) && _runingMachine.Count == 0)
                ClearAway();
        }
    }

    /// <summary>Whatever became of the last script, the player finds the game as it was before the first.</summary>
    private static void ClearAway()
    {
        GuideTimeScale.Reset();
        GuideMusic.Forget();
        GuidePointers.Clear();
        if (ClickableMask.HasInstance())
            ClickableMask.Instance!.Hide();
        if (UIGuideLetter.HasInstance())
            UIGuideLetter.Instance!.Hide();
        if (UIScreenTextManager.HasInstance())
            UIScreenTextManager.Instance!.CleatText();
        if (UIChat.HasInstance())
            UIChat.Instance!.Hide().Forget();
    }
}
