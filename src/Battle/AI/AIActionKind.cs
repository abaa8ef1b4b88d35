namespace Zentor.Battle;

/// <summary>Whether an AI drives a unit or the stage: the two have their actions in different sheets.</summary>
public enum AIActionKind
{
    UnitAction = 0,
    StageAction = 1,
}
