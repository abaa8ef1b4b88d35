using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// The player's experience bar fills from its old to its new value. At each new level it stops until the player has closed the
/// congratulation.
/// </summary>
public sealed class UIBattleResult_UserExp : UIBattleResult_AnimatedPart
{
    private const float LevelSeconds = 0.15f;

    /// <summary>Experience that hasn't been added yet.</summary>
    [FromTemplate] private readonly UIText _expGainText = null!;

    [FromTemplate] private readonly UIText _expCurrentText = null!;
    [FromTemplate] private readonly UIText _expLVText = null!;
    [FromTemplate] private readonly UIImage _expProgressImage = null!;

    /// <summary>Shows where the bar will stop at this level.</summary>
    [FromTemplate] private readonly UIImage _expProgressTargetImage = null!;

    [FromTemplate] private readonly UILevelUpCongratulationWindow _levelUpCongratulation = null!;
    [FromTemplate] private readonly float _expFillDuration = 2;

    private int _curLv;
    private int _curLvEnergy;
    private int _curLvEnergyCap;
    private long _currentLvExp;

    /// <summary>Experience for the current level; 0 at the last one.</summary>
    private long _currentLvExpTotal;

    private long _totalExpGain;
    private bool _isHurried;

    public void Assign(UIBattleResult_Context context)
    {
        Account account = ZClient.Account!;
        _curLv = GameData.GetData(ZDefine.KEY_GAME_LAST_ACCOUNT_LV, 0);
        _currentLvExp = GameData.GetData(ZDefine.KEY_GAME_LAST_ACCOUNT_EXP, 0);
        // Only energy that was a reward for the level counts, not the energy that grew back during the flight.
        _curLvEnergy = account.ActionPoint - (int)ZentorDocument.Instance!.GameConfigs.Level2ActionPointMax
            .Where(row => row.Level > _curLv && row.Level <= account.Level).Sum(row => row.LevelUp);
        _curLvEnergyCap = GameData.GetData(ZDefine.KEY_GAME_LAST_ENERGY_CAP, 0);
        _currentLvExpTotal = ZUtility.GetPlayerExpNeeded(_curLv) ?? 0;
        _totalExpGain = account.Exp - _currentLvExp;
        for (int level = _curLv; level < account.Level && ZUtility.GetPlayerExpNeeded(level) is { } needed; level++)
            _totalExpGain += needed;
        _expLVText.Text = $"{_curLv}";
        ShowBars();
    }

    public override async Task Animate(UIBattleResult_Context context)
    {
        await base.Animate(context);
        AudioManager.PlaySound("BattleUI_panel");
        await ShowExpEffect();
        new ZentorEventStageResultPage1Args().SendEvent();
    }

    /// <summary>Fills the bar at once. A press that is meant for a new level's card changes nothing.</summary>
    internal void Hurry() => _isHurried |= !_levelUpCongratulation.Object.ActiveSelf;

    internal bool DismissCongratulation()
    {
        if (!_levelUpCongratulation.Object.ActiveInHierarchy)
            return false;
        _levelUpCongratulation.ButtonCloseOnClick();
        return true;
    }

    private async Task ShowExpEffect()
    {
        AudioSource? sound = AudioManager.PlaySound("CommonUI_calculatingLoop", Object, autoDestroy: false);
        if (sound != null)
            sound.Loops = true;
        float rate = _totalExpGain / _expFillDuration;
        while (_totalExpGain > 0)
        {
            long step = _isHurried ? _totalExpGain : Math.Clamp((long)MathF.Round(Time.RealDelta * rate), 1, _totalExpGain);
            long left = _currentLvExpTotal - _currentLvExp;
            // Stops at the account's level, because rows that require no experience would raise the level endlessly.
            bool passes = step >= left && _curLv < ZClient.Account!.Level;
            if (passes)
            {
                step = Math.Clamp(left, 0, _totalExpGain);
                sound?.Pause();
                await LevelUpCongratulation();
                sound?.Play();
            }

            _currentLvExp += step;
            _totalExpGain -= step;
            if (passes)
            {
                _currentLvExp = 0;
                _currentLvExpTotal = ZUtility.GetPlayerExpNeeded(++_curLv) ?? _currentLvExpTotal;
                DoLvEffect(_curLv).Forget();
            }

            ShowBars();
            await Wait.NextFrame(Disabled);
        }

        if (sound != null)
            AudioManager.FadeOutMusic(sound, null).OnComplete(() => sound.Object.Destroy());
    }

    private async Task LevelUpCongratulation()
    {
        Design.Level2AP? next = ZentorDocument.Instance!.GameConfigs.Level2ActionPointMax.LastOrDefault(row => row.Level <= _curLv + 1);
        int cap = (int)(next?.MaximumActionPoint ?? _curLvEnergyCap), energy = _curLvEnergy + (int)(next?.LevelUp ?? 0);
        _levelUpCongratulation.Object.SetActive(true);
        _levelUpCongratulation.Assign(_curLv, _curLvEnergyCap, cap, _curLvEnergy, energy).Forget();
        // A flight by express can bring several levels.
        _curLvEnergyCap = cap;
        _curLvEnergy = energy;
        new ZentorEventPlayerLevelUpArgs().SendEvent();
        QVAnalytics.LogPlayerLevelUp();
        await Wait.While(() => _levelUpCongratulation.Object.ActiveSelf, Disabled);
    }

    private async Task DoLvEffect(int level)
    {
        await _expLVText.Rect.ScaleTo(1.3f, LevelSeconds).Unscaled().Task;
        _expLVText.Text = $"{level}";
        _expLVText.Rect.ScaleTo(1, LevelSeconds).Unscaled();
    }

    private void ShowBars()
    {
        _expGainText.Text = _totalExpGain > 0 ? "+" + NumberTexts.Grouped[_totalExpGain] : "";
        _expCurrentText.Text = _currentLvExpTotal > 0
            ? $"{NumberTexts.Grouped[_currentLvExp]}/ {NumberTexts.Grouped[_currentLvExpTotal]}" : "";
        _expProgressImage.FillAmount = ShareOf(_currentLvExp);
        _expProgressTargetImage.FillAmount = ShareOf(_currentLvExp + _totalExpGain);
    }

    /// <summary>Share of the bar; full at the last level.</summary>
    private float ShareOf(long exp) => _currentLvExpTotal < 1 ? 1 : Math.Clamp((float)exp / _currentLvExpTotal, 0, 1);
}
