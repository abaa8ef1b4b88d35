using System.Globalization;
using System.Numerics;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// One of the leader's talents, as an instrument. The green needle shows points that the player is trying out, the amber one those that are
/// saved.
/// </summary>
public sealed class UILeaderTrainItem : Component
{
    public enum TrainType
    {
        ShootingTechnique,
        CriticalProb,
        CriticalMultiplier,
    }

    /// <summary>The highest level. The first one needs no point.</summary>
    private const int MaxLevel = 50;

    /// <summary>Angle in degrees from the middle to either end of the scale.</summary>
    private const float Swing = 135;

    private const float NeedleSeconds = 0.35f;

    [FromTemplate] private readonly TrainType _TrainType = 0;
    [FromTemplate] private readonly UIButton _button = null!;
    [FromTemplate] private readonly UIText _textCurrentLevel = null!;
    [FromTemplate] private readonly UIText _texUpLevelEffectValue = null!;
    [FromTemplate] private readonly UIEffectPlayer _uiEffectPlayer = null!;

    /// <summary>Glow around the button while there are points to spend.</summary>
    [FromTemplate] private readonly SceneObject _GameObjectEffectPlayerEnable = null!;

    [FromTemplate] private readonly UIImage _needle = null!;
    [FromTemplate] private readonly UIImage _needleNext = null!;
    [FromTemplate] private readonly Colour _textCurrentLevelColor = Colour.Parse("#2080D0");
    [FromTemplate] private readonly Colour _better = Colour.White;

    private Func<bool>? _onClickFunc;
    private Action? _onClickAction;
    private int _currentLevel;

    /// <summary>Number of points that the player is trying out.</summary>
    public int TrainingLevel { get; private set; }

    /// <summary>True when no more points can be added.</summary>
    public bool IsAtTop => _currentLevel + 1 >= MaxLevel;

    private int Level => _currentLevel + TrainingLevel + 1;

    /// <param name="mayTrain">True when there is another point to spend.</param>
    /// <param name="trained">Called when a point was added.</param>
    public void SetOnClick(Func<bool> mayTrain, Action trained)
    {
        _onClickFunc = mayTrain;
        _onClickAction = trained;
    }

    /// <param name="points">Number of saved points.</param>
    public void Assign(int points)
    {
        _currentLevel = points;
        TrainingLevel = 0;
        Refresh();
    }

    public void Reset()
    {
        TrainingLevel = 0;
        Refresh();
    }

    public void SetEffectEnablePlay(bool enable)
    {
        _button.Interactable = enable;
        _GameObjectEffectPlayerEnable.SetActive(enable && Level < MaxLevel);
    }

    public void setEffectPlay() => _uiEffectPlayer.Play();

    protected override void OnCreated() => _button.Click.Add(() =>
    {
        if (Level >= MaxLevel || _onClickFunc?.Invoke() != true)
            return;
        TrainingLevel++;
        Refresh();
        _onClickAction?.Invoke();
    });

    private static float AngleOf(int level) => Swing - (float)level / MaxLevel * 2 * Swing;

    private void Refresh()
    {
        bool tried = TrainingLevel > 0;
        _textCurrentLevel.Text = $"{Level}";
        _textCurrentLevel.Colour = tried ? _better : _textCurrentLevelColor;
        _texUpLevelEffectValue.Text = ValueOf(Level);
        _texUpLevelEffectValue.Colour = tried ? _better : Colour.White;
        _button.Object.SetActive(Level < MaxLevel);
        _needleNext.Object.SetActive(tried);
        Turn(_needleNext, Level);
        Turn(_needle, _currentLevel + 1);
    }

    private static void Turn(UIImage needle, int level) =>
        needle.Transform.TurnTo(new Vector3(0, 0, AngleOf(level)), NeedleSeconds).Unscaled();

    private string ValueOf(int level)
    {
        BattleConfig config = ZentorDocument.Instance!.BattleConfigs;
        double more = level - 1;
        return _TrainType switch
        {
            TrainType.CriticalMultiplier => Percent((config.PlayerMinCM + config.PlayerCMGrowing * more) * 100 + 100, "N0"),
            TrainType.CriticalProb => Percent((config.PlayerMinCP + config.PlayerCPGrowing * more) * 100, "0.##"),
            _ => Percent(ZPilotData.DamageOf(config.PlayerMinST + Math.Max(config.PlayerSTGrowing * more, 0)) * 100 + 100, "N0"),
        };

        static string Percent(double value, string format) =>
            Math.Round((float)value, 2, MidpointRounding.AwayFromZero).ToString(format, CultureInfo.InvariantCulture) + "%";
    }
}
