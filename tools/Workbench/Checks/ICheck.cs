namespace Zentor.Workbench.Checks;

/// <summary>One kind of fault that "check" looks for in the content. Every class that implements it is found by itself.</summary>
public interface ICheck
{
    /// <summary>Every fault there is, each as "file(line): what is wrong" or "sheet row: what is wrong".</summary>
    IEnumerable<string> Faults();
}
