/*
 * Lets the player pick one of several options and hands the pick to the opener's action. Enabling
 * the window restores the last confirmed option through OptionOnClick, the same path that a click
 * takes, so highlight and _selectedOptionIndex stay in step. Only confirming saves the choice;
 * closing the window drops it.
 */
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Offers three ways to fill the fleet automatically.</summary>
public sealed class UIFormationAutoWindow : UIGenericWindow
{
    /// <summary>
    /// The values are both positions in _uiOptions and the number that is saved, so renumbering
    /// them would change what an existing save selects.
    /// </summary>
    public enum AutoType
    {
        Balance = 0,
        Defence = 1,
        Attack = 2,
    }

    public sealed class UIOption
    {
        public UIButton Btn = null!;
        public UIImage BtnImage = null!;
        public SceneObject GoCheckUnselected = null!;
        public SceneObject GoCheckSelected = null!;
    }

    private const float SelectedAlpha = 0.5f, OtherAlpha = 0.1f;

    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    /// <summary>In the order of <see cref="AutoType"/>.</summary>
    [FromTemplate] private readonly UIOption[] _uiOptions = null!;

    private int _selectedOptionIndex;
    private Action<AutoType>? _confirmOnClickAction;

    public void SetConfirmAction(Action<AutoType> action) => _confirmOnClickAction = action;

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(Close);
        _btnConfirm.Click.Add(ButtonConfirmOnClick);
        for (int i = 0; i < _uiOptions.Length; i++)
        {
            // Each handler needs its own copy: the loop variable is shared, and after the loop it
            // equals the array's length.
            int index = i;
            _uiOptions[i].Btn.Click.Add(() => OptionOnClick(index));
        }
    }

    protected override void OnWindowEnable() => OptionOnClick(SaveManager.GetInt(ZDefine.KEY_AUTO_FORMATION));

    private void OptionOnClick(int index)
    {
        _selectedOptionIndex = index;
        for (int i = 0; i < _uiOptions.Length; i++)
        {
            _uiOptions[i].BtnImage.Alpha = i == index ? SelectedAlpha : OtherAlpha;
            _uiOptions[i].GoCheckSelected.SetActive(i == index);
            _uiOptions[i].GoCheckUnselected.SetActive(i != index);
        }
    }

    /// <summary>
    /// Saves first, then runs the action and closes. Without an action the choice is still saved,
    /// but the window stays open.
    /// </summary>
    private Task ButtonConfirmOnClick()
    {
        SaveManager.SetInt(ZDefine.KEY_AUTO_FORMATION, _selectedOptionIndex);
        if (_confirmOnClickAction == null)
            return Task.CompletedTask;
        _confirmOnClickAction((AutoType)_selectedOptionIndex);
        return Close();
    }
}
