/*
 * Lets the player choose a sort type and direction for the aircraft grid. A click on an option
 * updates the two state fields, saves them as one number and calls Refresh, which sorts the grid
 * and redraws the menu. A window calls SortByPreviousMethod to bring back the saved choice. The
 * grid's items should be in place before that, as the sort works on what the grid holds.
 */
using Zentor.Engine;
using SortType = Zentor.Game.Windows.UIAircraftTesselGridAdapter.SortType;

namespace Zentor.Game.Windows;

/// <summary>Chooses how a grid is sorted, and remembers it for each window.</summary>
public sealed class UIAircraftTesselSortMenu : Component
{
    /// <summary>
    /// The number is part of the save key, so changing it loses the choice saved for that place.
    /// </summary>
    public enum SaveType
    {
        None = 0,
        Formation = 1,
        HangarMainMenu = 2,
        Warehouse = 3,
    }

    [FromTemplate] private readonly SaveType _saveType = SaveType.None;
    [FromTemplate(Optional = true)] private readonly UIAircraftTesselGridAdapter _adapter = null!; // whoever places the menu names it
    [FromTemplate] private readonly UIText _textCurMethodName = null!;
    [FromTemplate] private readonly CanvasGroup _cgOptionRoot = null!;
    [FromTemplate] private readonly UIButton _btnMenu = null!;
    [FromTemplate] private readonly UIImage _imageSortOrder = null!;
    [FromTemplate] private readonly Sprite _imageAscendingRes = null!;
    [FromTemplate] private readonly Sprite _imageDescendingRes = null!;
    [FromTemplate] private readonly List<UIAircraftTesselSortItem> _optionList = null!;

    private SortType _curSortType;
    private bool _isCurAscending;

    public void SortByPreviousMethod(bool doRefresh)
    {
        _curSortType = LoadSortingMethod(out _isCurAscending);
        Refresh(doRefresh);
    }

    /// <summary>
    /// Applies the current fields without saving them.
    /// </summary>
    public void Refresh(bool doRefresh)
    {
        _adapter.Sort(_curSortType, _isCurAscending, doRefresh);
        foreach (UIAircraftTesselSortItem option in _optionList)
            option.RefreshUI(_curSortType, _isCurAscending);
        // If no option has the current type, the heading keeps its text.
        if (_optionList.Find(option => option.SortType == _curSortType) is { } chosen)
            _textCurMethodName.Text = chosen.MethodName;
        _imageSortOrder.Object.SetActive(_curSortType != SortType.None);
        _imageSortOrder.Sprite = _isCurAscending ? _imageAscendingRes : _imageDescendingRes;
    }

    /// <summary>
    /// The menu is hidden by its canvas group and stays active. All three values change together,
    /// so that an invisible menu takes no touches.
    /// </summary>
    public void ShowOptions(bool show) => (_cgOptionRoot.Alpha, _cgOptionRoot.Interactable, _cgOptionRoot.BlocksTouches) = (show ? 1 : 0, show, show);

    /// <summary>
    /// Interactable also serves as the record of whether the menu is open.
    /// </summary>
    public void ButtonMenuOnClick() => ShowOptions(!_cgOptionRoot.Interactable);

    public void ButtonOptionOnClick(UIAircraftTesselSortItem item)
    {
        ShowOptions(false);
        // Choosing the current type again flips the direction; a new type keeps the direction of
        // the last one.
        if (item.SortType == _curSortType)
            _isCurAscending = !_isCurAscending;
        _curSortType = item.SortType;
        // Must follow the changes above, since the saved number is built from the fields.
        SaveSortingMathod();
        Refresh(true);
    }

    public void SaveSortingMathod()
    {
        if (_saveType != SaveType.None)
            SaveManager.SetInt(GetSaveKey(), GetSortingMethodValue());
    }

    public SortType LoadSortingMethod(out bool ascending)
    {
        // Reverses GetSortingMethodValue: 41 gives type 4 (Type) and ascending, 50 gives type 5
        // (TotalDPS) and descending.
        int value = SaveManager.GetInt(GetSaveKey());
        ascending = value % 10 == 1;
        return (SortType)(value / 10);
    }

    public string GetSaveKey() => $"Sorting.Aircraft_{(int)_saveType}";

    /// <summary>
    /// The last digit is the direction and the rest is the type, so Star ascending is 21. The
    /// numbers of SortType are thus stored and must keep their meaning.
    /// </summary>
    public int GetSortingMethodValue() => (int)_curSortType * 10 + (_isCurAscending ? 1 : 0);

    protected override void OnCreated()
    {
        _btnMenu.Click.Add(ButtonMenuOnClick);
        foreach (UIAircraftTesselSortItem option in _optionList)
            option.Btn.Click.Add(() => ButtonOptionOnClick(option));
    }

    /// <summary>
    /// Closes the list whenever the menu is enabled, even if it was left open.
    /// </summary>
    protected override void OnEnabled() => ShowOptions(false);
}
