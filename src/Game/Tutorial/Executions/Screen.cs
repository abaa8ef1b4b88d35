/*
 * Gives guide scripts two actions on scene objects. The inherited FirstDo calls StartAsync once
 * and DoUpdate then polls its task, so the method call ends its step at the first poll, while the
 * scroll holds the script until its tween is done.
 */
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Calls a method of an object that is marked for guides.</summary>
public sealed class GuideExecutionObjectCallOperation : GuideAsyncExecution
{
    [FromTemplate] private readonly ObjectFinder Finder = default;
    [FromTemplate] private readonly string MethodName = "";

    public override Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        if (MethodName.Length > 0)
            BoundMethods.Call(Finder.FindSceneObject(), MethodName);
        return Task.CompletedTask;
    }
}

/// <summary>Scrolls a list until an entry is in the middle, or as far as the list goes.</summary>
public sealed class GuideExecutionUIScrollRectMove : GuideAsyncExecution
{
    [FromTemplate] private readonly ObjectFinder PathScrollRect = default;
    [FromTemplate] private readonly ObjectFinder PathTarget = default;
    [FromTemplate] private readonly float Duration = 0;

    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        SceneObject? list = PathScrollRect.FindSceneObject(), target = PathTarget.FindSceneObject();
        if (list == null)
            Log.Error($"[Guide] UI Scroll Rect, path scroll rect not found: {PathScrollRect.Path}");
        if (target == null)
            Log.Error($"[Guide] UI Scroll Rect, path target not found: {PathTarget.Path}");
        // Each missing path has been logged by now, so one run reports both. The step then ends
        // without an error and the script goes on.
        if (target == null || list?.Get<UIScrollView>() is not { Content: { } content } view)
            return;
        float whole = content.Height, seen = view.Rect.Height, half = seen / 2;
        // Distance from the content's top down to the entry's middle: Y -450 and height 100 give
        // 500.
        float depth = -target.Rect.AnchoredPosition.Y + target.Rect.Height / 2;
        if (depth <= half || whole - depth <= half)
            return;
        // Position 1 is the top. With whole 1000, seen 400 and depth 500 this is 1 - 300 / 600 =
        // 0.5. The check above leaves whole greater than seen, so the divisor is positive.
        await Tween.To(() => view.VerticalPosition, value => view.VerticalPosition = value,
            1 - (depth - half) / (whole - seen), Duration, view).Unscaled().Task;
    }
}
