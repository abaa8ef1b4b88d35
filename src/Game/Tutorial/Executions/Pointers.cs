using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

/// <summary>Adds a pointer at one edge of an object. It stays until all pointers are removed.</summary>
public sealed class GuideExecutionCreatePointer : GuideExecution
{
    public enum Edge
    {
        Up,
        Down,
        Right,
        Left,
        Center,
    }

    public enum Direction
    {
        Up,
        Down,
        Right,
        Left,
    }

    [FromTemplate] private readonly ObjectFinder _Finder = default;
    [FromTemplate] private readonly Edge _Edge = Edge.Center;
    [FromTemplate] private readonly Vector2 _Offset = default;
    [FromTemplate] private readonly Direction _Direction = Direction.Up;

    /// <summary>Seconds for one way of its movement to and fro; 0 to keep it still.</summary>
    [FromTemplate] private readonly float _AnimateTime = 0;

    public override bool FirstDo(GuideMachine runner)
    {
        SceneObject? target = _Finder.FindSceneObject();
        if (target == null)
            Log.Error($"[Guide] there is no object to point at:{_Finder.Path}");
        Area area = target == null ? ClickableMask.Instance!.Rect.Area : ClickableMask.Instance!.AreaOf(target);
        GuidePointers.Create(GuidePointers.PointOf(area, _Edge) + _Offset, _Direction, _AnimateTime);
        return false;
    }
}

/// <summary>Plays a timeline on the last pointer.</summary>
public sealed class GuideExecutionApplyPointerTimeLine : GuideExecution
{
    [FromTemplate] private readonly Timeline? Asset = null;
    [FromTemplate] private readonly bool Loop = true;

    public override bool FirstDo(GuideMachine runner)
    {
        if (Asset == null || GuidePointers.Last?.Director is not { } director)
            return false;
        director.Asset = Asset;
        director.Wrap = Loop ? TimelineWrap.Loop : TimelineWrap.Hold;
        director.Play();
        return false;
    }
}

public sealed class GuideExecutionClearPointers : GuideExecution
{
    public override bool FirstDo(GuideMachine runner)
    {
        GuidePointers.Clear();
        return false;
    }
}

internal static class GuidePointers
{
    private const string Created = ZDefine.KEY_GUIDE_CREATED_POINTERS;
    private const float Length = 165, Reach = -30, Gap = 8, Bobbing = 0.45f, FaintFrame = 0.25f;

    /// <summary>
    /// Heights from the middle of the screen. Below the first, a pointer under the object would hide the lobby's tabs; below the second
    /// there is no room for a pointer at all.
    /// </summary>
    private const float AboveTabs = -450, AtTabs = -660;

    private const float Middle = 60, Side = 390;

    /// <summary>
    /// Width from which an object takes a whole line of a list.
    /// The pointer then stands further right: the words of the next line begin on the left.
    /// </summary>
    private const float WholeLine = 700, BesideWords = 230;

    /// <summary>
    /// Sizes of a pointer on top of a button, and the distance of its tip from the button's left edge: the smallest, and where there is
    /// room for all of it.
    /// </summary>
    private const float Small = 0.36f, Inside = 34, Within = 66, SmallOnWide = 0.48f, InsideWide = 84;

    /// <summary>
    /// Width from which a pointer fits on the button itself, beside its words. Above the button it would often hide what the button is
    /// about.
    /// </summary>
    private const float Wide = 300;

    /// <summary>Parts that begin nearer to the button's left edge are its frame, not its words.</summary>
    private const float Edge = 24;

    public static UIPointer? Last => GuideManager.GetData<List<UIPointer>>(Created)?.LastOrDefault().OrNone();

    /// <summary>True when there is more room above the area than below.</summary>
    public static bool IsLow(Area area) => area.Centre.Y < Middle;

