using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The rewards of a pass, with a row for each level, and a banner for the next valuable one.</summary>
public sealed class PassTrack : Component
{
    private const long Level = ZDefine.LOCALIZATION_LEVEL, NoReward = 810021025, NextReward = 810021082;

    private const int RowsAtOnce = 10;

    /// <summary>Limits in seconds for the whole animation, and for a row.</summary>
    private const float LongestShow = 3, RowShow = 0.7f, PassRowShow = 0.25f;

    [FromTemplate] private readonly UIScrollView _ScrollRect = null!;
    [FromTemplate] private readonly ScrollRectAnimator _animator = null!;
    [FromTemplate] private readonly UIElitePassItem _GameObjectPassPrefab = null!;

    /// <summary>Line with the button to buy levels. Null for passes without it.</summary>
    [FromTemplate(Optional = true)] private readonly UIElitePassSeperationLine? _seperationLine = null;

    [FromTemplate] private readonly SceneObject _GameObjectFocusReward = null!;
    [FromTemplate] private readonly UIButton _ButtonFocusReward = null!;
    [FromTemplate] private readonly UIImage _ImageFocusReward = null!;
    [FromTemplate] private readonly UIText _TextFocusRewardLevel = null!;
    [FromTemplate] private readonly UIText _TextFocusRewardName = null!;
    [FromTemplate] private readonly float _FocusRewardDuration = 0.5f;

    private readonly List<UIElitePassItem> _rows = [];
    private UIElitePassItem? _focus;

    public IReadOnlyList<UIElitePassItem> Rows => _rows;

    /// <summary>The progress that is shown.</summary>
    public PassInfo Pass { get; private set; }

    /// <summary>Called when new levels are unlocked, while the line still moves.</summary>
    public Action? Reached { get; set; }

    public bool HasOpenReward => _rows.Exists(row => row.Pay.IsOpen || row.Free.IsOpen);

    /// <summary>Says that buying levels brings no reward, and names the next one. Empty when it does bring a reward.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="target">The level after buying.</param>
    public string TellGap(int level, int target)
    {
        int next = _rows.FindIndex(Math.Min(level, _rows.Count), row => RewardOf(row) != null);
        if (next >= 0 && next < target)
            return "";
        return next < 0
            ? LocalizationManager.Get(NoReward)
            : LocalizationManager.Format(NextReward, next + 1, ShopGoods.NameOf(RewardOf(_rows[next])!.ItemID));

        PassReward? RewardOf(UIElitePassItem row) =>
            row.Free.ItemID > 0 ? row.Free : Pass.ObtainPass && row.Pay.ItemID > 0 ? row.Pay : null;
    }

    /// <summary>Creates the rows, which takes several frames.</summary>
    /// <param name="tapped">Called for a tap, with the row's index, the track and the reward, in any state.</param>
    /// <param name="buyLevel">Called for the button on the line.</param>
    public async Task Build(long passID, Action<int, PassRewardType, PassReward> tapped, Action? buyLevel = null)
    {
        foreach (UIElitePassItem row in _rows)
            row.Object.Destroy();
        _rows.Clear();
        IReadOnlyList<long> rewards = ZentorDocument.Instance!.ElitePassSetting.GetValueOrDefault(passID)?.ElitePassRewardID ?? [];
        for (int i = 0; i < rewards.Count; i++)
        {
            if (i % RowsAtOnce == 0 && i > 0)
                await Wait.NextFrame(Destroyed);
            int index = i;
            SceneObject copy = _GameObjectPassPrefab.Object.Copy();
            copy.Name = $"Level{index + 1}";
            copy.SetActive(true);
            var row = copy.Get<UIElitePassItem>()!;
            row.Assign(index, rewards[index]);
            row.Pay.SetOnClickAction(cell => tapped(index, PassRewardType.Pass, cell));
            row.Free.SetOnClickAction(cell => tapped(index, PassRewardType.Free, cell));
            _rows.Add(row);
        }

        if (buyLevel != null)
            _seperationLine?.SetOnClickAction(buyLevel);
        _GameObjectFocusReward.SetActive(_rows.Exists(row => row.IsFocusReward));
    }

    /// <summary>Shows the progress without an animation.</summary>
    public void Show(PassInfo pass)
    {
        Pass = pass;
        foreach (UIElitePassItem row in _rows)
            row.InitLevel(pass);
        PlaceLine();
    }

