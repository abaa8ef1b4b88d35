using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentor.Battle.Tests;

public sealed class PoolingTests
{
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    /// <summary>A field that keeps its value would make a battle depend on the shots of the battle before.</summary>
    [Fact]
    public void Parts_that_come_back_are_as_new()
    {
        Check(new ZEntityAttr(), attributes => attributes.GiveBack());
        Check(new ZMove(), move => move.GiveBack());
        Check(new ZCollider(), collider => collider.GiveBack());
    }

    private static void Check<T>(T used, Action<T> giveBack) where T : class, new()
    {
        Use(used);
        giveBack(used);
        Compare(new T(), used);
    }

    private static void Use(object part)
    {
        foreach (FieldInfo field in part.GetType().GetFields(Own))
        {
            if (field.FieldType.IsValueType)
                field.SetValue(part, Filled(field.FieldType));
            else if (typeof(IList).IsAssignableFrom(field.FieldType))
                field.SetValue(part, Activator.CreateInstance(field.FieldType));
            else if (field.GetValue(part) is { } inner)
                Use(inner);
            else
                field.SetValue(part, Activator.CreateInstance(field.FieldType));
        }
    }

    private static object Filled(Type type)
    {
        var one = Array.CreateInstance(type, 1);
        int size = type.IsEnum ? sizeof(int) : Marshal.SizeOf(type);
        Unsafe.InitBlock(ref MemoryMarshal.GetArrayDataReference(one), 1, (uint)size);
        return one.GetValue(0)!;
    }

    private static void Compare(object expected, object actual)
    {
        foreach (FieldInfo field in expected.GetType().GetFields(Own))
        {
            (object? wanted, object? found) = (field.GetValue(expected), field.GetValue(actual));
            if (wanted is SharedObject)
                Compare(wanted, found!);
            else
                Assert.True(wanted is IList ? found is IList { Count: 0 } : Equals(wanted, found), $"{expected.GetType().Name}.{field.Name} is {found}");
        }
    }
}
