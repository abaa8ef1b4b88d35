/*
 * Keeps a slider for one kind of manual and reports each change to the window. SetManual gives the
 * row its kind, and Assign then fills it with the player's stack and puts the choice back to 0. A
 * moved slider runs onClickSlider, which applies the limit and calls the action; the window
 * answers with SetItemUseMax, which sets the limit for the next change.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A kind of manual, with a slider for the number to use.</summary>
public sealed class UIPilotTrainLevelItem : Component
{
    [FromTemplate] private readonly UIButton _buttonPlus = null!;
    [FromTemplate] private readonly UIButton _buttonMinus = null!;
    [FromTemplate] private readonly UIText _textCurrentAmount = null!;
    [FromTemplate] private readonly UIText _textTotalAmount = null!;
    [FromTemplate] private readonly UIText _textWorth = null!;
    [FromTemplate] private readonly UIImage _ItemImage = null!;
    [FromTemplate] private readonly UIText _ItemName = null!;
    [FromTemplate] private readonly TooltipShower _tooltip = null!;
    [FromTemplate] private readonly UIImage _frame = null!;

    /// <summary>From common to legendary.</summary>
    [FromTemplate] private readonly Sprite[] _frames = null!;

    [FromTemplate] private readonly UISlider _slider = null!;
    [FromTemplate] private readonly Colour _none = Colour.White;

    private Action? _onClickAction;
    /// <summary>
    /// Highest useful number, never above ItemAmount. It is kept because the slider itself still
    /// reaches up to the whole stack.
    /// </summary>
    private int _useMax;

    /// <summary>The player's stack of this manual.</summary>
    public CoreID Stack { get; private set; }

    public long ItemDesignID { get; private set; }

    /// <summary>Experience that one manual gives.</summary>
    public double Worth { get; private set; }

    /// <summary>Number that the player has.</summary>
    public int ItemAmount { get; private set; }

    /// <summary>Number that is chosen.</summary>
    public int Count => (int)_slider.Value;

    public void SetManual(long itemDesignID, double worth)
    {
        ItemDesignID = itemDesignID;
        Worth = worth;
        _ItemName.Text = ZContentManager.Assets.GetItem(itemDesignID).Name;
        _textWorth.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_PILOT_TRAINING_LEVEL_GAIN_EXPERIENCE, NumberTexts.Grouped[worth]);
        _frame.Sprite = ZUtility.FrameOf(itemDesignID, _frames);
        _tooltip.SetWindow(itemDesignID, 0);
        ZUtility.SetImageAsync(_ItemImage, itemDesignID).Forget();
    }

    public void SetOnClickAction(Action action) => _onClickAction = action;

    /// <param name="owned">The player's stack; null for none.</param>
    public void Assign(ZItemData? owned)
    {
        // Without a stack the ID is empty. The window sends only rows with a Count above 0, so it
        // isn't used for a request.
        Stack = owned?.Entity?.ID ?? CoreID.Empty;
        ItemAmount = owned?.Count ?? 0;
        _slider.Max = Math.Max(ItemAmount, 1); // the slider needs a range
        _slider.SetWithoutEvent(0);
        // With none owned the slider still ranges from 0 to 1, and only this lock keeps the player
        // from choosing 1.
        _slider.Interactable = ItemAmount > 0;
        _textTotalAmount.Text = NumberTexts.Grouped[ItemAmount];
        _textTotalAmount.Colour = ItemAmount > 0 ? Colour.White : _none;
        // Set by hand, because the silent reset above doesn't run onClickSlider.
        _textCurrentAmount.Text = "0";
    }

    /// <summary>Limits the number to what is still useful.</summary>
    public void SetItemUseMax(int most)
    {
        // If 12 would be useful and 8 are owned, the limit is 8, and the plus button goes off at
        // 8.
        _useMax = Math.Min(most, ItemAmount);
        _buttonPlus.Interactable = Count < _useMax;
        _buttonMinus.Interactable = Count > 0;
    }

    [BoundInTemplate]
    public void onClickSlider()
    {
        // Dragging can pass the limit, so the slider is put back before the action runs, which
        // adds up Count. Doing it without an event keeps this method from being entered again.
        if (Count > _useMax)
            _slider.SetWithoutEvent(_useMax);
        _textCurrentAmount.Text = NumberTexts.Grouped[Count];
        _onClickAction?.Invoke();
    }

    protected override void OnCreated()
    {
        // The buttons only move the slider and don't check the range; SetItemUseMax turns them off
        // at the limit and at 0.
        _buttonPlus.Click.Add(() => _slider.Value++);
        _buttonMinus.Click.Add(() => _slider.Value--);
    }
}
