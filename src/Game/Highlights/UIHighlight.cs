using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>
/// The red badge on an element, shown while its node has news. The node can be created later. Badges are hidden until the tutorial is over.
/// </summary>
public sealed class UIHighlight : Component
{
    private const int MostCounted = 9;
    private const float PopSeconds = 0.35f;

    [FromTemplate] private readonly SceneObject _highlightImage = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _highlightText = null;
    [FromTemplate] private string _nodeName = "";

    /// <summary>A more specific badge. While that one, or one that it refers to, is shown, this badge doesn't change.</summary>
    [FromTemplate(Optional = true)] private readonly UIHighlight? _excludeHighlight = null;

    private CacheExecute<int>? _control;
    private string? _assigned;
    private bool _isWaiting;

    private CacheExecute<int> _callControl => _control ??= new CacheExecute<int>(_Check);

    /// <summary>Binds the badge to a node; an empty name hides it.</summary>
    public void Assign(string nodeName)
    {
        if (nodeName == _assigned || IsDestroyed)
            return; // cells are bound again and again to the same node
        if (_assigned == null)
            Destroyed.Register(() => GameEventManager.UnregisterEvent(this)); // OnDestroyed isn't called for a badge that was never active
        _assigned = nodeName;
        GameEventManager.UnregisterEvent(this);
        _highlightImage.SetActive(false);
        _nodeName = nodeName;
        if (nodeName.Length > 0)
            Init().Forget($"{this}, {nodeName}");
    }

    public Task<int> Check() => _callControl.Check();

    protected override void OnCreated() => Assign(_nodeName);

    private async Task Init()
    {
        GameEventManager.UnregisterEvent(this);
        if (!GameTools.IsGuideFinished())
        {
            GameEventManager.RegisterEvent(EGameEvent.TUTORIAL_STEP_SYNCED, _OnTutorialStepSynced, this);
            return;
        }

        if (!ZUtility.HighlightInited)
        {
            if (_isWaiting)
                return; // one wait is enough: it goes on with the node that is bound then
            _isWaiting = true;
            await Wait.Until(static () => ZUtility.HighlightInited, Destroyed);
            _isWaiting = false;
            if (_nodeName.Length == 0)
                return;
            GameEventManager.UnregisterEvent(this); // removes a registration from an earlier binding
        }

        GameEventManager.RegisterEvent(EGameEvent.HIGH_LIGHT_CHECK, _OnHighlightEvent, this);
        _QueueCheck();
    }

    private void _OnTutorialStepSynced(GameEventArgs args)
    {
        if (args is ZentorEventTutorialStepSyncedArgs { TutorialStepsType: ETutorialStepsType.ETutorialStepsType_Steps }
            && GameTools.IsGuideFinished())
        {
            Init().Forget($"{this}, {_nodeName}");
        }
    }

    private void _OnHighlightEvent(GameEventArgs args)
    {
        if (args is not ZentorHighlightEvent { NodeName: var changed } || Highlight.Manager.Instance is not { } manager)
            return;
        for (UIHighlight? mark = this; mark != null; mark = mark._excludeHighlight)
            if (manager.IsRelatived(mark._nodeName, changed))
            {
                _QueueCheck();
                return;
            }
    }

    private void _QueueCheck()
    {
        _callControl.SetDirty();
        Check().Forget($"{this}, {_nodeName}");
    }

    private async Task<int> _Check()
    {
        if (_nodeName.Length == 0)
            return Show(0);
        for (UIHighlight? other = _excludeHighlight; other != null; other = other._excludeHighlight)
            if (await other.Check() > 0)
                return 0;
        string node = _nodeName;
        int count = Highlight.Manager.Instance is { } manager ? await manager.Check(node) : 0;
        return node == _nodeName ? Show(count) : 0;
    }

    /// <summary>Plays the badge's entrance once.</summary>
    private void PopIn()
    {
        _highlightImage.SetActive(true);
        if (!_highlightImage.ActiveInHierarchy)
            return;
        _highlightImage.Transform.LocalScale = System.Numerics.Vector3.Zero;
        _highlightImage.Transform.ScaleTo(1, PopSeconds).Unscaled().Ease(Ease.OutBack);
    }

    private int Show(int count)
    {
        if (IsDestroyed)
            return 0;
        if (count > 0 && !_highlightImage.ActiveSelf)
            PopIn();
        else if (count <= 0)
            _highlightImage.SetActive(false);
        if (count > 0 && _highlightText != null)
            _highlightText.Text = count > MostCounted ? $"{MostCounted}+" : count.ToString(CultureInfo.InvariantCulture);
        return Math.Max(count, 0);
    }
}
