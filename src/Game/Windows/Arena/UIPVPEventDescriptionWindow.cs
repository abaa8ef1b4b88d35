using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What is special about the arena's present course, and how long it stays.</summary>
public sealed class UIPVPEventDescriptionWindow : UIGenericWindow
{
    /// <summary>A row takes features up to here.</summary>
    private const int _WIDTH_LIMT_OF_PARENT = 700;

    [FromTemplate] private readonly Countdown _textCountDown = null!;
    [FromTemplate] private readonly SceneObject _goResDescParent = null!;
    [FromTemplate] private readonly SceneObject _goResDescChild = null!;
    [FromTemplate] private readonly SceneObject _tfDescRoot = null!;

    private readonly List<SceneObject> _goDescParentList = [];

    /// <param name="remainedTime">Seconds.</param>
    public void Assign(long stageID, int remainedTime)
    {
        _textCountDown.Begin(remainedTime, LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_PVP_STAGE_END));
        foreach (SceneObject row in _goDescParentList)
            row.Destroy();
        _goDescParentList.Clear();
        if (!ZentorDocument.Instance!.Stages.TryGetValue(stageID, out Stage? stage))
        {
            Log.Error($"Invalid stage ID {stageID}");
            return;
        }

        foreach (long feature in stage.PVPFeature)
            Add(LocalizationManager.Get(feature));
    }

    private void Add(string feature)
    {
        if (_goDescParentList.Count == 0)
            AddRow();
        SceneObject added = _goResDescChild.Copy(_goDescParentList[^1]);
        added.GetBelow<UIText>(includeInactive: true)!.Text = feature;
        added.SetActive(true);
        UILayout.Rebuild(_tfDescRoot);
        if (_goDescParentList[^1].Rect.Width < _WIDTH_LIMT_OF_PARENT || _goDescParentList[^1].Children.Count == 1)
            return;
        AddRow();
        added.SetParent(_goDescParentList[^1]);
        UILayout.Rebuild(_tfDescRoot);
    }

    private void AddRow()
    {
        _goDescParentList.Add(_goResDescParent.Copy(_tfDescRoot));
        _goDescParentList[^1].SetActive(true);
    }
}
