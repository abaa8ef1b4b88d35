using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

public static class ZUtilExtensions
{
    extension(ZUtil)
    {
        /// <summary>Over once the task has ended, however it has.</summary>
        public static Task WaitFor(Task task) => Wait.Until(() => task.IsCompleted);
    }
}
