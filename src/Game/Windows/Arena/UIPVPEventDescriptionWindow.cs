/*
 * Lists the features of the current course in rows that wrap by width, and shows the following
 * courses in a fixed set of panels. Assign fills the upper part and can be called again, as it
 * first destroys the rows of the previous call. ShowNext fills the panels independently of it.
 * Both look stages up in the design data, and the window closes itself when the day changes.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Explains the special rules of the arena's current course, and lists the next ones.</summary>
public sealed class UIPVPEventDescriptionWindow : UIGenericWindow
{
    /// <summary>Width up to which features are put in the same row.</summary>
    private const int _WIDTH_LIMT_OF_PARENT = 700;

    private const long Begins = 810009626;

    [FromTemplate] private readonly Countdown _textCountDown = null!;
    [FromTemplate] private readonly SceneObject _goResDescParent = null!;
    [FromTemplate] private readonly SceneObject _goResDescChild = null!;
    [FromTemplate] private readonly SceneObject _tfDescRoot = null!;

    [FromTemplate] private readonly UIPVPCourse _today = null!;
    [FromTemplate] private readonly UIPVPCourse[] _next = null!;

    /// <summary>Heading of the next courses.</summary>
    [FromTemplate] private readonly SceneObject _nextTitle = null!;

    /// <summary>
    /// Rows made by AddRow; the last one is being filled.
    /// </summary>
    private readonly List<SceneObject> _goDescParentList = [];

    /// <param name="remainedTime">Seconds.</param>
    public void Assign(long stageID, int remainedTime)
    {
        _textCountDown.Begin(remainedTime, LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_PVP_STAGE_END));
        foreach (SceneObject row in _goDescParentList)
            row.Destroy();
        _goDescParentList.Clear();
        // By now the old rows are gone, so an unknown stage leaves the list empty instead of
        // showing another course's rules.
        if (!ZentorDocument.Instance!.Stages.TryGetValue(stageID, out Stage? stage))
        {
            Log.Error($"Invalid stage ID {stageID}");
            return;
        }

        _today.Show(stage);
        foreach (long feature in stage.PVPFeature)
            Add(LocalizationManager.Get(feature));
    }

    /// <param name="courses">The next courses, with the seconds until each starts.</param>
    public void ShowNext(IEnumerable<(long Stage, int Seconds)> courses)
    {
        (Stage Row, int Seconds)[] known = [.. from course in courses
                                               let row = ZentorDocument.Instance!.Stages.GetValueOrDefault(course.Stage)
                                               where row != null
                                               select (row, course.Seconds)];
        // Courses with an unknown stage were left out above, so the heading is hidden when none
        // remains.
        _nextTitle.SetActive(known.Length > 0);
        // Runs over the panels, not the courses: surplus panels are hidden and surplus courses are
        // ignored.
        for (int i = 0; i < _next.Length; i++)
        {
            _next[i].Object.SetActive(i < known.Length);
            if (i < known.Length)
                _next[i].Show(known[i].Row, LocalizationManager.Format(Begins, ZUtility.GetTimeSpanString(known[i].Seconds)));
        }
    }

    protected override void OnWindowAwake() => this.Listen(EGameEvent.DAY_CHANGED, () =>
    {
        if (IsRunning)
            Close().Forget(); // the arena behind it loads the new day
    });

    private void Add(string feature)
    {
        // The first row is made only when there is a feature, so a course without any gets no
        // empty row.
        if (_goDescParentList.Count == 0)
            AddRow();
        SceneObject added = _goResDescChild.Copy(_goDescParentList[^1]);
        added.GetBelow<UIText>(includeInactive: true)!.Text = feature;
        added.SetActive(true);
        // The row's width must include the new feature before it is measured below.
        UILayout.Rebuild(_tfDescRoot);
        // A row of 650 that grows to 750 gives its newest feature to a new row; exactly 700 wraps
        // too. A feature that is alone stays even if it is wider, because moving it would only
        // leave an empty row behind.
        if (_goDescParentList[^1].Rect.Width < _WIDTH_LIMT_OF_PARENT || _goDescParentList[^1].Children.Count == 1)
            return;
        AddRow();
        added.SetParent(_goDescParentList[^1]);
        // Both rows have changed, so the layout is computed once more.
        UILayout.Rebuild(_tfDescRoot);
    }

    private void AddRow()
    {
        _goDescParentList.Add(_goResDescParent.Copy(_tfDescRoot));
        _goDescParentList[^1].SetActive(true);
    }
}
