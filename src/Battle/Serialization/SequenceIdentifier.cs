namespace Zentor.Battle;

/// <summary>Names an object within serialised data.</summary>
public record struct SequenceIdentifier(int SEQ, int ID);
