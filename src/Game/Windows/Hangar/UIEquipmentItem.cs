using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A part of an aircraft, with all its levels.</summary>
public sealed class UIEquipmentItem : Component
{
    [FromTemplate] private readonly EAirplaneEquipmentType _eType = EAirplaneEquipmentType.EAirplaneEquipmentType_Engine;
    [FromTemplate(Optional = true)] private readonly UIButton? _btn = null;

    /// <summary>Marks of the levels, from the first up.</summary>
    [FromTemplate] private readonly UIImage[] _steps = null!;

    [FromTemplate] private readonly Colour _updated = default;
    [FromTemplate] private readonly Colour _upgradable = default;
    [FromTemplate] private readonly Colour _unupdated = default;

    /// <summary>Colour of a level whose slots are all filled.</summary>
    [FromTemplate] private readonly Colour _fullUpgraded = default;

    [FromTemplate(Optional = true)] private readonly SceneObject? _goSelectedCheckRoot = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goSelectedArrowRoot = null;
    [FromTemplate(Optional = true)] private readonly UIReadySign? _ready = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _fits = null;
    [FromTemplate] private readonly float _selectedEffectDuration = 0.5f;
    [FromTemplate] private readonly float _selectedEffectEndAlpha = 0.3f;

    private ZAircraftData? _data;
    private Tween? _tweenSelectedEffect;
    private UIImage? _imageSelectedStep;

    public EAirplaneEquipmentType Type => _eType;

    public UIButton? Btn => _btn;

    public SceneObject? GoSelectedCheckRoot => _goSelectedCheckRoot;

    public SceneObject? GoSelectedArrowRoot => _goSelectedArrowRoot;

    /// <summary>Sign that a component can be installed.</summary>
    public SceneObject? Fits => _fits;

    public void Assign(ZAircraftData data)
    {
        _data = data;
        Refresh();
    }

    public void Refresh()
    {
        if (_data is not { } data)
            return;
        _ready?.Assign(data, [_eType]);
        int reached = data.Entity == null ? _steps.Length : data.GetEquipmentLevel(_eType);
        for (int i = 0; i < _steps.Length; i++)
        {
            bool full = data.Entity != null && i < reached && data.GetAllSlotCount(_eType, i + 1) == data.GetFilledSLotCount(_eType, i + 1);
            _steps[i].Colour = full ? _fullUpgraded : i < reached ? _updated : i == reached ? _upgradable : _unupdated;
        }
    }

    /// <summary>Lets the mark of a level blink.</summary>
    public void StartSelectedEffectTween(int equipmentLv) => PlayTween(_steps[equipmentLv - 1]);

    public void PlayTween(UIImage image)
    {
        StopSelectedEffectTween();
        _imageSelectedStep = image;
        _tweenSelectedEffect = Tween.To(() => image.Colour.A, SetImageAlpha, _selectedEffectEndAlpha, _selectedEffectDuration, image)
            .Repeat(thereAndBack: true).Unscaled();
    }

    public void StopSelectedEffectTween()
    {
        _tweenSelectedEffect?.Kill();
        SetImageAlpha(1);
    }

    protected override void OnDisabled() => StopSelectedEffectTween();

    private void SetImageAlpha(float alpha)
    {
        if (_imageSelectedStep.Exists())
            _imageSelectedStep.Colour = _imageSelectedStep.Colour with { A = alpha };
    }
}
