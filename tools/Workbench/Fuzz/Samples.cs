/*
 * Builds a value for a type by reflection: simple types directly, arrays and messages by calling
 * itself for each element or constructor parameter. The order of the cases matters, since bool and
 * double are primitive too and must be caught before the general conversion. The same random state
 * gives the same message.
 */
using System.Reflection;
using Zentor.Networking;

namespace Zentor.Workbench.Fuzz;

/// <summary>Makes messages with a value in every field.</summary>
public static class Samples
{
    public static object Of(Type type, Random random)
    {
        if (type == typeof(string))
            return new string((char)random.Next('a', 0x400), random.Next(1, 12));
        if (type == typeof(bool))
            return random.Next(2) == 1;
        if (type == typeof(double))
            return random.NextDouble();
        if (type == typeof(CoreID))
            return new CoreID("ItemEntity", random.Next());
        // Left empty on purpose: FrameFuzz measures this value's bytes and puts a real state in
        // their place.
        if (type == typeof(MultiCoreObjectSync))
            return default(MultiCoreObjectSync);
        if (type.IsEnum)
            return Enum.ToObject(type, random.Next(3));
        if (type.IsPrimitive)
            return Convert.ChangeType(random.Next(256), type);
        if (type.IsArray)
        {
            var values = Array.CreateInstance(type.GetElementType()!, random.Next(1, 4));
            for (int i = 0; i < values.Length; i++)
                values.SetValue(Of(type.GetElementType()!, random), i);
            return values;
        }

        // The longest public constructor is taken to reach the most fields. A struct that declares
        // none gets its default value.
        ConstructorInfo? constructor = type.GetConstructors().MaxBy(one => one.GetParameters().Length);
        return constructor is null
            ? Activator.CreateInstance(type)!
            : constructor.Invoke([.. constructor.GetParameters().Select(field => Of(field.ParameterType, random))]);
    }
}
