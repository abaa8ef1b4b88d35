using System.Runtime.CompilerServices;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>
/// The one picture of a kind of thing, wherever it stands in a list or a question. Flags say what of it is seen: whoever
/// changes them calls <see cref="RefreshUnitGameobject"/>, and then assigns what is to be shown.
/// </summary>
/// <param name="normal">The flags of a card that nobody has told where it stands.</param>
public abstract class UIUnit<TFlag>(TFlag normal) : Component where TFlag : struct, Enum
{
    [FromTemplate] private readonly bool _skipRefreshingFlagOnAwake = false;

    private List<UIUnitPart<TFlag>>? _unitGo;
    private int _flag = BitsOf(normal);

    /// <summary>What a card shows in its place.</summary>
    protected abstract TFlag FlagOfPlace { get; }

    public void SetGoFlag(TFlag flag) => _flag = BitsOf(flag);

    public void AddGoFlag(TFlag flag) => _flag |= BitsOf(flag);

    public void RemoveGoFlag(TFlag flag) => _flag &= ~BitsOf(flag);

    /// <summary>Back to what a card shows in its place.</summary>
    public void SetDisplayableGoFlags() => SetGoFlag(FlagOfPlace);

    /// <summary>Shows the parts that belong to the flags, and hides all others.</summary>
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

    /// <summary>A plate with the name of whoever has the thing; none for nobody.</summary>
    protected void SayUser(TFlag flag, SceneObject? plate, UIText? label, string name)
    {
        if (!Has(flag))
            return;
        plate?.SetActive(name.Length > 0);
        Say(flag, label, name);
    }

    private static int BitsOf(TFlag flag) => Unsafe.BitCast<TFlag, int>(flag);
}