    /// <summary>Adds a pointer to a button, from below if possible, where it hides the least.</summary>
    /// <param name="isInUse">True when the player may want to use what is around the button. Just above the tabs the pointer then lies on
    /// the button itself, and the tabs get only a frame.</param>
    public static UIPointer PointAt(SceneObject target, bool isInUse)
    {
        Area area = ClickableMask.Instance!.AreaOf(target);
        float words = WordsOf(target, area) - (isInUse ? 2 * Gap : Gap);
        float tip = isInUse ? Math.Clamp(words, area.Min.X + Inside, area.Min.X + Within) : Math.Min(area.Min.X + InsideWide, words);
        bool fromBelow = area.Min.Y > AboveTabs,
            isWide = !isInUse && area.Size.X > Wide && tip - Length * SmallOnWide > ClickableMask.Instance.Rect.Area.Min.X;
        bool onIt = !fromBelow && (isInUse || isWide);
        tip -= area.Min.X;
        UIPointer pointer = Create(PlaceOn(area), onIt ? GuideExecutionCreatePointer.Direction.Right
            : fromBelow ? GuideExecutionCreatePointer.Direction.Up : GuideExecutionCreatePointer.Direction.Down, Bobbing);
        pointer.Target = target;
        pointer.Place = PlaceOn;
        if (onIt)
            pointer.Transform.LocalScale = new Vector3(isWide ? SmallOnWide : Small);
        pointer.Image.Object.SetActive(!onIt || area.Min.Y > AtTabs);
        if (isInUse)
            pointer.Frame = MakeFrame(area);
        else
            pointer.Hidden = [.. target.AllBelow<UIReadySign>().Select(sign => sign.Object)];
        foreach (SceneObject sign in pointer.Hidden)
            sign.SetActive(false);
        return pointer;

        Vector2 PlaceOn(Area now) => onIt ? new Vector2(now.Min.X + tip, now.Centre.Y)
            : new Vector2(Math.Clamp(now.Centre.X + (fromBelow && now.Size.X > WholeLine ? BesideWords : 0), -Side, Side),
                fromBelow ? now.Min.Y - Gap : now.Max.Y + Gap);
    }

    /// <summary>Left edge of the button's first word or symbol.</summary>
    private static float WordsOf(SceneObject button, Area area)
    {
        float left = area.Max.X;
        foreach (UIGraphic graphic in button.AllBelow<UIGraphic>())
            if (graphic is UIText or UIImage && graphic.Object.ActiveInHierarchy
                && ClickableMask.Instance!.AreaOf(graphic.Object).Min.X is var begins && begins >= area.Min.X + Edge)
            {
                left = Math.Min(left, begins);
            }

        return left;
    }

    /// <summary>Draws a frame around the button, to distinguish it where the rest of the screen isn't dark.</summary>
    private static SceneObject MakeFrame(Area area)
    {
        SceneObject frame = SceneObject.CreateUi("Frame", ClickableMask.Instance!.Object.Parent);
        UIImage image = frame.Add<UIImage>();
        image.Sprite = Assets.Find<Sprite>("ways/spot");
        image.Touch = false;
        frame.Rect.AnchoredPosition = area.Centre;
        frame.Rect.SizeDelta = area.Size;
        image.FadeTo(FaintFrame, Bobbing).Ease(Ease.InOutSine).Repeat(-1, thereAndBack: true).Unscaled();
        return frame;
    }

    /// <param name="place">Position from the middle of the screen.</param>
    public static UIPointer Create(Vector2 place, GuideExecutionCreatePointer.Direction direction, float bobbing)
    {
        UIPointer pointer = ResourceBundle.Load<Template>(ZDefine.PATH_POINTER)!.Instantiate<UIPointer>();
        if (GuideManager.GetData<List<UIPointer>>(Created) is not { } all)
            GuideManager.SetData(Created, all = []);
        all.Add(pointer);
        pointer.Object.SetParent(ClickableMask.Instance!.Object.Parent);
        pointer.Transform.LocalScale = Vector3.One;
        Turn(pointer, direction);
        pointer.Rect.AnchoredPosition = place;
        if (bobbing > 0)
            pointer.RectTransform.MoveTo(new Vector2(0, Reach), bobbing).Ease(Ease.InOutSine).Repeat(-1, thereAndBack: true).Unscaled();
        return pointer;
    }

    public static void Turn(UIPointer pointer, GuideExecutionCreatePointer.Direction direction) =>
        pointer.Transform.LocalAngles = new Vector3(0, 0, direction switch
        {
            GuideExecutionCreatePointer.Direction.Down => 180,
            GuideExecutionCreatePointer.Direction.Right => 270,
            GuideExecutionCreatePointer.Direction.Left => 90,
            _ => 0,
        });

