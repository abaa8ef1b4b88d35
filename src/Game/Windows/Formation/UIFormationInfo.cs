using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Base of an aircraft, pilot, skill or equipment in its place of the formation.</summary>
public abstract class UIFormationInfo<TData> : Component where TData : class
{
    /// <summary>Sign that the empty place can be filled. The window decides when to show it.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _imageAddTip = null;

    /// <summary>Gets the colour of the rarity.</summary>
    [FromTemplate(Optional = true)] private readonly UIImage? _frame = null;

    /// <summary>From common to legendary.</summary>
    [FromTemplate(Optional = true)] private readonly Sprite[] _frames = [];

    protected TData? Data { get; set; }

    public abstract bool HasEntity { get; }

    public abstract bool HasDesign { get; }

    public void Assign(TData? data)
    {
        Data = data;
        Refresh();
    }

    public abstract void Refresh();

    public void ShowAddTip(bool show) => _imageAddTip?.SetActive(show);

    /// <param name="designID">Design id; 0 for an empty place.</param>
    protected void ShowRarity(long designID)
    {
        if (_frame != null && _frames.Length > 0)
            _frame.Sprite = ZUtility.FrameOf(designID, _frames);
    }
}
