/*
 * Lets developers read and change the steering, the pause delay and the graphics quality of a
 * running battle. Initialize connects the menu to the battle, sets the sliders' ranges and brings
 * in the saved values, or saves the battle's own when there are none. From then on each slider
 * event goes through Change, which applies the value, refreshes the texts and saves. What is saved
 * is read back from the battle and not from the sliders, so the battle's objects hold the truth
 * and the sliders only follow.
 */
using System.Globalization;
using System.Text.Json;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.BattleView;

/// <summary>
/// Sliders with which developers tune the steering while they fly. Values apply at once and are kept for the next flight. Players never see
/// it: only the workbench adds it to a battle.
/// </summary>
public sealed class ZDebugMenuBehaviour : Component
{
    private const string Key = "Zentor_DebugSettings";
    /// <summary>
    /// Upper ends of the smoothing and delay sliders. Initialize sets no lower end for these two.
    /// </summary>
    private const float MostSmooth = 0.15f, MostDelay = 2;

    /// <summary>
    /// System.Text.Json skips public fields unless told otherwise. Reading and writing share these
    /// options, so that what is saved can be read back.
    /// </summary>
    private static readonly JsonSerializerOptions _fields = new() { IncludeFields = true };

    /// <summary>The sliders. Hidden until the menu's button is pressed.</summary>
    [FromTemplate] private readonly SceneObject _panel = null!;

    /// <summary>Button to the lobby. Hidden when the battle was started without one.</summary>
    [FromTemplate] private readonly SceneObject _exit = null!;

    /// <summary>A switch: 0 or 1.</summary>
    [FromTemplate] private readonly UISlider m_FixedVerticalToggle = null!;

    [FromTemplate] private readonly UISlider m_FixedYSlider = null!;
    [FromTemplate] private readonly UISlider m_MoveSmoothSlider = null!;
    [FromTemplate] private readonly UISlider m_PauseDelaySlider = null!;
    [FromTemplate] private readonly UISlider m_QualitySlider = null!;
    [FromTemplate] private readonly UIText m_FixedYText = null!;
    [FromTemplate] private readonly UIText m_MoveSmoothText = null!;
    [FromTemplate] private readonly UIText m_PauseDelayText = null!;
    [FromTemplate] private readonly UIText m_QualityText = null!;

    /// <summary>
    /// Null until Initialize has run; Change takes that as the sign to ignore slider events.
    /// </summary>
    private ZPlayerMoveBehaviour m_PlayerMoveBehaviour = null!;
    private ZMenuBehaviour m_MenuBehaviour = null!;

    /// <summary>The saved values; all zero when nothing was saved.</summary>
    public static ZDebugSettings Prefs
    {
        get => SaveManager.GetString(Key) is { Length: > 0 } text ? JsonSerializer.Deserialize<ZDebugSettings>(text, _fields) : default;
        set
        {
            SaveManager.SetString(Key, JsonSerializer.Serialize(value, _fields));
            SaveManager.Save();
        }
    }

    /// <summary>Applies the saved values to a battle that is ready to start.</summary>
    public void Initialize(ZPlayerMoveBehaviour move, ZMenuBehaviour menu)
    {
        m_PlayerMoveBehaviour = move;
        m_MenuBehaviour = menu;
        float half = move.MoveCollider.Size.Y / 2;
        // The fixed height may lie anywhere within the move collider's height, measured from the
        // middle: a height of 10 gives -5 to 5.
        m_FixedYSlider.Min = -half;
        m_FixedYSlider.Max = half;
        m_MoveSmoothSlider.Max = MostSmooth;
        m_PauseDelaySlider.Max = MostDelay;
        AssignFromPrefsOrEnvironment();
        ShowValues();
        _exit.SetActive(ModuleManager.Instance != null);
        Hide();
    }

    [BoundInTemplate]
    public void Show() => _panel.SetActive(true);

    [BoundInTemplate]
    public void Hide() => _panel.SetActive(false);

    /// <summary>
    /// Does nothing without a module manager, the same condition under which Initialize hides the
    /// button.
    /// </summary>
    [BoundInTemplate]
    public void Exit() => ModuleManager.Instance?.LoadModule(ZDefine.MODULE_LOBBY);

