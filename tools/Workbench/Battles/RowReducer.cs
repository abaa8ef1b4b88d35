/*
 * Shrinks the document of a recorded battle in two passes. Reduce first empties whole sheets, or
 * halves their keys to find rows that can go, and then clears single fields of the message types
 * that are left. Each change is made to a clone, which becomes the document only if its size has
 * changed and the battle run on it shows no difference, so later changes build on the accepted
 * ones.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Zentor.Battle;
using Zentor.Design;

namespace Zentor.Workbench.Battles;

/// <summary>Finds the rows and fields that a recorded battle needs, by leaving out others as long as its hashes stay the same.</summary>
internal static class RowReducer
{
    public static AllDataSheet Reduce(BattleRecording recording)
    {
        AllDataSheet document = recording.Document;
        foreach (FieldDescriptor sheet in AllDataSheet.Descriptor.Fields.InDeclarationOrder())
        {
            if (sheet.IsMap)
                LeaveOut([.. Rows(document, sheet).Keys.Cast<object>()], keys => Without(keys, sheet));
            else
                Try(copy => sheet.Accessor.Clear(copy));
        }

        // Collected after the rows are gone, so types without a message left cost no run. A field
        // is cleared in all messages of its type at once, and stays in all if one needs it.
        var fields = new HashSet<(MessageDescriptor Type, FieldDescriptor Field)>();
        Visit(document,
            message => fields.UnionWith(message.Descriptor.Fields.InDeclarationOrder().Select(field => (message.Descriptor, field))));
        foreach ((MessageDescriptor type, FieldDescriptor field) in fields.Where(entry => entry.Type != AllDataSheet.Descriptor))
        {
            Try(copy => Visit(copy, message =>
            {
                if (message.Descriptor == type)
                    field.Accessor.Clear(message);
            }));
        }

        return document;

        void LeaveOut(object[] keys, Func<object[], Action<AllDataSheet>> without)
        {
            // With rows 1 to 4, of which only 3 is needed: all four fail, 1 and 2 go, 3 and 4
            // fail, 3 alone fails and stays, 4 goes.
            if (keys.Length == 0 || Try(without(keys)) || keys.Length == 1)
                return;
            LeaveOut(keys[..(keys.Length / 2)], without);
            LeaveOut(keys[(keys.Length / 2)..], without);
        }

        bool Try(Action<AllDataSheet> change)
        {
            AllDataSheet copy = document.Clone();
            change(copy);
            // An equal size means that there was nothing to remove, which saves running the
            // battle.
            if (copy.CalculateSize() == document.CalculateSize() || !StillTheSame(recording, copy))
                return false;
            document = copy;
            return true;
        }
    }

    private static Action<AllDataSheet> Without(object[] keys, FieldDescriptor sheet) => document =>
    {
        foreach (object key in keys)
            Rows(document, sheet).Remove(key);
    };

    private static IDictionary Rows(AllDataSheet document, FieldDescriptor sheet) => (IDictionary)sheet.Accessor.GetValue(document);

    private static bool StillTheSame(BattleRecording recording, AllDataSheet document)
    {
        TextWriter errors = Console.Error;
        try
        {
            Console.SetError(TextWriter.Null); // a battle with missing rows logs many errors
            return recording.With(document).FirstDifference() == 0;
        }
        catch (Exception error) when (error is ArgumentException
            or NullReferenceException or InvalidOperationException or NotImplementedException)
        {
            // A battle that breaks off with one of these needed what was left out.
            return false;
        }
        finally
        {
            Console.SetError(errors);
        }
    }

    private static void Visit(IMessage message, Action<IMessage> action)
    {
        // The action comes before the descent, so what it clears isn't visited any more.
        action(message);
        foreach (FieldDescriptor field in message.Descriptor.Fields.InDeclarationOrder())
        {
            // Unset messages come as null and end in the empty case, like plain values; OfType
            // drops the plain entries of lists.
            IEnumerable values = field.Accessor.GetValue(message) switch
            {
                IDictionary rows => rows.Values,
                IList list => list,
                IMessage single => new[] { single },
                _ => Array.Empty<IMessage>(),
            };
            foreach (IMessage inner in values.OfType<IMessage>())
                Visit(inner, action);
        }
    }
}
