using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>
/// Starts guide scripts and cleans up after them. Callers can await the end of a script. It can fail or be stopped, so release locks in a
/// "finally".
/// </summary>
public sealed class GuideManager : IMonoSingleton<GuideManager>
{
    private readonly List<GuideMachine> _runingMachine = [];

    /// <summary>Replaces scripts while the game is open. The workbench sets it for a script that is being written.</summary>
    public static Func<GuideUnit, GuideUnit>? Draft { get; set; }

    public static void SetData(string key, object? data) => GameData.SetData(GuideKeySetting.kPrefix + key, data);

    public static T? GetData<T>(string key) => GameData.GetData<T>(GuideKeySetting.kPrefix + key, default);

    public static bool HasData(string key) => GameData.HasData(GuideKeySetting.kPrefix + key);

    public static bool RemoveData(string key) => GameData.RemoveData(GuideKeySetting.kPrefix + key);

    /// <summary>Runs the script of that name. Does nothing when there is none.</summary>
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

    /// <summary>Runs a script as a part of another one. A <see cref="GuideStrayedException"/> is passed on to that.</summary>
    internal Task RunWithin(string unitName) => RunWithin(ResourceTools.GetGuideUnit(unitName));

    private Task RunWithin(GuideUnit? unit)
    {
        if (unit == null)
            return Task.CompletedTask;
        Log.Info($"[GuideManager] run: {unit.Path}");
        return Start((Draft?.Invoke(unit) ?? unit).EntryPoint);
    }

    /// <summary>Runs one statement on a machine of its own.</summary>
    public Task Run(GuideStatement statement)
    {
        Log.Info($"[GuideManager] execute entry: {statement.Place}");
        return Start(statement);
    }

    /// <summary>Stops all scripts. Their tasks are cancelled.</summary>
    public void StopAll()
    {
        foreach (GuideMachine machine in _runingMachine.ToArray())
            machine.Stop();
        _runingMachine.Clear();
        ClearAway();
    }

    protected override void Init()
    {
        UIHelpShower.RunGuide = Run;
        this.Listen(EGameEvent.GAME_RESTART, StopAll); // the restart also empties the list of pointers
    }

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

    /// <summary>Restores the game's state from before the first script: time, music, and everything that guides show.</summary>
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
