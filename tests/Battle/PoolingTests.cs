/*
 * Checks that battle objects can be used again without carrying anything over, and that reuse
 * keeps battles from allocating. The first test fills an object's fields by reflection (Use),
 * renews it and compares it with a new one (Compare). The other two fly a recording or run a
 * viewer and measure the bytes allocated on the current thread. Since pools are shared by the
 * whole process, these measurements depend on what has run before, which is why they warm up or
 * repeat.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentor.Battle.Tests;

/// <summary>Runs tests that count allocations without others beside them, since all share the pools.</summary>
[CollectionDefinition("Alone", DisableParallelization = true)]
public sealed class Alone;

[Collection("Alone")]
public sealed class PoolingTests
{
    /// <summary>
    /// Reflection returns inherited fields with these flags too, except those that are private to a
    /// base class.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    /// <summary>
    /// Found by reflection, so a new public reusable class is tested without being listed here. It
    /// needs a public constructor without parameters.
    /// </summary>
    public static TheoryData<Type> ReusableTypes =>
        [.. typeof(ZWorld).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsPublic: true, IsAbstract: false } && type.IsAssignableTo(typeof(IReusable)))];

    /// <summary>A field that keeps its value would make a battle depend on the battles before.</summary>
    [Theory, MemberData(nameof(ReusableTypes))]
    public void What_comes_back_is_as_new(Type type)
    {
        var used = (IReusable)Activator.CreateInstance(type)!;
        Use(used);
        used.Renew();
        Compare(Activator.CreateInstance(type)!, used);
    }

    /// <summary>One new object for each shot alone would be some 50,000 bytes on top.</summary>
    [Fact]
    public void A_flight_makes_no_garbage_once_others_have_been()
    {
        BattleRecording flight = BattleRecording.Read(
            File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Recorded", "boss-defeated.txt")));
        ZentorDocument.Instance = flight.Document;
        // Built once and outside the measured part, so its cost doesn't count.
        ZWorldConfig config = BattleRunner.DesignConfig(flight.Stage);
        long bytes = long.MaxValue; // the smallest of several flights: lists grow one by one if other tests left them small
        // Up to 20 flights, fewer once one stays at or below 25,000 bytes, well under the limit
        // checked at the end.
        for (int i = 0; i < 20 && bytes > 25_000; i++)
        {
            using var runner = new BattleRunner(flight, config);
            // Taken after the runner exists, so that only its updates are measured.
            long before = GC.GetAllocatedBytesForCurrentThread();
            while (runner.Frame < flight.Inputs.Count)
                runner.Update();
            bytes = Math.Min(bytes, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        // Below the 50,000 bytes that one object for each shot would cost, so the loss of that
        // reuse alone breaks the test.
        Assert.InRange(bytes, 0, 48_000);
    }

    /// <summary>The hangar's viewer may stay open all night.</summary>
    [Fact]
    public void A_viewer_reuses_the_shots_that_have_left_it()
    {
        BattleRecording flight = BattleRecording.Read(
            File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Recorded", "boss-defeated.txt")));
        ZentorDocument.Instance = flight.Document;
        ZWorldConfig config = BattleRunner.DesignConfig(flight.Stage);
        using ZWorld viewer = ZWorld.CreateAsViewer(new ZWorldCreation { Configuration = config });
        viewer.JoinAircraftGroup(viewer.NewAircraft(config.Team.Leader, null));
        Fly(minutes: 20); // uses up what other tests have left in the pools
        long before = GC.GetAllocatedBytesForCurrentThread();
        Fly(minutes: 5);
        // Five minutes are 9,600 frames, which leaves some 52 bytes for a frame.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 500_000);

        void Fly(int minutes)
        {
            for (int i = 0; i < minutes * 60 * FixedTime.FramesPerSecond; i++)
            {
                viewer.NextFrame();
                // Nobody draws these commands. Left in place, they would pile up and count as
                // allocations.
                viewer.Commands.Clear();
            }
        }
    }

    /// <summary>
    /// Gives the fields values that differ from a new object's. The order of the cases matters: a
    /// shared part that is already there is filled in place, as Renew has to reset that very part,
    /// and must not be replaced by the last case. Fields that fit no case, such as an interface,
    /// stay as they are.
    /// </summary>
    private static void Use(object part)
    {
        foreach (FieldInfo field in part.GetType().GetFields(Own))
        {
            if (field.FieldType.IsValueType)
                field.SetValue(part, Filled(field.FieldType));
            else if (field.GetValue(part) is SharedObject inner)
                Use(inner);
            else if (field.FieldType.IsArray)
                field.SetValue(part, Array.CreateInstance(field.FieldType.GetElementType()!, 1));
            else if (field.FieldType == typeof(string))
                field.SetValue(part, "used");
            else if (field.FieldType is { IsAbstract: false } type && type.GetConstructor([]) != null)
                field.SetValue(part, Activator.CreateInstance(type));
        }
    }

    /// <summary>
    /// Sets the bytes to 1, which makes an int 16843009 and a bool true. The type is known only at
    /// run time, so an array of one element provides the memory to write to. Enums have their own
    /// branch because Marshal.SizeOf refuses them; they are taken to be based on int.
    /// </summary>
    private static object Filled(Type type)
    {
        var one = Array.CreateInstance(type, 1);
        int size = type.IsEnum ? sizeof(int) : Marshal.SizeOf(type);
        Unsafe.InitBlock(ref MemoryMarshal.GetArrayDataReference(one), 1, (uint)size);
        return one.GetValue(0)!;
    }

    /// <summary>
    /// Goes down into shared parts. A list may be kept but must come back empty, and a field that
    /// starts as null has to be null again, not an empty list.
    /// </summary>
    private static void Compare(object expected, object actual)
    {
        foreach (FieldInfo field in expected.GetType().GetFields(Own))
        {
            (object? wanted, object? found) = (field.GetValue(expected), field.GetValue(actual));
            if (wanted is SharedObject)
                Compare(wanted, found!);
            else
                Assert.True(wanted is IList ? found is IList { Count: 0 } : Equals(wanted, found),
                    $"{expected.GetType().Name}.{field.Name} is {found}");
        }
    }
}
