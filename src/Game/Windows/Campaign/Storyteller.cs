using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Plays the story of a stage, from the map or from the list of stories. The first time gives a reward.</summary>
internal static class Storyteller
{
    private const int Attempts = 3;

    /// <returns>True when the player has seen the story for the first time and got the reward.</returns>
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
            await ZUtility.ShowRewardWindow(null, rewards,
                ZDefine.LOCALIZATION_CAMPAIGN_STORY_REWARD_TITLE, ZDefine.LOCALIZATION_CAMPAIGN_STORY_REWARD_MESSAGE);
        return true;
    }

    /// <summary>Reports the story to the servers and returns the reward. Null when they refuse; the player has been told why.</summary>
    private static async Task<RewardItem[]?> Report(long stageID)
    {
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            for (int i = 1; i < Attempts; i++)
            {
                try
                {
                    if (await ZClient.Quietly(Send) is var answer && answer.Succeed())
                        return answer.FirstReward;
                }
                catch (NoAnswerException)
                {
                    break; // the last attempt restores the connection
                }
            }

            NetStageResultAck ack = await Send();
            return ack.Succeed() ? ack.FirstReward : null;
        }
        finally
        {
            ZLobbyModule.Instance?.SetBlockMask(false);
        }

        Task<NetStageResultAck> Send() =>
            ZClient.Instance!.StageResult(stageID, EFleetType.EFleetType_FleetMain, 0, 0, 0, 0, 0, 0, 0, null);
    }
}
