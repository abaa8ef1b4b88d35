using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows rewards that the player has just got. The opener fills it and can wait until it is closed.</summary>
public sealed class UIRewardWindow : UIGenericWindow
{
    /// <param name="Type">Only used by callers; the window itself uses the id.</param>
    public readonly record struct RewardData(RType Type, long ID, int amount)
    {
        public RewardData(CoreID thing, int amount) : this(GameTools.ParseRewardType(thing), thing.ID, amount) { }
    }

    /// <summary>Seconds between two icons that appear, and before the first.</summary>
    private const float PopGap = 0.06f, PopStart = 0.15f;

    /// <summary>More icons than the game has different things. Servers could send so many that they fill the memory.</summary>
    private const int MostIcons = 500;

    /// <summary>Longest time in seconds until the last icon appears.</summary>
    private const float LongestPop = 1;

    /// <summary>Name of the window, because several templates use this class.</summary>
    [FromTemplate] private readonly string _defineWindowName = ZDefine.WINDOW_REWARD;

    /// <summary>True to add up rewards of the same item. False for parcels, whose items are shown one by one.</summary>
    [FromTemplate] private readonly bool _addsUp = true;

    [FromTemplate] private readonly UIButton _confirmBtn = null!;
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _rewardContent = null!;
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _tfRewardItemRoot = null!;
    [FromTemplate] private readonly SceneObject _uiRewardItemRes = null!;

    private readonly List<UIRewardItem> _itemList = [];
    private float _largestHeight;
    private Action? _confirmAction;
    private readonly Occasion _finish = new();

    public override string WindowName => _defineWindowName;

    /// <summary>Several are shown one after the other.</summary>
    internal override bool IsResting => false;

    /// <param name="callback">Called each time the window has closed.</param>
    public void SetConfirmAction(Action? callback) => _confirmAction = callback;

    public void SetTitle(string title) => _title.Text = title;

    public void SetMessage(string message) => _rewardContent.Text = message;

    public void SetRewards(IReadOnlyList<RewardData> rewards)
    {
        foreach (UIRewardItem item in _itemList)
        {
            item.Object.SetActive(false); // a destroyed item takes space until the end of the frame
            item.Object.Destroy();
        }

        _itemList.Clear();
        IEnumerable<RewardData> shown = _addsUp
            ? rewards.GroupBy(reward => (reward.Type, reward.ID)).Select(same => same.First() with { amount = same.Sum(one => one.amount) })
            : rewards;
        foreach (RewardData reward in shown.Take(MostIcons))
        {
            SceneObject copy = _uiRewardItemRes.Copy(_tfRewardItemRoot);
            copy.SetActive(true);
            UIRewardItem item = copy.Get<UIRewardItem>()!;
            item.SetReward(reward);
            _itemList.Add(item);
        }

        // The height depends on the number of icons.
        UILayout.Rebuild(Object);
        UILayout.Rebuild(_tfRewardItemRoot);
        _scrollRect.Rect.Height = MathF.Min(_largestHeight, _tfRewardItemRoot.Rect.Height);
    }

    /// <summary>Completed when the window is closed. Call it after the window was opened, because opening completes earlier ones.</summary>
    public Task<bool> WaitFinish() => _finish.Next;

    public Task ButtonConfirmOnClick() => Close();

    protected override void OnWindowAwake()
    {
        _confirmBtn.Click.Add(ButtonConfirmOnClick);
        _largestHeight = _scrollRect.Rect.Height;
    }

    protected override void OnWindowDestroy()
    {
        _confirmBtn.Click.Clear();
        _finish.Come(); // completes the task also when the window is destroyed
    }

    protected override void OnOpening()
    {
        _finish.Come();
        _scrollRect.VerticalPosition = 1;
        for (int i = 0; i < _itemList.Count; i++)
            _itemList[i].Pop(PopStart + MathF.Min(PopGap * i, LongestPop));
    }

    protected override void OnOpened() => _scrollRect.VerticalPosition = 1;

    protected override void OnClosed()
    {
        try
        {
            _confirmAction?.Invoke();
        }
        finally
        {
            _finish.Come();
        }
    }
}
