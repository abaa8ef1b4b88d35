namespace Zentor.Engine;

/// <summary>Children one below the other, the first at the top.</summary>
public sealed class UIColumn() : UILine(1);
