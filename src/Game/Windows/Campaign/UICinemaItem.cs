/*
 * Shows one story as a card and paints it to match its state. Assign is the entry: it stores the
 * ID, state and click handler, loads the content, then runs ShowProgress and UpdateEffects in that
 * order, because the second shows the unlock text that the first composes. A card assigned as
 * hidden takes no height and no touches until Show plays its timelines. SetClear later moves the
 * card to its final state without another Assign. A tap only passes the card to the stored
 * handler, which decides what happens.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A story in the list, as a postcard: locked, new, or already seen.</summary>
public sealed class UICinemaItem : Component
{
    /// <summary>
    /// The numeric order matters: UpdateEffects uses the value as an index into the effects array,
    /// so a new or moved state needs the same change in the template.
    /// </summary>
    public enum State
    {
        Locked,
        Unlocked,
        Clear,
    }

    private const long NotSeen = 810800020, Seen = 810800021;

    private static readonly Colour _silhouette = new(0.1f, 0.13f, 0.18f);

    [FromTemplate] private readonly UIText _titleTxt = null!;
    [FromTemplate] private readonly UIText _unlockTxt = null!;
    [FromTemplate] private readonly UIText _progressTxt = null!;
    [FromTemplate] private readonly SceneObject _progressBG = null!;
    [FromTemplate] private readonly UIImage _progress = null!;
    [FromTemplate] private readonly UIImage _char = null!;
    [FromTemplate] private readonly UIImage _bg = null!;
    [FromTemplate] private readonly UIStageReward _reward = null!;

    /// <summary>One object for each <see cref="State"/>.</summary>
    [FromTemplate] private readonly SceneObject[] _effects = null!;

    [FromTemplate] private readonly CanvasGroup _viewCanvas = null!;
    [FromTemplate] private readonly LayoutElement _layout = null!;
    [FromTemplate] private readonly UIButton _btn = null!;

    /// <summary>Has the timelines "Expand" and "ShowEffect".</summary>
    [FromTemplate] private readonly TimelineController _effect = null!;

    /// <summary>Paper and text of a locked card.</summary>
    [FromTemplate] private readonly SceneObject _sealed = null!;

    [FromTemplate] private readonly Colour _sealedInk = Colour.Black;

    private Func<UICinemaItem, Task>? _onClick;
    /// <summary>
    /// Title colour from the template, used again when the card isn't locked.
    /// </summary>
    private Colour _ink;

    public long ID { get; private set; }

    public State Status { get; private set; }

    /// <summary>What the player has to do to unlock the story.</summary>
    public string UnlockString { get; private set; } = "";

    /// <param name="show">False to hide the card until <see cref="Show"/>.</param>
    public void Assign(long id, State status, bool show, Func<UICinemaItem, Task> onClick)
    {
        // ID and status are stored first, since ShowProgress and UpdateEffects read them from the
        // properties and not from parameters.
        ID = id;
        Status = status;
        _onClick = onClick;
        // A hidden card stays in the layout with height 0, so its neighbours close up as if it
        // weren't there.
        _layout.PreferredHeight = show ? Rect.Height : 0;
        _viewCanvas.Alpha = show ? 1 : 0;
        _viewCanvas.BlocksTouches = show;
        ZCinemaContent content = ZContentManager.Assets.GetCinema(id);
        _titleTxt.Text = content.Name;
        if (ZentorDocument.Instance!.Stages.TryGetValue(id, out Design.Stage? stage))
            _reward.Assign(stage.FirstReward, status == State.Clear).Forget();
        ZUtility.SetCachedSprite(_char, content.CharacterImageAddr, setNativeSize: false).Forget();
        ZUtility.SetCachedSprite(_bg, content.BackgroundImageAddr, setNativeSize: false).Forget();
        ShowProgress(content.ProgressStages);
        UpdateEffects();
    }

    /// <summary>Lets the card appear between its neighbours.</summary>
    public async Task Show()
    {
        // The mask keeps the player from tapping while the list moves. The finally block lifts it
        // and lets the card take touches even if a timeline fails.
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            await _effect.Play("Expand");
            await _effect.Play("ShowEffect");
        }
        finally
        {
            _viewCanvas.BlocksTouches = true;
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    public void SetClear()
    {
        // The status changes before UpdateEffects reads it. Progress isn't computed again, because
        // an unlocked card already shows it as full.
        Status = State.Clear;
        _reward.SetClear(true);
        UpdateEffects();
        _effect.Play("Stamp").Forget();
    }

    protected override void OnCreated()
    {
        // Must run before the first UpdateEffects, which overwrites the title's colour and needs
        // this value to restore it.
        _ink = _titleTxt.Colour;
        // Registered once; the lambda reads the field at each tap, so a later Assign can change
        // the handler. Without one, a tap completes at once.
        _btn.Click.AddOnce(() => _onClick?.Invoke(this) ?? Task.CompletedTask);
    }

    /// <summary>
    /// Difficulties 1 to 3 map to consecutive text IDs: 1 gives the base ID, 3 gives the base ID
    /// plus 2. An unknown stage or another difficulty gives an empty text.
    /// </summary>
    private static string DifficultyOf(long stage) =>
        ZentorDocument.Instance!.Stages.TryGetValue(stage, out Design.Stage? row) && (int)row.Difficulty is >= 1 and <= 3 and var difficulty
            ? LocalizationManager.Get(ZDefine.LOCALIZATION_STAGE_DIFFICULTY_NORMAL + difficulty - 1) : "";

    private void ShowProgress(long[] stages)
    {
        // Leaves before the first stage is read and before the division by the length. The unlock
        // text then keeps its former value.
        if (stages.Length == 0)
        {
            Log.Error($"[UICinemaTesselGridItem] ProgressStages is empty:{ID}");
            return;
        }

        // Passed stages are counted only for a locked card; otherwise the bar is full. With 1 of 4
        // stages passed, a locked card shows "1/4" and a fill of 0.25, for which the cast to float
        // is needed.
        int done = Status == State.Locked ? stages.Count(stage => ZUtility.GetStageStatus(stage).Pass) : stages.Length;
        UnlockString = LocalizationManager.Format(ZDefine.LOCALIZATION_CINEMA_UNLOCK_STRING,
            DifficultyOf(stages[0]), ZContentManager.Assets.GetStage(stages[0]).Name);
        _progressTxt.Text = $"{done}/{stages.Length}";
        _progress.FillAmount = (float)done / stages.Length;
    }

    private void UpdateEffects()
    {
        bool locked = Status == State.Locked;
        for (int i = 0; i < _effects.Length; i++)
            _effects[i].SetActive(i == (int)Status);
        _progressBG.SetActive(locked);
        _unlockTxt.Text = locked ? UnlockString : LocalizationManager.Get(Status == State.Clear ? Seen : NotSeen);
        _titleTxt.Colour = _unlockTxt.Colour = locked ? _sealedInk : _ink;
        _char.Tint = locked ? _silhouette : Colour.White;
        _sealed.SetActive(locked);
    }
}
