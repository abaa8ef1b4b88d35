/*
 * Fills an icon from a design number: picture, amount, frame, stars or short name, and tooltip.
 * Assign does the common work, and SetReward runs it first and then adds the full name and the
 * number that Pop counts up to. Init has to run before the cached transform is used, so Assign and
 * Pop call it themselves and don't depend on OnCreated having run. The picture is requested
 * without waiting, while the texts and stars are set at once.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Windows;

namespace Zentor.Game.Ui;

/// <summary>Icon of an item with its amount, for rewards and prices. A tap explains the item.</summary>
public class UIRewardItem : Component
{
    private const float StarShare = 0.2f, PopSize = 0.8f, PopSeconds = 0.24f, CountSeconds = 0.5f;

    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate] private readonly UIText _textAmount = null!;
    [FromTemplate(Optional = true)] private readonly TestMeshTextContentSetter? _textSetter = null;
    [FromTemplate(Optional = true)] private readonly UIText? _iconName = null;
    [FromTemplate(Optional = true)] private readonly SceneObject[] _stars = [];
    [FromTemplate] private readonly bool _setupTip = true;

    /// <summary>True when drags that begin on the icon scroll the list around it.</summary>
    [FromTemplate] private readonly bool _forwardDragToScrollRect = false;

    [FromTemplate(Optional = true)] private readonly UIImage? _frame = null;

    /// <summary>Frames from common to legendary.</summary>
    [FromTemplate(Optional = true)] private readonly Sprite[] _frames = [];

    private RectTransform _rt = null!;
    private TooltipShower? _tip;
    private bool _init;
    /// <summary>
    /// Where Pop's count ends. Assign sets it to 0 and SetReward fills it, so an icon filled by
    /// Assign alone pops without counting.
    /// </summary>
    private int _amount;

    public void Init()
    {
        // Several methods call this, and a second pass would add another drag handler.
        if (_init)
            return;
        _init = true;
        _rt = Rect;
        if (_setupTip)
            _tip = GameTools.GetAddComponent<TooltipShower>(this);
        if (_forwardDragToScrollRect)
            EnableForwardDrag();
    }

    public void EnableForwardDrag()
    {
        // The scroll view is looked up at this moment, so the icon must already be below it; with
        // none above, drags aren't forwarded.
        if (Object.GetInParents<UIScrollView>() is { } scroll)
            GameTools.GetAddComponent<DragForwarder>(this).onBeginDarg.Add(pointer =>
            {
                if (pointer.Dragged == Object) // the tooltip may have passed it on
                    Pointers.PassDrag(pointer, scroll.Object);
            });
    }

    /// <param name="designID">Number of the item; below 1 hides the icon.</param>
    public void Assign(long designID, string amount)
    {
        Init();
        Object.SetActive(designID >= 1);
        if (designID < 1)
            return;
        _amount = 0;
        // Stops the count of an earlier Pop, which would go on writing the old amount over the new
        // one.
        Tween.KillAll(this);
        ZUtility.SetImageAsync(_imageIcon, designID).Forget();
        ShowAmount(amount);
        // Rarity 1 takes the first frame. A rarity above the number of frames leaves the frame as
        // it was.
        if (_frame != null && (int)ZUtility.GetRarity(designID) - 1 is var rarity && rarity < _frames.Length)
            _frame.Sprite = _frames[rarity];
        int stars = 0;
        string name = "";
        switch (ZUtility.GetDesignType(designID))
        {
            case ZUtility.DesignType.Airplane:
                if (!ZentorDocument.Instance!.Airplanes.TryGetValue(designID, out Design.Airplane? aircraft))
                {
                    Log.Error($"[RewardItem] Invalid Airplane ID {designID}");
                    return;
                }

                stars = (int)aircraft.Star;
                break;
            case ZUtility.DesignType.Item:
                name = ZContentManager.Assets.GetItem(designID).ShortName;
                break;
        }

        SetStars(stars);
        if (_iconName != null)
            _iconName.Text = name;
        _tip?.SetWindow(designID, 0);
    }

    /// <summary>Shows a reward that the player has received, with its full name.</summary>
    public void SetReward(UIRewardWindow.RewardData reward)
    {
        // Has to come first, because it clears the count and writes the short name.
        Assign(reward.ID, reward.amount.ToString(CultureInfo.InvariantCulture));
        if (_iconName != null)
            _iconName.Text = ShopGoods.NameOf(reward.ID);
        _amount = reward.amount;
    }

    public void ShowName(bool shown) => _iconName?.Object.SetActive(shown);

    /// <summary>
    /// Call it after Assign, which sets the visible stars back to their share of the icon's size.
    /// </summary>
    public void SetStarSize(float size)
    {
        foreach (SceneObject star in _stars)
            star.Rect.Size = new(size);
    }

    /// <summary>Lets the icon appear after these seconds, while its amount counts up.</summary>
    public void Pop(float delay)
    {
        Init();
        CanvasGroup group = GameTools.GetAddComponent<CanvasGroup>(this);
        group.Alpha = 0;
        _rt.LocalScale = new(PopSize);
        // Opaque after 0.12 seconds, halfway through the scaling, so that the overshoot of OutBack
        // can be seen.
        group.FadeTo(1, PopSeconds / 2).Unscaled().Delay(delay);
        _rt.ScaleTo(1, PopSeconds).Ease(Ease.OutBack).Unscaled().Delay(delay);
        // The count belongs to this component, so that Assign can stop it. Amounts of 0 and 1 keep
        // the text they have.
        if (_amount > 1)
            Tween.Count(1L, _amount, CountSeconds, value => ShowAmount(NumberTexts.Grouped[value]), this).Unscaled().Delay(delay);
    }

    protected override void OnCreated() => Init();

    private void ShowAmount(string amount)
    {
        _textAmount.Text = NumberTexts.Group(amount);
        _textSetter?.ForceUpdate();
    }

    private void SetStars(int num)
    {
        for (int i = 0; i < _stars.Length; i++)
        {
            // With 3 stars, indexes 0 to 2 are shown; on an icon of 100 by 100 each measures 20 by
            // 20.
            _stars[i].SetActive(i < num);
            if (i < num)
                _stars[i].Rect.Size = _rt.Size * StarShare;
        }
    }
}
