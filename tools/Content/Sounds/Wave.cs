/*
 * Selects the formula by which Voice computes its samples.
 */
namespace Zentor.Content.Sounds;

public enum Wave { Sine, Triangle, Saw, Pulse, Noise }
