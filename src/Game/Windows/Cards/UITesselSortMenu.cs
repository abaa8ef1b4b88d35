/*
 * Keeps a grid's current sort and direction, and lets the player change them from a list of
 * options. A tap on an option closes the list, updates both fields, saves them and calls Refresh,
 * which sorts through the subclass and redraws options, caption and arrow. SortByPreviousMethod
 * takes the same path with the loaded choice. Sort and direction are saved together as one
 * integer.
 */
using System.Runtime.CompilerServices;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The menu of a grid's sort orders. It saves the choice for each window.</summary>
public abstract class UITesselSortMenu<TSort> : Component where TSort : struct, Enum
{
    [FromTemplate] private readonly UIText _textCurMethodName = null!;
    [FromTemplate] private readonly CanvasGroup _cgOptionRoot = null!;
    [FromTemplate] private readonly UIButton _btnMenu = null!;
    [FromTemplate] private readonly UIImage _imageSortOrder = null!;
    [FromTemplate] private readonly Sprite _imageAscendingRes = null!;
    [FromTemplate] private readonly Sprite _imageDescendingRes = null!;
    [FromTemplate] private readonly List<UITesselSortItem<TSort>> _optionList = null!;

    private OpenMenu _openMenu = null!;
    private TSort _curSortType;
    private bool _isCurAscending;

    /// <summary>True when the choice is saved.</summary>
    protected abstract bool IsSaved { get; }

    public abstract string GetSaveKey();

    /// <summary>Sorts in the order that was chosen last. Set the grid's items before.</summary>
    public void SortByPreviousMethod(bool doRefresh)
    {
        _curSortType = LoadSortingMethod(out _isCurAscending);
        Refresh(doRefresh);
    }

    public void Refresh(bool doRefresh)
    {
        Sort(_curSortType, _isCurAscending, doRefresh);
        foreach (UITesselSortItem<TSort> option in _optionList)
            option.RefreshUI(_curSortType, _isCurAscending);
        // If no option carries the current sort, the caption keeps its old text.
        if (_optionList.Find(IsCurrent) is { } chosen)
            _textCurMethodName.Text = chosen.MethodName;
        // The sort numbered 0 shows no direction arrow.
        _imageSortOrder.Object.SetActive(NumberOf(_curSortType) != 0);
        _imageSortOrder.Sprite = _isCurAscending ? _imageAscendingRes : _imageDescendingRes;
    }

    public void ShowOptions(bool show)
    {
        _cgOptionRoot.Alpha = show ? 1 : 0;
        _cgOptionRoot.Interactable = show;
        _cgOptionRoot.BlocksTouches = show;
        _openMenu.Show(show);
    }

    /// <summary>
    /// The group's Interactable doubles as the record of whether the list is open.
    /// </summary>
    public void ButtonMenuOnClick() => ShowOptions(!_cgOptionRoot.Interactable);

    public void ButtonOptionOnClick(UITesselSortItem<TSort> item)
    {
        ShowOptions(false);
        // This must run before the new sort is stored, or each tap would look like a repeat.
        // Tapping the current sort flips the direction; another sort takes over the present one.
        // From 31, tapping sort 3 gives 30, and tapping sort 2 gives 21.
        if (IsCurrent(item))
            _isCurAscending = !_isCurAscending;
        _curSortType = item.SortType;
        SaveSortingMathod();
        Refresh(true);
    }

    public void SaveSortingMathod()
    {
        if (IsSaved)
            SaveManager.SetInt(GetSaveKey(), GetSortingMethodValue());
    }

    /// <summary>
    /// Undoes GetSortingMethodValue: 31 / 10 gives sort 3, and the remainder 1 means ascending.
    /// </summary>
    public TSort LoadSortingMethod(out bool ascending)
    {
        int value = SaveManager.GetInt(GetSaveKey()), type = value / 10;
        ascending = value % 10 == 1;
        // BitCast throws when the sizes differ, so TSort must be an enum with a 4-byte underlying
        // type.
        return Unsafe.BitCast<int, TSort>(type);
    }

    /// <summary>
    /// The last digit holds the direction: sort 3 is 31 ascending and 30 descending. Changing this
    /// form changes the meaning of choices already saved.
    /// </summary>
    public int GetSortingMethodValue() => NumberOf(_curSortType) * 10 + (_isCurAscending ? 1 : 0);

    protected abstract void Sort(TSort type, bool ascending, bool doRefresh);

    protected override void OnCreated()
    {
        _openMenu = new OpenMenu(() => ShowOptions(false), _btnMenu.Object.Get<UIGraphic>()!, _cgOptionRoot.Object.Get<UIGraphic>()!);
        _btnMenu.Click.Add(ButtonMenuOnClick);
        foreach (UITesselSortItem<TSort> option in _optionList)
            option.Btn.Click.Add(() => ButtonOptionOnClick(option));
    }

    protected override void OnEnabled() => ShowOptions(false);

    protected override void OnDisabled() => ShowOptions(false);

    private static int NumberOf(TSort type) => Unsafe.BitCast<TSort, int>(type);

    private bool IsCurrent(UITesselSortItem<TSort> option) => NumberOf(option.SortType) == NumberOf(_curSortType);
}
