using Zentor.Design;

namespace Zentor.Server.Tests;

/// <summary>The game's own design data: the rules are tested with the rows that players meet.</summary>
internal static class Rows
{
    public static readonly AllDataSheet Design = DocumentBuilder.Build(DocumentBuilder.FindSources());
}
