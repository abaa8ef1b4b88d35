using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The crew with the player behind them, and what the flight taught them: all bars fill together.</summary>
public sealed class UIBattleResult_PilotExp : UIBattleResult_AnimatedPart
{
    private const float Raised = 84, BetweenTwo = 98;

    [FromTemplate] private readonly UIPilotExpItem _pilotItem = null!;
    [FromTemplate] private readonly SceneObject _pilotEmptyHint = null!;

    /// <summary>After a test flight: there were wingmen, but not the player's.</summary>
    [FromTemplate] private readonly SceneObject _pilotLentHint = null!;

    /// <summary>Behind the others, on something high.</summary>
    [FromTemplate] private readonly RectTransform _player = null!;

    /// <summary>What all of them stand before.</summary>
    [FromTemplate] private readonly UIImage _aircraft = null!;

    private readonly List<UIPilotExpItem> _pilots = [];
    private bool _started;
    private AudioSource? _audio;

    public void Assign(UIBattleResult_Context context)
    {
        _pilotItem.Object.SetActive(false);
        foreach (UIPilotExpItem old in _pilots)
            old.Object.Destroy();
        _pilots.Clear();
        if (UIBattleResult_Summary.SkinOf(context) is not 0 and var skin)
            UIBattleResult_Utility.SetAircraftSkin(_aircraft, skin);
        bool isLent = context.Stage.SubType == Design.StageSubType.TryOut;
        if (!isLent)
            foreach (CoreID id in context.WingmanID ?? [])
                if (id.ID != 0 && ZUtility.GetPilotData(id.ID) is { Entity: not null } pilot)
                    Add(pilot);
        _pilotEmptyHint.SetActive(_pilots.Count == 0 && !isLent);
        _pilotLentHint.SetActive(isLent);
        // Nobody's head is before the player's: of three the middle one would be.
        _player.AnchoredPosition = _pilots.Count == 0 ? Vector2.Zero : new Vector2(_pilots.Count % 2 == 0 ? 0 : -BetweenTwo, Raised);
    }

    /// <summary>Called by the part's timeline.</summary>
    [BoundInTemplate]
    public void UpdatePilotExpProgress(double time, double total)
    {
        if (!_started && _pilots.Count > 0)
        {
            _audio = AudioManager.PlaySound("CommonUI_calculatingLoop", Object, autoDestroy: false);
            if (_audio != null)
                _audio.Loops = true;
        }

        _started = true;
        foreach (UIPilotExpItem pilot in _pilots)
            pilot.Play(time, total);
        if (time >= total && _audio.OrNone() is { } sound)
            sound.Object.Destroy();
    }

    private void Add(ZPilotData pilot)
    {
        UIPilotExpItem item = _pilotItem.Copy();
        item.Setup(pilot);
        item.Object.SetActive(true);
        _pilots.Add(item);
    }
}
