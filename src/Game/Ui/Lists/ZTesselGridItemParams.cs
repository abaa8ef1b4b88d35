using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A grid's settings, with the list of items. The window changes the list and tells the grid its new length.</summary>
public class ZTesselGridItemParams<T> : GridParams
{
    public List<T> Data { get; set; } = [];
}
