using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// A pilot's experience after a flight. The bar fills from the old to the new value, level by level. The result calls <see cref="Setup"/>,
/// then <see cref="Play"/> for each step of its animation.
/// </summary>
public sealed class UIPilotExpItem : Component
{
    [FromTemplate] private readonly UIPilotUnit _pilotUnit = null!;
    [FromTemplate] private readonly UIText _expGainText = null!;
    [FromTemplate] private readonly UIImage _expProgressImage = null!;
    [FromTemplate] private readonly UIImage _expProgressTargetImage = null!;
    [FromTemplate] private readonly SceneObject _levelUp = null!;

    private long _currentLvExp;

    /// <summary>Experience for the current level; 0 at the last one that the pilot's stars allow.</summary>
    private long _currentLvExpTotal;

    private long _totalExpGain;
    private long _totalGained;
    private int _currentLv, _highestLv;
    private WingmanEntity? _new;

    /// <summary>Experience between two levels.</summary>
    public static long CalculateWingmanExpGain(long fromLv, long fromExp, long toLv, long toExp)
    {
        long sum = toExp - fromExp;
        for (; fromLv < toLv && ZPilotTraining.NeedOf(fromLv) is { } need; fromLv++)
            sum += need;
        return sum;
    }

    public void Setup(ZPilotData wingman)
    {
        _new = wingman.Entity ?? throw new ArgumentException($"pilot {wingman.DesignID} is only a preview");
        var before = GameData.GetData<ZBattlePreResultData?>(ZDefine.KEY_GAME_LAST_WINGMAN_LIST, null);
        if (before == null || !before.Wingmans.TryGetValue(_new.SerialNumber, out ZBattlePreResultData.Wingman old))
        {
            Log.Error($"[BattleResult] Wingman is not exist before battle: {_new.SerialNumber}");
            old = default;
        }

        _pilotUnit.SetGoFlag(UIPilotUnit.FLAG_NORMAL | UIPilotUnit.GoFlag.Name);
        _pilotUnit.Assign(wingman, "");
        _pilotUnit.AssignLevel(old.Lv);
        _currentLv = old.Lv;
        _currentLvExp = old.Exp;
        _totalGained = 0;
        _highestLv = ZentorDocument.Instance!.GameConfigs.GetPilotLevelMax(_new.Star);
        _totalExpGain = old.Lv < _highestLv ? CalculateWingmanExpGain(old.Lv, old.Exp, _new.Lv, _new.Exp) : 0;
        _currentLvExpTotal = NeedOf(old.Lv);
        _expGainText.Text = _totalExpGain > 0 ? "+0" : "";
        ShowBars();
    }

    /// <param name="time">Current time of the animation, from 0 to the total.</param>
    public void Play(double time, double total)
    {
        if (_totalExpGain < 1)
            return;
        long gained = total > 0 ? (long)MathF.Ceiling((float)(time / total * _totalExpGain)) : _totalExpGain;
        if (gained == _totalGained)
            return;
        _currentLvExp += gained - _totalGained;
        _totalGained = gained;
        // One level at each step, so that each is seen. The last step adds all that remain.
        while (_currentLvExpTotal > 0 && _currentLvExp >= _currentLvExpTotal)
        {
            PassLevel();
            if (time < total)
                break;
        }

        ShowBars();
        _expGainText.Text = "+" + NumberTexts.Grouped[_totalGained];
    }

    private void PassLevel()
    {
        _currentLvExp -= _currentLvExpTotal;
        _currentLv++;
        _pilotUnit.PlayLvEffect(_currentLv);
        _levelUp.SetActive(true);
        QVAnalytics.LogWingmanLevelUp(_new!.SerialNumber, QVAnalytics.LevelUpSourceType.Missions);
        _currentLvExpTotal = NeedOf(_currentLv);
    }

    private long NeedOf(int level) => level < _highestLv ? ZPilotTraining.NeedOf(level) ?? 0 : 0;

    private void ShowBars()
    {
        _expProgressImage.FillAmount = ShareOf(_currentLvExp);
        _expProgressTargetImage.FillAmount = ShareOf(_currentLvExp + _totalExpGain - _totalGained);
    }

    /// <summary>Share of the bar; full at the last level.</summary>
    private float ShareOf(long exp) => _currentLvExpTotal < 1 ? 1 : (float)exp / _currentLvExpTotal;
}