    /// <summary>
    /// Reads the values now in force. Smoothing counts as 0 while there is no controller.
    /// </summary>
    public ZDebugSettings GetSettingsFromEnvironment() => new()
    {
        FixedY = m_PlayerMoveBehaviour.UseFixedY,
        FixedYPosition = m_PlayerMoveBehaviour.FixedPosition.Y,
        MoveSmooth = m_PlayerMoveBehaviour.Controller?.SmoothTime ?? 0f,
        PauseDelay = m_MenuBehaviour.ShowDelay,
        Quality = (int)Graphics.Quality,
    };

    [BoundInTemplate]
    public void OnFixedVerticalToggleChanged(float value) => Change(() => m_PlayerMoveBehaviour.UseFixedY = value > 0);

    [BoundInTemplate]
    public void OnFixedYSliderChanged(float value) =>
        Change(() => m_PlayerMoveBehaviour.FixedPosition = m_PlayerMoveBehaviour.FixedPosition with { Y = value });

    [BoundInTemplate]
    public void OnMoveSmoothSliderChanged(float value) => Change(() => SetSmooth(value));

    [BoundInTemplate]
    public void OnPauseDelaySliderChanged(float value) => Change(() => m_MenuBehaviour.ShowDelay = value);

    [BoundInTemplate]
    public void OnQualitySliderChanged(float value) => Change(() => Graphics.Quality = (Quality)MathF.Round(value));

    private void AssignFromPrefsOrEnvironment()
    {
        ZDebugSettings settings = Prefs;
        // All zeros stand for nothing saved. The battle's present values then become the first
        // saved ones, and nothing needs to be applied.
        if (settings.Equals(default(ZDebugSettings)))
        {
            Prefs = settings = GetSettingsFromEnvironment();
        }
        else
        {
            m_PlayerMoveBehaviour.FixedPosition = m_PlayerMoveBehaviour.FixedPosition with { Y = settings.FixedYPosition };
            m_PlayerMoveBehaviour.UseFixedY = settings.FixedY;
            SetSmooth(settings.MoveSmooth);
            m_MenuBehaviour.ShowDelay = settings.PauseDelay;
            Graphics.Quality = (Quality)settings.Quality;
        }

        // The values are already in force here, so the sliders move without events; otherwise each
        // would go through Change and save again.
        m_FixedVerticalToggle.SetWithoutEvent(settings.FixedY ? 1 : 0);
        m_FixedYSlider.SetWithoutEvent(settings.FixedYPosition);
        m_MoveSmoothSlider.SetWithoutEvent(settings.MoveSmooth);
        m_PauseDelaySlider.SetWithoutEvent(settings.PauseDelay);
        m_QualitySlider.SetWithoutEvent(settings.Quality);
    }

    /// <summary>
    /// The smoothing belongs to the controller; without one the value is dropped.
    /// </summary>
    private void SetSmooth(float seconds)
    {
        if (m_PlayerMoveBehaviour.Controller is { } controller)
            controller.SmoothTime = seconds;
    }

    private void Change(Action change)
    {
        if (m_PlayerMoveBehaviour == null)
            return; // the sliders are still being set up from their template
        // The order matters: the change must be in force before the settings are read back from
        // the battle, or the old value would be saved.
        change();
        ShowValues();
        Prefs = GetSettingsFromEnvironment();
    }

    private void ShowValues()
    {
        m_FixedYText.Text = Figure(m_FixedYSlider.Value);
        m_MoveSmoothText.Text = Figure(m_MoveSmoothSlider.Value);
        m_PauseDelayText.Text = Figure(m_PauseDelaySlider.Value);
        // Rounded as in OnQualitySliderChanged, so that the text names the level that is applied:
        // 1.6 shows level 2.
        m_QualityText.Text = $"{(Quality)MathF.Round(m_QualitySlider.Value)}";

        // At most two decimals, with a point in every culture: 0.1 gives "0.1" and 2 gives "2".
        static string Figure(float value) => value.ToString("0.##", CultureInfo.InvariantCulture);
    }
}
