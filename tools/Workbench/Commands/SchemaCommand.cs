/*
 * Prints the size of the design data's schema and then the row count of each sheet in a document
 * built from its sources. The schema counts come from the generated descriptor alone, so they are
 * printed before the sources are built and appear even if that build fails.
 */
using System.Collections;
using System.CommandLine;
using Google.Protobuf.Reflection;
using Zentor.Design;

namespace Zentor.Workbench.Commands;

public sealed class SchemaCommand : BenchCommand
{
    private readonly Argument<string?> _folder =
        new("DIR") { Description = "The sources of the design data; the game's own when left out", DefaultValueFactory = _ => null };

    public SchemaCommand() : base("schema", "Counts what the design data can hold, and the rows of each sheet") => Add(_folder);

    protected override int Run(ParseResult given)
    {
        string sources = given.GetValue(_folder) ?? DocumentBuilder.FindSources();

        // MessageTypes lists top-level messages only, so nested ones and their fields stay out of
        // these sums.
        FileDescriptor schema = AllDataSheetReflection.Descriptor;
        Console.WriteLine($"{schema.MessageTypes.Count} messages, {schema.EnumTypes.Count} enumerations, "
            + $"{schema.MessageTypes.Sum(message => message.Fields.InDeclarationOrder().Count)} fields, "
            + $"{schema.MessageTypes.Sum(message => message.Oneofs.Count)} oneofs");

        AllDataSheet document;
        try
        {
            document = DocumentBuilder.Build(sources);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            throw new CommandException(error.Message);
        }

        foreach (FieldDescriptor sheet in AllDataSheet.Descriptor.Fields.InDeclarationOrder())
        {
            // Repeated and map fields are collections and show their count; a single message shows
            // 1 when set and 0 when null.
            object? rows = sheet.Accessor.GetValue(document);
            Console.WriteLine($"{sheet.FieldNumber,4} {sheet.Name,-20} {(rows as ICollection)?.Count ?? (rows == null ? 0 : 1),5}");
        }

        Console.WriteLine($"{document.CalculateSize()} bytes");
        return 0;
    }
}
