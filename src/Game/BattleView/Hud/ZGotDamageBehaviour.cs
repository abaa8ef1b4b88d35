using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The damage of one hit, as a number over the target. Its digits grow one after the other, then it stands still, then it drifts away. It
/// is animated here and not by tweens, because there are many and tweens would make garbage.
/// </summary>
public sealed class ZGotDamageBehaviour : Component, IFlyweightItem<ZGotDamageBehaviour>, IUpdated
{
    private LinkedListNode<ZGotDamageBehaviour>? _UsingNode;
    private FlyweightPool<ZGotDamageBehaviour>? _pool;
    private Vector3 _from;
    private float _age;
    private float _grownAt;
    private Colour _colour;

    [FromTemplate(Optional = true)]
    public ZGotDamageAnimArg m_Arguments { get; set; } = new();

    [FromTemplate]
    public UIText m_TextComponent { get; set; } = null!;

    [FromTemplate]
    public CanvasGroup Group { get; set; } = null!;

    /// <summary>Colour of hits on the player.</summary>
    public Colour OwnColour { get; set; } = Colour.Parse("#FF5A4F");

    public LinkedListNode<ZGotDamageBehaviour> UsingNode => _UsingNode ??= new LinkedListNode<ZGotDamageBehaviour>(this);

    /// <summary>Starts the animation, also when the last one isn't over.</summary>
    /// <param name="pool">Pool that it goes back to at the end; without one it is destroyed.</param>
    public void Assign(ZDamage damage, FlyweightPool<ZGotDamageBehaviour>? pool, bool hitsPlayer = false)
    {
        Object.SetActive(true);
        _pool = pool;
        _age = 0;
        _from = Transform.LocalPosition;
        Group.Alpha = 1;
        m_TextComponent.Colour = hitsPlayer ? OwnColour : _colour;
        m_TextComponent.Text = WholeNumbers.Text((long)MathF.Floor((float)damage.Value));
        _grownAt = Graphics.Quality == Quality.Low ? 0
            : m_Arguments.characterStepDuration * (m_TextComponent.Text.Length - 1) + m_Arguments.characterDuration;
    }

    public void Update()
    {
        if (_age < _grownAt)
            UiChanges.Mark();
        _age += Time.Delta;
        float fading = (_age - m_Arguments.holdDuration) / m_Arguments.fadeOutDuration;
        if (fading <= 0)
            return;
        if (fading < 1)
        {
            Group.Alpha = 1 - fading * fading;
            Transform.LocalPosition = _from + m_Arguments.fadeOutDelta * Ease.OutQuad.At(fading);
            return;
        }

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
        m_TextComponent.Growth = PunchCharacter;
        m_TextComponent.Text = "00000";
        _ = m_TextComponent.Layout; // makes the text's buffers now, not at the first hit
    }

    private float PunchCharacter(int index) =>
        _age >= _grownAt ? 1
            : m_Arguments.characterEasing.At((_age - m_Arguments.characterStepDuration * index) / m_Arguments.characterDuration);
}
