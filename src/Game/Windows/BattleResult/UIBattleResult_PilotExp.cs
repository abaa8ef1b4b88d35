using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The pilots of the fleet, and the experience that they have gained. All bars fill at the same time.</summary>
public sealed class UIBattleResult_PilotExp : UIBattleResult_AnimatedPart
{
    private const float Raised = 84, BetweenTwo = 98;

    [FromTemplate] private readonly UIPilotExpItem _pilotItem = null!;
    [FromTemplate] private readonly SceneObject _pilotEmptyHint = null!;

    /// <summary>Hint after a test flight, whose pilots were lent.</summary>
    [FromTemplate] private readonly SceneObject _pilotLentHint = null!;

    /// <summary>The player's picture, behind the pilots and higher.</summary>
    [FromTemplate] private readonly RectTransform _player = null!;

    /// <summary>Picture of the aircraft in the background.</summary>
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
        // With an odd number of pilots the player's picture is moved aside, or the middle pilot would cover it.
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
