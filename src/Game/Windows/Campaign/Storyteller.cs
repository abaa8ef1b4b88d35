using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Tells the story of a stage, on the map as well as among the postcards. The first time pays.</summary>
internal static class Storyteller
{
    private const int Attempts = 3;

    /// <returns>True when the player has heard it for the first time, and has the reward.</returns>
    public static async Task<bool> Tell(long stageID)
    {
        if (!ZentorDocument.Instance!.Stages.TryGetValue(stageID, out Stage? stage))
            return false;
        bool heard = ZUtility.GetStageStatus(stageID).Pass;
        await GuideManager.Instance!.Run(stage.DialogueID);
        if (heard || await Report(stageID) is not { } rewards)
            return false;
        Log.Info($"[Campaign] Story:{stageID} success");
        await ZUtility.UpdateStageStatus([stageID], 0);
        if (rewards.Length > 0)
            await ZUtility.ShowRewardWindow(null, rewards, ZDefine.LOCALIZATION_CAMPAIGN_STORY_REWARD_TITLE, ZDefine.LOCALIZATION_CAMPAIGN_STORY_REWARD_MESSAGE);
        return true;
    }

    /// <summary>Null when the servers don't take it. The player has been told why each time.</summary>
    private static async Task<RewardItem[]?> Report(long stageID)
    {
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            for (int i = 0; i < Attempts; i++)
            {
                NetStageResultAck ack = await ZClient.Instance!.StageResult(stageID, EFleetType.EFleetType_FleetMain, 0, 0, 0, 0, 0, 0, 0, null);
                if (ack.Succeed())
                    return ack.FirstReward;
            }

            return null;
        }
        finally
        {
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }
}
