/*
 * Steps mIndex through frames, with Enabled as the playing state. Play and OnUpdateManaged both go
 * through UpdateSprite, which shows the picture and sets mUpdate, the time after which the next
 * one is due. A frame rate of 0 holds the current picture.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows pictures one after the other in the image of its object.</summary>
public sealed class ImageAnimation : Component, IUpdateHandler
{
    /// <summary>Pictures a second; below 0 it plays from the last to the first.</summary>
    [FromTemplate] private int framerate = 20;

    /// <summary>Runs on real time.</summary>
    [FromTemplate] private readonly bool ignoreTimeScale = true;

    [FromTemplate] private readonly bool loop = true;
    [FromTemplate] private readonly Sprite[] frames = [];

    private UIImage? _image;
    private int mIndex;
    private double mUpdate;

    public bool isPlaying => Enabled;

    public int framesPerSecond
    {
        get => framerate;
        set => framerate = value;
    }

    private double Now => ignoreTimeScale ? Time.RealNow : Time.Now;

    private int Step => framerate > 0 ? 1 : -1;

    /// <summary>Starts the animation, or starts it again if it has ended.</summary>
    public void Play()
    {
        if (frames.Length == 0)
            return;
        // Only an animation standing at its end starts over: with four pictures, index 3 plus 1 is
        // beyond. One paused midway goes on from its picture.
        if (!Enabled && !loop && IsBeyond(mIndex + Step))
            mIndex = First;
        Enabled = true;
        UpdateSprite();
    }

    public void Pause() => Enabled = false;

    public void ResetToBeginning()
    {
        mIndex = First;
        UpdateSprite();
    }

    public void UpdateSprite()
    {
        _image ??= Get<UIImage>();
        if (_image == null || frames.Length == 0)
        {
            Enabled = false;
            return;
        }

        // At 20 pictures a second the next is due in 0.05 seconds. Counting from now means a slow
        // frame delays pictures rather than skipping them.
        if (framerate != 0)
            mUpdate = Now + Math.Abs(1d / framerate);
        _image.Sprite = frames[mIndex];
    }

    public void OnUpdateManaged()
    {
        if (frames.Length == 0)
            Enabled = false;
        if (!Enabled || framerate == 0 || Now <= mUpdate)
            return;
        int next = mIndex + Step;
        if (!loop && IsBeyond(next))
        {
            Enabled = false;
            return;
        }

        // Adding the length keeps a backward step in range: with four pictures, -1 becomes 3, and
        // 4 becomes 0.
        mIndex = (next + frames.Length) % frames.Length;
        UpdateSprite();
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnStart() => Play();

    protected override void OnDisabled() => UpdateManager.Remove(this);

    private int First => framerate < 0 ? frames.Length - 1 : 0;

    private bool IsBeyond(int index) => index < 0 || index >= frames.Length;
}
