using Zentor.Design;
using Zentor.Design.Checks;

namespace Zentor.Workbench.Checks;

public sealed class DesignDocument : ICheck
{
    private static AllDataSheet? _read;

    /// <summary>The rows as they stand in the sources. What is wrong with them as such, this check tells.</summary>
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
