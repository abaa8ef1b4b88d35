namespace Zentor.Workbench.Fuzz;

/// <summary>Something that reads what others wrote. Every class that implements it is found by itself.</summary>
public interface IFuzzTarget
{
    /// <summary>
    /// Reads one damaged thing: the same one for the same random numbers. Refusing it is right; any exception that leaves
    /// this method is a fault.
    /// </summary>
    void Feed(Random random);
}