    /// <summary>
    /// Animates the progress up to the current level. If the pass was just bought, its rewards are unlocked from the top.
    /// </summary>
    public async Task Advance(PassInfo pass)
    {
        PassInfo before = Pass;
        if (_rows.Count == 0 || pass.TopIndex < before.TopIndex || !Object.ActiveInHierarchy)
        {
            Show(pass);
            return;
        }

        if (pass.TopIndex > before.TopIndex)
            await ReachLevels(before, pass);
        else if (pass.ObtainPass && !before.ObtainPass)
            await OpenPassSide(pass);
        Show(pass);
    }

    /// <summary>Scrolls a row to the middle.</summary>
    public void MoveFocusReward(int index, bool atOnce = false)
    {
        if (_rows.Count == 0)
            return;
        RectTransform row = _rows[Math.Clamp(index, 0, _rows.Count - 1)].Rect;
        if (atOnce)
        {
            UILayout.Rebuild(_ScrollRect.Content.Object); // new rows have no position before this
            _ScrollRect.VerticalPosition = ScrollRectUtility.GetTargetVerticalNormalizedPosition(_ScrollRect, row, 0.5f, 0.5f);
        }
        else
        {
            _animator.AnimateVerticalTo(row, _FocusRewardDuration / 3, 0.5f, 0.5f);
        }

        ShowFocusReward();
    }

    protected override void OnCreated()
    {
        _ScrollRect.Changed.Add(_ => ShowFocusReward());
        _ButtonFocusReward.Click.Add(() => MoveFocusReward(_focus?.Index ?? 0));
    }

    protected override void OnEnabled() => _focus = null;

    private async Task ReachLevels(PassInfo before, PassInfo pass)
    {
        if (_seperationLine != null)
            await _seperationLine.Hide();
        UIElitePassItem[] seen = await GoToCurrentLevel(pass, before.TopIndex + 1);
        foreach (UIElitePassItem row in _rows.TakeWhile(row => !seen.Contains(row)))
            row.InitLevel(pass);
        float pace = MathF.Min(RowShow, LongestShow / seen.Length);
        Task last = Task.CompletedTask;
        foreach (UIElitePassItem row in seen)
        {
            if (row.Index > 0)
                _rows[row.Index - 1].InitLevel(pass with { TopIndex = row.Index });
            last = row.UnlockLevelShow(pass with { TopIndex = row.Index });
            await Wait.RealSeconds(pace, Destroyed);
        }

        await last;
        Reached?.Invoke();
        Pass = pass; // so that the line appears where it stays
        PlaceLine();
        if (_seperationLine is { Object.ActiveSelf: true } line)
            await line.Show();
    }

    private async Task OpenPassSide(PassInfo pass)
    {
        UIElitePassItem[] seen = await GoToCurrentLevel(pass, 0);
        foreach (UIElitePassItem row in _rows.Except(seen))
            row.InitLevel(pass);
        Task last = Task.CompletedTask;
        foreach (UIElitePassItem row in seen)
        {
            last = row.OpenPassSide();
            await Wait.RealSeconds(PassRowShow, Destroyed);
        }

        await last;
    }

    /// <summary>Scrolls to the current level.</summary>
    /// <returns>The rows in view, from that index to the current level. Only these are animated: nobody sees the others.</returns>
    private async Task<UIElitePassItem[]> GoToCurrentLevel(PassInfo pass, int first)
    {
        MoveFocusReward(pass.TopIndex);
        await Wait.While(() => _animator.isAnimating, Destroyed);
        return [.. _rows.Where(row =>
            row.Index >= first && row.Index <= pass.TopIndex && ScrollRectUtility.IsInView(_ScrollRect, row.Rect))];
    }

    private void PlaceLine()
    {
        if (_seperationLine == null)
            return;
        if (Pass.TopIndex >= 0 && Pass.TopIndex < _rows.Count - 1)
            _seperationLine.Assign(_rows[Pass.TopIndex], _rows[Pass.TopIndex + 1]);
        else
            _seperationLine.Object.SetActive(false);
    }

    /// <summary>Shows the first valuable reward below the visible rows; at the end the last one.</summary>
    private void ShowFocusReward()
    {
        UIElitePassItem? next = null;
        foreach (UIElitePassItem row in _rows)
        {
            if (!row.IsFocusReward)
                continue;
            next = row;
            if (ScrollRectUtility.Heights(row.Rect).Bottom < ScrollRectUtility.Heights(_ScrollRect.Viewport!).Bottom)
                break;
        }

        if (next == null || next == _focus)
            return;
        _focus = next;
        ZUtility.SetImageAsync(_ImageFocusReward, next.Pay.ItemID).Forget();
        _TextFocusRewardLevel.Text = $"{LocalizationManager.Get(Level)} {next.UnlockLevel}";
        _TextFocusRewardName.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_ELITE_PASS_FOCUS_REWARD_ITEM,
            "", ShopGoods.NameOf(next.Pay.ItemID));
    }
}
