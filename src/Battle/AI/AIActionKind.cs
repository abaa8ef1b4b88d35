namespace Zentor.Battle;

/// <summary>Whose actions an AI runs, and so in which sheet they stand.</summary>
public enum AIActionKind
{
    UnitAction = 0,
    StageAction = 1,
}
