namespace Zentor.Workbench.Checks;

/// <summary>One kind of error that "check" finds in the content. Every class that implements it is found by itself.</summary>
public interface ICheck
{
    /// <summary>All errors, each as "file(line): what is wrong" or "sheet row: what is wrong".</summary>
    IEnumerable<string> Faults();
}
