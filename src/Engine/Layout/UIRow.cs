namespace Zentor.Engine;

/// <summary>Children side by side, the first at the left.</summary>
public sealed class UIRow() : UILine(0);
