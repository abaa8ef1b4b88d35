/*
 * Converts the texts of attributes into typed values, with the wanted type known at run time.
 * Parse tests the kinds of type in turn and takes the first that fits: vectors and areas go
 * through Numbers, enumerations through ParseEnum, other parsable types through ParseAny by
 * reflection, and what is left is looked up as an asset. Lists are split, parsed part by part and
 * built by List, which ListValue also calls when a template is copied. Text that does not fit ends
 * in a FormatException.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Zentor.Engine;

/// <summary>Turns the texts of attributes into values of fields.</summary>
public static class TemplateValues
{
    /// <summary>
    /// A comma parts numbers like a space does, so "1,5" is two numbers and a fraction needs a
    /// point.
    /// </summary>
    private static readonly char[] _gaps = [' ', ',', '\n', '\t'];

    /// <summary>
    /// The open generic method; Parse closes it with a type that it knows at run time only.
    /// </summary>
    private static readonly MethodInfo _parsable = typeof(TemplateValues)
        .GetMethod(nameof(ParseAny), BindingFlags.Static | BindingFlags.NonPublic)!;

    /// <summary>
    /// Taken from the interface, so it can be set on any type that implements it.
    /// </summary>
    private static readonly PropertyInfo _guidOfReference = typeof(IAssetReference).GetProperty(nameof(IAssetReference.AssetGUID))!;

    /// <summary>Throws <see cref="FormatException"/> with a message for the template's author.</summary>
    public static object? Parse(string text, Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return text.Length == 0 ? null : Parse(text, inner);
        // Must stand before the IParsable test, which string would pass too.
        if (type == typeof(string))
            return text.Replace("\\n", "\n");
        if (type == typeof(bool))
            return text switch { "true" => true, "false" => false, _ => throw Wrong(text, "true or false") };
        if (type.IsEnum)
            return ParseEnum(text, type);
        // A colour named in the styles wins over the same text read as a colour code.
        if (type == typeof(Colour))
            return Styles.FindColour(text) ?? (Colour.TryParse(text, out Colour colour) ? colour
                : throw Wrong(text, "a colour like #35C8F0, nor one of content/styles"));
        // One number serves both axes: "8" gives (8, 8), because the first and the last entry are
        // the same.
        if (type == typeof(Vector2))
            return Numbers(text, 1, 2) is var pair ? new Vector2(pair[0], pair[^1]) : default;
        // With one number all three indices are 0; with three they are 0, 1 and 2. Two numbers are
        // refused.
        if (type == typeof(Vector3))
            return Numbers(text, 1, 3) is var three && three.Length != 2
                ? new Vector3(three[0], three[three.Length / 2], three[^1])
                : throw Wrong(text, "one or three numbers");
        if (type == typeof(Vector4))
            return Four(text);
        if (type == typeof(Area))
            return Four(text) is var area ? new Area(area.X, area.Y, area.Z, area.W) : default;
        // The text is split before its parts are parsed, so an element cannot hold a space or
        // comma: a list of Vector2 from "1 2" is (1, 1) and (2, 2).
        if (ElementOf(type) is { } element)
            return List(type, element, [.. text.Split(_gaps, StringSplitOptions.RemoveEmptyEntries).Select(part => Parse(part, element))]);
        // Without DoNotWrapExceptions the FormatException would arrive inside a
        // TargetInvocationException, and callers that catch FormatException would miss it.
        if (Array.Exists(type.GetInterfaces(), one => one.IsGenericType && one.GetGenericTypeDefinition() == typeof(IParsable<>)))
            return _parsable.MakeGenericMethod(type).Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null);
        if (type.IsAssignableTo(typeof(IAssetReference)))
        {
            // Looks the asset up just to report a wrong text early; the reference keeps the text,
            // not the asset. Empty text skips this and gives a reference with an empty GUID.
            if (text.Length > 0 && Assets.Source?.Find(typeof(object), text) == null)
                throw new FormatException($"there is no asset '{text}'");
            object reference = Activator.CreateInstance(type)!;
            _guidOfReference.SetValue(reference, text);
            return reference;
        }

        // Empty text means no asset and is no error.
        return text.Length == 0 ? null : Assets.Source?.Find(type, text) ?? throw new FormatException($"there is no {type.Name} '{text}'");
    }

    /// <summary>The kind of thing that an array or list holds.</summary>
    internal static Type? ElementOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() is var open
            && (open == typeof(List<>) || open == typeof(IReadOnlyList<>) || open == typeof(IList<>)) ? type.GetGenericArguments()[0]
        : null;

    /// <summary>
    /// The type must be an array or one of the generic lists that ElementOf accepts;
    /// GetGenericTypeDefinition throws for others.
    /// </summary>
    internal static object List(Type type, Type element, IReadOnlyList<object?> values)
    {
        // An array also serves as IReadOnlyList. List and IList get a real List, so that code can
        // add to it.
        if (type.IsArray || type.GetGenericTypeDefinition() == typeof(IReadOnlyList<>))
        {
            Array array = Array.CreateInstance(element, values.Count);
            for (int i = 0; i < values.Count; i++)
                array.SetValue(values[i], i);
            return array;
        }

        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(element))!;
        foreach (object? value in values)
            list.Add(value);
        return list;
    }

    internal static float[] Numbers(string text, int least, int most)
    {
        string[] parts = text.Split(_gaps, StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length < least || parts.Length > most)
            throw Wrong(text, least == most ? $"{most} numbers" : $"{least} to {most} numbers");
        return [.. parts.Select(part => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number
            : throw Wrong(part, "a number"))];
    }

    private static Vector4 Four(string text)
    {
        float[] four = Numbers(text, 1, 4);
        // "10 20" becomes (10, 20, 10, 20): the first pair is left and bottom, the second right
        // and top, as ReadRect indexes them.
        return four.Length switch
        {
            1 => new Vector4(four[0]),
            2 => new Vector4(four[0], four[1], four[0], four[1]), // sideways, up and down
            4 => new Vector4(four[0], four[1], four[2], four[3]),
            _ => throw Wrong(text, "one, two or four numbers"),
        };
    }

    private static object ParseEnum(string text, Type type)
    {
        // Refuse numbers, which TryParse would take: they would mean another value once the enumeration changes.
        string names = text.Replace('|', ',').Replace(' ', ',');
        // Names parted by "|" or a space arrive here with commas, the form in which TryParse
        // combines flags: "A|B" is read as "A,B".
        return text.Length > 0 && !char.IsDigit(text[0]) && text[0] != '-'
                && Enum.TryParse(type, names, ignoreCase: false, out object? value)
            ? value
            : throw Wrong(text, $"one of {string.Join(", ", Enum.GetNames(type))}");
    }

    private static object ParseAny<T>(string text) where T : IParsable<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out T? value) ? value : throw Wrong(text, $"a value of type {typeof(T).Name}");

    private static FormatException Wrong(string text, string wanted) => new($"'{text}' is not {wanted}");
}
