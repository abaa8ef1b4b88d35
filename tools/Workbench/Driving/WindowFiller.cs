using System.Globalization;
using System.Reflection;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Workbench.Driving;

/// <summary>
/// Fills a window as the game does, by its method Assign: "open UIXWindow 210100 0" passes the player's aircraft 210100 and the
/// number 0. Missing aircraft, pilots and items are the player's first. Windows without Assign load their data by
/// RefreshWindowInfo. An event's page gets an event of today, the result a stage.
/// </summary>
internal static class WindowFiller
{
    public static async Task Fill(UIGenericWindow window, string[] values)
    {
        switch (window)
        {
            case UIActivityDetailWindow page:
                await page.Init((await ZUtility.GetActivities(StageSubType.Activity)).FirstOrDefault()
                    ?? throw new CommandException("there is no event today"));
                return;
            case UIBattleResultWindow:
                LeaveResult(values);
                return;
        }

        foreach (MethodInfo assign in window.GetType().GetMethods().Where(method => method.Name == "Assign")
            .OrderByDescending(method => method.GetParameters().Length))
        {
            var left = new Queue<string>(values);
            object?[] arguments = [.. assign.GetParameters().Select(parameter => Make(parameter.ParameterType, left))];
            if (left.Count > 0 || !assign.GetParameters().Zip(arguments).All(pair => pair.Second != null))
                continue;
            await (assign.Invoke(window, arguments) as Task ?? Task.CompletedTask);
            return;
        }

        if (values.Length > 0)
            throw new CommandException($"{window.WindowName} has no Assign that takes {string.Join(' ', values)}");
        await (window.GetType().GetMethod("RefreshWindowInfo", [])?.Invoke(window, null) as Task ?? Task.CompletedTask);
    }

    /// <summary>Stores a result as after a swept stage: the given one, else the last one flown.</summary>
    private static void LeaveResult(string[] values)
    {
        long stage = values.Length > 0
            ? long.Parse(values[0], CultureInfo.InvariantCulture)
            : GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, stage > 0 ? stage : ZentorDocument.Instance!.BattleConfigs.TrainingStage);
        UIBattleResult_Utility.SetupPreResultData(isPVP: false);
        if (GameData.GetData<ZCalcuateScore>(ZDefine.KEY_GAME_STAGE_SCORE, null) == null)
            GameData.SetData(ZDefine.KEY_GAME_STAGE_SCORE, new ZCalcuateScore { KillEnemyPercentage = 1, LeaderHPPercentage = 1 });
    }

    private static object? Make(Type type, Queue<string> values)
    {
        if (type == typeof(ZAircraftData))
            return Pick(ZUtility.GetOwnedAircraft(), aircraft => aircraft.DesignID, values);
        if (type == typeof(ZPilotData))
            return Pick(ZUtility.GetJoinedPilot(), pilot => pilot.DesignID, values);
        if (type == typeof(ZItemData))
            return Pick(ZUtility.GetOwnedItem(), item => item.DesignID, values);
        if (!values.TryDequeue(out string? value))
            return null;
        return type == typeof(string) ? value
            : type.IsEnum ? Enum.Parse(type, value)
            : typeof(IConvertible).IsAssignableFrom(type) ? Convert.ChangeType(value, type, CultureInfo.InvariantCulture)
            : null;
    }

    private static T? Pick<T>(List<T> owned, Func<T, long> idOf, Queue<string> values) where T : class =>
        values.TryPeek(out string? value) && long.TryParse(value, out long id)
        && owned.Find(one => idOf(one) == id) is { } named && values.Dequeue() != null
            ? named
            : owned.FirstOrDefault();
}
