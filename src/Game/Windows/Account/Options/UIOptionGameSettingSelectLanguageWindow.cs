/*
 * Lets the player mark a language and applies it after a question. OnWindowAwake builds one row
 * for each language, OnWindowEnable marks the current one, and taps on rows come back through
 * refreshButton. Agreeing to the question stores the key and restarts the game; until then a tap
 * changes just the marks and the button.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Lists all languages of the text table. Choosing another one restarts the game.</summary>
public sealed class UIOptionGameSettingSelectLanguageWindow : UIGenericWindow
{
    /// <summary>Text with the language's own name.</summary>
    public const long LanguageNames = ZDefine.LOCALIZATION_LANGUAGE_NAME;

    private const long ChangeTitle = ZDefine.LOCALIZATION_OPTION_GAMESETTING_CHANGED_LANGUAGE;
    private const long ChangeQuestion = ZDefine.LOCALIZATION_OPTION_GAMESETTING_APPLICATION_RESTART;

    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;
    [FromTemplate] private readonly RectTransform _scrollViewRectTransform = null!;
    [FromTemplate] private readonly Template _scrollViewTemplate = null!;

    private readonly List<UIOptionGameSettingItem> _LanguageItems = [];
    private readonly List<string> _LanguageList = [];
    private Action<long>? _onClickAction;
    private int _CurrentLanguage; // index of the row that is marked
    private int _SelectedLanguage; // index of the language that the game speaks now

    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    [BoundInTemplate]
    public void ButtonConfirmOnClick() => ZUtility.Ask(new UIMessageWindow.MessageCmd
    {
        DisplayStyle = UIMessageWindow.DisplayStyle.Warning,
        Title = LocalizationManager.Get(ChangeTitle),
        Msg = LocalizationManager.Get(ChangeQuestion),
        ActionConfirm = ButtonChangeLanguageConfirmOnClick,
    }).Forget();

    protected override void OnWindowAwake()
    {
        foreach ((string code, string name) in LocalizationManager.GetStrings(LanguageNames))
        {
            UIOptionGameSettingItem item = _scrollViewTemplate.Instantiate<UIOptionGameSettingItem>(_scrollViewRectTransform.Object);
            item.Assign(name);
            // The count before Add is the place that the row is about to take, so its index fits
            // both lists: the first row gets 0, the second 1.
            item.SetOnClickAction(_LanguageItems.Count, refreshButton);
            _LanguageItems.Add(item);
            _LanguageList.Add(code);
        }
    }

    protected override void OnWindowEnable()
    {
        // -1 when the stored key isn't in the list. Then no row is marked and the button stays off
        // until a row is tapped.
        _SelectedLanguage = _LanguageList.IndexOf(ZOptionSetting.Instance.LanguageKey);
        refreshButton(_SelectedLanguage);
    }

    private void refreshButton(long index)
    {
        _CurrentLanguage = (int)index;
        // With language 1 in use, a tap on row 2 turns the button on, and a tap back on row 1
        // turns it off.
        _ButtonConfirm.Interactable = _CurrentLanguage != _SelectedLanguage;
        for (int i = 0; i < _LanguageItems.Count; i++)
            _LanguageItems[i].Assign(pressed: i == _CurrentLanguage);
    }

    private void ButtonChangeLanguageConfirmOnClick()
    {
        // Runs before the key changes, so the callback still finds the old language in the
        // settings.
        _onClickAction?.Invoke(0);
        ZOptionSetting.Instance.LanguageKey = _LanguageList[_CurrentLanguage];
        ZUtility.RestartGame();
    }
}
