/*
 * Builds a row of text buttons under its object when it is created, each bound to one method of
 * the director. Without a director it builds none.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Three buttons to play timelines while one works on them.</summary>
public sealed class TimelinePlayDemo : Component
{
    [FromTemplate(Optional = true)] private readonly TimelineDirector? Director = null;

    protected override void OnCreated()
    {
        if (Director is not { } director)
            return;
        AddButton("Play", -1, director.Play);
        AddButton("Pause", 0, director.Pause);
        AddButton("Stop", 1, director.Stop);
    }

    private void AddButton(string name, int place, Action press)
    {
        SceneObject made = SceneObject.CreateUi(name, Object);
        made.Rect.Size = new Vector2(160, 72);
        // Gives -180, 0 and 180; with a width of 160 that leaves gaps of 20.
        made.Rect.AnchoredPosition = new Vector2(place * 180, 0);
        made.Add<UIText>().Text = name;
        made.Add<NullGraphic>();
        made.Add<UIButton>().Click.Add(press);
    }
}
