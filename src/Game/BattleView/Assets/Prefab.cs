using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A template with one copy that never wakes, to read its settings from.</summary>
public readonly record struct Prefab<T>(Template Template, T Sample) where T : Component;
