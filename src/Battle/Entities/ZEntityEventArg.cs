/*
 * Pairs an entity with the kind of event it raised, as an immutable value that compares by its
 * contents.
 */
namespace Zentor.Battle;

public readonly record struct ZEntityEventArg(ZEntity Sender, ZEntityEvents EventKind);