    public static void Remove(UIPointer? pointer)
    {
        if (pointer == null || GuideManager.GetData<List<UIPointer>>(Created)?.Remove(pointer) != true)
            return;
        foreach (SceneObject sign in pointer.Hidden)
            sign.OrNone()?.SetActive(true);
        pointer.Frame?.DestroyNow(); // at the end of the frame it would have been drawn once more, over what the tap has opened
        pointer.Object.DestroyNow();
    }

    public static void Clear()
    {
        foreach (UIPointer pointer in GuideManager.GetData<List<UIPointer>>(Created)?.ToArray() ?? [])
            Remove(pointer);
        GuideManager.RemoveData(Created);
    }

    public static Vector2 PointOf(Area area, GuideExecutionCreatePointer.Edge edge) => edge switch
    {
        GuideExecutionCreatePointer.Edge.Up => new Vector2(area.Centre.X, area.Max.Y),
        GuideExecutionCreatePointer.Edge.Down => new Vector2(area.Centre.X, area.Min.Y),
        GuideExecutionCreatePointer.Edge.Right => new Vector2(area.Max.X, area.Centre.Y),
        GuideExecutionCreatePointer.Edge.Left => new Vector2(area.Min.X, area.Centre.Y),
        _ => area.Centre,
    };
}

/// <summary>Shows a text beside an object. The player can go on meanwhile.</summary>
public sealed class GuideExecutionObjectScreenText : GuideExecution
{
    [FromTemplate] private readonly ObjectFinder Finder = default;

    /// <summary>Point of the object.</summary>
    [FromTemplate] private readonly UIScreenText.Anchor Anchor = UIScreenText.Anchor.Top;

    /// <summary>Point of the text that is placed there.</summary>
    [FromTemplate] private readonly UIScreenText.Anchor Pivot = UIScreenText.Anchor.Top;

    /// <summary>Width of the text; 0 for the widest.</summary>
    [FromTemplate] private readonly float Width = 0;

    [FromTemplate] private readonly Vector2 Offset = default;
    [FromTemplate, Names(Named.Text)] private readonly long TextID = 0;

    public override bool FirstDo(GuideMachine runner)
    {
        UIScreenTextManager texts = UIScreenTextManager.Instance!;
        SceneObject? target = Finder.FindSceneObject();
        Area area = target == null ? texts.Rect.Area : GameTools.CalculateRelativeRect(texts.Transform, target.Transform);
        UIScreenText text = texts.CreateText(target, Pivot, LocalizationManager.Get(TextID));
        text.Rect.AnchoredPosition = area.Min + area.Size * UIScreenText.GetAnchorVector(Anchor) + Offset;
        text.SetWidth(Width);
        return false;
    }
}

public sealed class GuideExecutionClearObjectScreenText : GuideExecution
{
    public override bool FirstDo(GuideMachine runner)
    {
        UIScreenTextManager.Instance?.CleatText();
        return false;
    }
}

/// <summary>Waits until the player has used one object, and blocks all others.</summary>
public sealed class GuideExecutionObjectOperation : GuideAsyncExecution
{
    [FromTemplate] private readonly ClickableMask.InputType Type = ClickableMask.InputType.Click;
    [FromTemplate] private readonly ObjectFinder Finder = default;
    [FromTemplate] private readonly Vector2 Offset = default;
    [FromTemplate] private readonly Vector2 SizeExtend = default;

    /// <summary>True when a tap anywhere is enough. It isn't passed on to the object.</summary>
    [FromTemplate] private readonly bool fullScreenCommand = false;

    [FromTemplate] private readonly bool waitAction = true;
    [FromTemplate] private readonly bool closeWhenGoNext = true;

    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        if (Finder.FindSceneObject() is not { } target)
            return;
        ClickableMask mask = ClickableMask.Instance!;
        Area area = mask.AreaOf(target);
        mask.SetSelfControl(fullScreenCommand);
        mask.CreateForwarder(area.Centre + Offset, area.Size + SizeExtend, Type, target);
        await mask.Show(waitAction, token);
        if (closeWhenGoNext)
            mask.Hide();
    }
}
