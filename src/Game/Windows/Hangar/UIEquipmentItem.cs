using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>One of an aircraft's six parts, with a step for each of its levels.</summary>
public sealed class UIEquipmentItem : Component
{
    [FromTemplate] private readonly EAirplaneEquipmentType _eType = EAirplaneEquipmentType.EAirplaneEquipmentType_Engine;
    [FromTemplate(Optional = true)] private readonly UIButton? _btn = null;
    [FromTemplate] private readonly UIImage[] _steps = null!;

    // Each carries the looks of a step.
    [FromTemplate] private readonly UIImage _resUpdatedIcon = null!;
    [FromTemplate] private readonly UIImage _resUpgradableIcon = null!;
    [FromTemplate] private readonly UIImage _resUnupdatedIcon = null!;
    [FromTemplate] private readonly UIImage _resFullUpgradedIcon = null!;

    [FromTemplate(Optional = true)] private readonly SceneObject? _goSelectedCheckRoot = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goSelectedArrowRoot = null;
    [FromTemplate] private readonly float _selectedEffectDuration = 0.5f;
    [FromTemplate] private readonly float _selectedEffectEndAlpha = 0.25f;

    private ZAircraftData? _data;
    private Tween? _tweenSelectedEffect;
    private UIImage? _imageSelectedStep;

    /// <summary>Null where the part is only shown.</summary>
    public UIButton? Btn => _btn;

    /// <summary>Shown by the window for the part that is chosen.</summary>
    public SceneObject? GoSelectedCheckRoot => _goSelectedCheckRoot;

    /// <summary>Where an arrow to this part points.</summary>
    public SceneObject? GoSelectedArrowRoot => _goSelectedArrowRoot;

    public void Assign(ZAircraftData? data)
    {
        _data = data;
        Refresh();
    }

    public void Refresh()
    {
        int reached = _data?.GetEquipmentLevel(_eType) ?? 0;
        for (int i = 0; i < _steps.Length; i++)
        {
            UIImage looks = _data?.Entity == null ? _resUpdatedIcon
                : i < reached ? _data.GetAllSlotCount(_eType, i + 1) == _data.GetFilledSLotCount(_eType, i + 1) ? _resFullUpgradedIcon : _resUpdatedIcon
                : i == reached ? _resUpgradableIcon : _resUnupdatedIcon;
            _steps[i].Sprite = looks.Sprite;
            _steps[i].Colour = looks.Colour.WithAlpha(_steps[i] == _imageSelectedStep ? _steps[i].Alpha : 1);
        }
    }

    /// <summary>The step of that level fades back and forth.</summary>
    public void StartSelectedEffectTween(int equipmentLv)
    {
        if (equipmentLv >= 1 && equipmentLv <= _steps.Length)
            PlayTween(_steps[equipmentLv - 1]);
    }

    public void PlayTween(UIImage image)
    {
        StopSelectedEffectTween();
        _imageSelectedStep = image;
        _tweenSelectedEffect = image.FadeTo(_selectedEffectEndAlpha, _selectedEffectDuration).Unscaled().Repeat(thereAndBack: true);
    }

    public void StopSelectedEffectTween()
    {
        _tweenSelectedEffect?.Kill();
        _tweenSelectedEffect = null;
        SetImageAlpha(_imageSelectedStep, 1);
        _imageSelectedStep = null;
    }

    public void SetImageAlpha(UIImage? image, float alpha)
    {
        if (image != null)
            image.Alpha = alpha;
    }

    protected override void OnDisabled() => StopSelectedEffectTween();
}
