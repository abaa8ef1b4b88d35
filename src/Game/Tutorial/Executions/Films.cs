using Zentor.Engine;
using Zentor.Game.Platform;

namespace Zentor.Game.Tutorial;

/// <summary>A film over everything; the script goes on when it has ended or was left.</summary>
public sealed class GuideExecutionPlayVideo : GuideAsyncExecution
{
    [FromTemplate] private readonly AssetRef_VideoClip? videoAddr = null;

    /// <summary>A conversation follows: the film leads straight there.</summary>
    [FromTemplate] private readonly bool intoTalk = false;

    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        if (videoAddr == null || await videoAddr.LoadAsync() is not { } clip || VideoManager.Instance is not { } films)
            return;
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
