using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A grid's settings with the list that it shows: the feature changes the list and tells the grid how long it is.</summary>
public class ZTesselGridItemParams<T> : GridParams
{
    public List<T> Data { get; set; } = [];
}
