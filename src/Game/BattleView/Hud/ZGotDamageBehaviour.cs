using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Damage as a number over the battle. It takes up the hits that its target gets while it stays, then drifts away. It is
/// moved here and not by tweens: there are many, and they may not make garbage.
/// </summary>
public sealed class ZGotDamageBehaviour : Component, IFlyweightItem<ZGotDamageBehaviour>, IUpdated
{
    private const float GrownFrom = 0.55f;

    private LinkedListNode<ZGotDamageBehaviour>? _UsingNode;
    private FlyweightPool<ZGotDamageBehaviour>? _pool;
    private ZEntity? _target;
    private Fixed64 _sum;
    private Vector3 _from;
    private float _age;
    private float _punch;
    private Colour _colour;

    [FromTemplate(Optional = true)]
    public ZGotDamageAnimArg m_Arguments { get; set; } = new();

    [FromTemplate]
    public UIText m_TextComponent { get; set; } = null!;

    [FromTemplate]
    public CanvasGroup Group { get; set; } = null!;

    /// <summary>Once a critical hit is among those added up.</summary>
    public Colour CriticalColour { get; set; } = Colour.Parse("#FFE08A");

    /// <summary>For what hits the player.</summary>
    public Colour OwnColour { get; set; } = Colour.Parse("#FF5A4F");

    public LinkedListNode<ZGotDamageBehaviour> UsingNode => _UsingNode ??= new LinkedListNode<ZGotDamageBehaviour>(this);

    public void Assign(ZEntity target, ZDamage damage, FlyweightPool<ZGotDamageBehaviour>? pool)
    {
        Object.SetActive(true);
        _pool = pool;
        _target = target;
        _sum = damage.Value;
        _age = 0;
        _from = Transform.LocalPosition;
        Group.Alpha = 1;
        m_TextComponent.Colour = target.Tags.Any(ZTags.LEAD | ZTags.WINGMAN) ? OwnColour : _colour;
        ShowSum();
    }

    /// <summary>False when the number is on its way out or belongs to another target by now.</summary>
    public bool TryAdd(ZEntity target, ZDamage damage)
    {
        if (_target != target || _age >= m_Arguments.holdDuration)
            return false;
        _sum += damage.Value;
        if (damage.Modifier.Any(DamageModifiers.Critical))
            m_TextComponent.Colour = CriticalColour;
        ShowSum();
        return true;
    }

    /// <summary>Its target is gone before anybody has read it.</summary>
    public bool Dismiss(ZEntity target)
    {
        if (_target != target)
            return false;
        _age = MathF.Max(_age, m_Arguments.holdDuration + m_Arguments.fadeOutDuration * 0.6f);
        return true;
    }

    public void Update()
    {
        _age += Time.Delta;
        _punch += Time.Delta;
        float grown = m_Arguments.characterEasing.At(_punch / m_Arguments.characterDuration);
        Transform.LocalScale = new Vector3(GrownFrom + (1 - GrownFrom) * grown);

        float fading = (_age - m_Arguments.holdDuration) / m_Arguments.fadeOutDuration;
        if (fading <= 0)
            return;
        if (fading < 1)
        {
            Group.Alpha = 1 - fading;
            Transform.LocalPosition = _from + m_Arguments.fadeOutDelta * Ease.OutQuad.At(fading);
            return;
        }

        _target = null;
        if (_pool == null)
        {
            Object.Destroy();
            return;
        }

        Object.SetActive(false);
        _pool.Return(this);
    }

    protected override void OnCreated()
    {
        _colour = m_TextComponent.Colour;
        m_TextComponent.Text = "00000";
        _ = m_TextComponent.Layout; // room for as many digits as come
    }

    private void ShowSum()
    {
        m_TextComponent.Text = WholeNumbers.Text((long)MathF.Floor((float)_sum));
        _punch = 0;
    }
}
