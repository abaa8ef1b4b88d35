using System.Runtime.CompilerServices;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>
/// Base of the cards for one kind of item, in all lists and questions. Flags tell which parts are shown. After a change of the flags call
/// <see cref="RefreshUnitGameobject"/>, then assign the item.
/// </summary>
/// <param name="normal">Flags of a card whose place isn't set.</param>
public abstract class UIUnit<TFlag>(TFlag normal) : Component where TFlag : struct, Enum
{
    [FromTemplate] private readonly bool _skipRefreshingFlagOnAwake = false;

    private List<UIUnitPart<TFlag>>? _unitGo;
    private int _flag = BitsOf(normal);

    /// <summary>Flags for the card's place.</summary>
    protected abstract TFlag FlagOfPlace { get; }

    public void SetGoFlag(TFlag flag) => _flag = BitsOf(flag);

    public void AddGoFlag(TFlag flag) => _flag |= BitsOf(flag);

    public void RemoveGoFlag(TFlag flag) => _flag &= ~BitsOf(flag);

    /// <summary>Sets the flags for the card's place.</summary>
    public void SetDisplayableGoFlags() => SetGoFlag(FlagOfPlace);

    /// <summary>Shows the parts of the current flags and hides the others.</summary>
    public void RefreshUnitGameobject()
    {
        _unitGo ??= Object.AllBelow<UIUnitPart<TFlag>>(includeInactive: true);
        foreach (UIUnitPart<TFlag> part in _unitGo)
            part.Object.SetActive(Has(part.Flag));
    }

    protected override void OnCreated()
    {
        if (_skipRefreshingFlagOnAwake)
            return;
        SetDisplayableGoFlags();
        RefreshUnitGameobject();
    }

    protected bool Has(TFlag flag) => (_flag & BitsOf(flag)) != 0;

    protected void Say(TFlag flag, UIText? label, string text)
    {
        if (label != null && Has(flag))
            label.Text = text;
    }

    /// <summary>Shows a plate with the user's name; an empty name hides it.</summary>
    protected void SayUser(TFlag flag, SceneObject? plate, UIText? label, string name)
    {
        if (!Has(flag))
            return;
        plate?.SetActive(name.Length > 0);
        Say(flag, label, name);
    }

    private static int BitsOf(TFlag flag) => Unsafe.BitCast<TFlag, int>(flag);
}
