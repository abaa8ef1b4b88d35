using Zentor.Design;
using Zentor.Design.Checks;

namespace Zentor.Workbench.Checks;

public sealed class DesignDocument : ICheck
{
    private static AllDataSheet? _read;

    /// <summary>The design data as in the sources. Errors in single files are reported by this check, not by others.</summary>
    internal static AllDataSheet Read() => _read ??= DocumentBuilder.Build(DocumentBuilder.FindSources());

    public IEnumerable<string> Faults()
    {
        AllDataSheet document;
        try
        {
            document = Read();
        }
        catch (InvalidDataException error)
        {
            return error.Message.Split('\n');
        }

        return DocumentCheck.Faults(document);
    }
}
