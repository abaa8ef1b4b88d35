namespace Zentor.Game.Rules;

/// <summary>An item in a package.</summary>
/// <param name="Category">Name of the sheet that contains it.</param>
public sealed record ZGiveReceivableItem(string Category, long DesignID, int Amount);
