namespace Zentor.Battle;

/// <summary>Base of all objects in a battle.</summary>
public abstract class SharedObject
{
    public SequenceIdentifier _Identifier;
}

/// <typeparam name="T">The class that derives from this one.</typeparam>
public abstract class SharedObject<T> : SharedObject
    where T : SharedObject<T>;
