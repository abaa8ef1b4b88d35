/*
 * Keeps tutorial progress in two places: the account on the servers and prefixed keys in the
 * device's save data. One statement records a single step when a script reaches it, the other
 * compares both sides and fills in what either lacks. The main way is one number that covers all
 * steps up to it, while special steps are bits of one integer.
 */
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Tutorial;

/// <summary>Saves a finished step, first on the servers, then on this device.</summary>
public sealed class GuideExecutionSyncFlag : GuideStatement
{
    public enum OperationType
    {
        /// <summary>A step beside the main way, from 1 to 32.</summary>
        Special_Step,

        /// <summary>A step of the main way. It never goes back.</summary>
        Step,
    }

    [FromTemplate] private readonly OperationType Type = OperationType.Step;
    [FromTemplate] private readonly int ServerValue = 0;
    [FromTemplate] private readonly string ClientKey = "";
    [FromTemplate] private readonly string ClientValue = "";

    public override async Task Execute(GuideMachine runner)
    {
        // Without an account nothing is saved, not even the key on the device.
        if (ZClient.Account is not { } account)
            return;
        if (Type == OperationType.Step)
        {
            // A number that isn't higher is not sent, so a repeated old step can't move the
            // account back.
            if (account.Tutorial_Steps < ServerValue)
                await ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, ServerValue, 0);
            else
                await Wait.NextFrame(runner.Token);
        }
        else if ((account.Tutorial_SpecialSteps | 1 << (ServerValue - 1)) is var steps && steps != account.Tutorial_SpecialSteps)
        {
            // The whole mask is sent, not the single bit: mask 1 and ServerValue 3 give 1 | 4 = 5.
            await ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_SpecialSteps, 0, steps);
        }

        // Reached only when the request has ended without an exception, so a failed one leaves the
        // key unwritten.
        if (ClientKey.Length > 0)
            SaveManager.SetString(GuideKeySetting.kPrefix + ClientKey, ClientValue);
    }
}

/// <summary>Brings servers and device to the same step: the later one of the two.</summary>
public sealed class GuideStatementFixGuideProgress : GuideStatement
{
    public sealed class GuideInfo
    {
        [FromTemplate] internal readonly bool GuideDisabled = false;
        [FromTemplate] internal readonly string GuideKey = "";
        [FromTemplate] internal readonly int GuideStep = 0;

        internal bool IsClosed
        {
            get => GuideKeySetting.IsClosed(GuideKey);
            set => SaveManager.SetString(GuideKeySetting.kPrefix + GuideKey, value ? GuideKeySetting.kClose : "");
        }
    }

    /// <summary>Steps in ascending order.</summary>
    [FromTemplate] private readonly List<GuideInfo> GuideSteps = [];

    [FromTemplate] private readonly List<GuideInfo> GuideSpecialSteps = [];

    /// <summary>Keys that are deleted, too, when a new account begins.</summary>
    [FromTemplate] private readonly List<GuideInfo> GuideResetKeys = [];

    public override async Task Execute(GuideMachine runner)
    {
        await Wait.Until(() => ZClient.Account != null, runner.Token);
        Account account = ZClient.Account!;
        if (account.Tutorial_Steps < 0)
        {
            // Keys left on the device would otherwise be reported as this account's progress on a
            // later run. Disabled entries are deleted as well.
            foreach (GuideInfo info in GuideSteps.Concat(GuideSpecialSteps).Where(info => info.GuideStep > 0)
                .Concat(GuideResetKeys).Where(info => info.GuideKey.Length > 0))
            {
                SaveManager.DeleteKey(GuideKeySetting.kPrefix + info.GuideKey);
            }

            return;
        }

        // With 3 on the servers and step 5 closed here, steps 1 to 3 are closed now and 5 is sent
        // next.
        foreach (GuideInfo info in Usable(GuideSteps).Where(info => info.GuideStep <= account.Tutorial_Steps && !info.IsClosed))
            info.IsClosed = true;
        // The last match is the furthest step only because the list ascends.
        if (Usable(GuideSteps).LastOrDefault(info => info.IsClosed && info.GuideStep > account.Tutorial_Steps) is { } further)
            await ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, further.GuideStep, 0);

        foreach (GuideInfo info in Usable(GuideSpecialSteps)
            .Where(info => (account.Tutorial_SpecialSteps & BitOf(info)) > 0 && !info.IsClosed))
        {
            info.IsClosed = true;
        }

        // Starting from the servers' mask keeps their bits: mask 1 and a closed step 2 give 3.
        int steps = Usable(GuideSpecialSteps).Where(info => info.IsClosed)
            .Aggregate(account.Tutorial_SpecialSteps, (all, info) => all | BitOf(info));
        if (steps != account.Tutorial_SpecialSteps)
            await ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_SpecialSteps, 0, steps);
    }

    /// <summary>
    /// Step 1 gives 1, step 4 gives 8. Usable has already dropped steps below 1.
    /// </summary>
    private static int BitOf(GuideInfo info) => 1 << (info.GuideStep - 1);

    private static IEnumerable<GuideInfo> Usable(List<GuideInfo> list) =>
        list.Where(info => !info.GuideDisabled && info.GuideKey.Length > 0 && info.GuideStep > 0);
}
