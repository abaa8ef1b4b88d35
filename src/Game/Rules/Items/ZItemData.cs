using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>One stack of an item, or a preview of an item that the player doesn't have.</summary>
/// <param name="Count">The count when this object was created.</param>
public sealed record ZItemData(ItemEntity? Entity, Item? Design, long DesignID, int Count);
