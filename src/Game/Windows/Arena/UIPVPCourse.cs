/*
 * Fills a course's panel from its stage record. The labels for rules and start are optional, so
 * templates with and without them can share this component; the map's picture is requested without
 * waiting for it.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A course of the arena: its map, its special rules, and when it starts.</summary>
public sealed class UIPVPCourse : Component
{
    [FromTemplate] private readonly UIImage _ground = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _features = null;
    [FromTemplate(Optional = true)] private readonly UIText? _begins = null;

    public void Show(Stage course, string begins = "")
    {
        if (_features != null)
            _features.Text = ZUtility.GetCourseFeatures(course);
        if (_begins != null)
            _begins.Text = begins;
        ZUtility.Show(_ground, ZUtility.GetCachedSprite($"vista/{course.DefaultMap}", null)).Forget();
    }
}
