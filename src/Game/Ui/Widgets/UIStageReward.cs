using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>A row of icons for everything that one reward gives.</summary>
public sealed class UIStageReward : Component
{
    [FromTemplate(Optional = true)] private readonly UIText? _title = null;
    [FromTemplate] private readonly SceneObject _rewardItemRoot = null!;
    [FromTemplate] private readonly AssetReferenceCOM<UIStageRewardItem> _rewardItemRes = null!;
    [FromTemplate] private readonly int _rewardStarSize = 20;

    [FromTemplate] private float _room = 0;

    /// <summary>True when drags that begin on an icon scroll the list around the row.</summary>
    [FromTemplate] private readonly bool _controlledByScrollRect = false;

    [FromTemplate(Optional = true)] private readonly UIImage? _imageTitle = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageBG = null;

    /// <summary>All icons ever created. Those that aren't needed are hidden.</summary>
    private readonly List<UIStageRewardItem> _createdRewards = [];

    private Template? _rewardItemObj;
    private int _assigned; // counts the calls, so that an older one that still waits doesn't fill the icons

    /// <summary>Width in units for which the icons are made smaller if there are many; 0 for any width.</summary>
    public float Room { get => _room; set => _room = value; }

    public async Task Init() =>
        _rewardItemObj ??= await _rewardItemRes.LoadAsync()
            ?? throw new AssetBundleLoaderException($"There is no reward icon '{_rewardItemRes.AssetGUID}'");

    /// <param name="giveId">Number of the reward; below 1 hides the row.</param>
    /// <param name="clear">True when the player has it already.</param>
    public async Task Assign(long giveId, bool clear)
    {
        int assigned = ++_assigned;
        Object.SetActive(giveId >= 1);
        if (giveId < 1)
            return;
        (long Item, string Amount)[] things = ZUtility.WhatComesFrom(giveId, clear);
        await PrepareRewardItems(things.Length);
        if (assigned != _assigned)
            return;
        for (int i = 0; i < _createdRewards.Count; i++)
        {
            UIStageRewardItem item = _createdRewards[i];
            if (i >= things.Length)
            {
                item.Assign(0, "");
                continue;
            }

            item.Assign(things[i].Item, things[i].Amount);
            item.SetClear(clear);
            item.SetStarSize(_rewardStarSize);
        }

        if (_room > 0 && _createdRewards is [var first, ..])
            _rewardItemRoot.Rect.LocalScale = new Vector3(
                Math.Min(1, _room / (things.Length * (first.Rect.Width + (_rewardItemRoot.Get<UILayoutGroup>()?.Gap.X ?? 0)))));
    }

    /// <summary>Creates icons until there are this many.</summary>
    public async Task PrepareRewardItems(int length)
    {
        await Init();
        while (_createdRewards.Count < length && !IsDestroyed)
        {
            UIStageRewardItem item = _rewardItemObj!.Instantiate(_rewardItemRoot).Get<UIStageRewardItem>()!;
            _createdRewards.Add(item);
            if (_controlledByScrollRect)
                item.EnableForwardDrag();
        }
    }

    public void SetClear(bool clear)
    {
        foreach (UIStageRewardItem item in _createdRewards)
            item.SetClear(clear);
    }

    public void SetTitle(long id) => SetTitle(LocalizationManager.Get(id));

    public void SetTitle(string str)
    {
        if (_title != null)
            _title.Text = str;
    }

    public void SetTitleSprite(Sprite sp)
    {
        if (_imageTitle != null)
            _imageTitle.Sprite = sp;
    }

    public void SetBGSprite(Sprite sp)
    {
        if (_imageBG != null)
            _imageBG.Sprite = sp;
    }
}
