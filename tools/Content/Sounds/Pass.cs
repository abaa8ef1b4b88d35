/*
 * Chooses what Filter returns; None, the default, leaves the input unchanged.
 */
namespace Zentor.Content.Sounds;

public enum Pass { None, Low, High, Band }
