namespace Zentor.Workbench.Fuzz;

/// <summary>Code that reads files or messages from outside. Every class that implements it is found by itself.</summary>
public interface IFuzzTarget
{
    /// <summary>
    /// Reads one damaged input, the same one for the same random numbers. Refusing it is right; any exception that leaves this
    /// method is an error.
    /// </summary>
    void Feed(Random random);
}
