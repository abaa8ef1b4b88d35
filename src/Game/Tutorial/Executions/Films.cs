using Zentor.Engine;
using Zentor.Game.Platform;

namespace Zentor.Game.Tutorial;

/// <summary>Plays a film over everything. The script goes on when it has ended or was skipped.</summary>
public sealed class GuideExecutionPlayVideo : GuideAsyncExecution
{
    [FromTemplate] private readonly AssetRef_VideoClip? videoAddr = null;

    /// <summary>True when a conversation follows, so that the lobby isn't seen between the two.</summary>
    [FromTemplate] private readonly bool intoTalk = false;

    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        if (videoAddr == null || await videoAddr.LoadAsync() is not { } clip || VideoManager.Instance is not { } films)
            return;
        token.ThrowIfCancellationRequested(); // the game may have been restarted while the film was loaded
        bool playing = true;
        await films.Play(clip, () => playing = false);
        if (intoTalk)
            UIChat.Instance!.Darken();
        try
        {
            await Wait.While(() => playing, token);
        }
        finally
        {
            if (intoTalk)
                UIChat.Instance?.AwaitFirstLine();
        }
    }
}
