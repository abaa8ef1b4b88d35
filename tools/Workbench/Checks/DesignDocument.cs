using Zentor.Design;
using Zentor.Design.Checks;

namespace Zentor.Workbench.Checks;

public sealed class DesignDocument : ICheck
{
    public IEnumerable<string> Faults()
    {
        AllDataSheet document;
        try
        {
            document = DocumentBuilder.Build(DocumentBuilder.FindSources());
        }
        catch (InvalidDataException error)
        {
            return error.Message.Split('\n');
        }

        return DocumentCheck.Faults(document);
    }
}
