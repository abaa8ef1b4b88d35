namespace Zentor.Engine;

/// <summary>The preferences could not be read.</summary>
/// <param name="KeptAs">Where the damaged file is now.</param>
/// <param name="IsMended">The save before took its place; otherwise everything is lost.</param>
public sealed record PreferencesDamage(string KeptAs, bool IsMended);
