using System.Buffers;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zentor.Networking;

/// <summary>
/// Makes .NET compile what can't be compiled before the program starts: the codecs of all messages, and the code that awaits
/// their answers. Otherwise each first call would cost the main thread a few milliseconds just when a window opens.
/// </summary>
public static class CallRehearsal
{
    /// <summary>The result type of async methods without a result: .NET has it, but not publicly.</summary>
    private static readonly Type? _nothing = typeof(AsyncTaskMethodBuilder).GetRuntimeFields()
        .SelectMany(field => field.FieldType.GetGenericArguments()).FirstOrDefault();

    private static int _hasRun;

    /// <summary>Compiles all of it, once in a program. Takes about half a second: not for the main thread.</summary>
    public static void Run()
    {
        if (Interlocked.Exchange(ref _hasRun, 1) != 0)
            return;
        var store = new CoreObjectManager();
        var writer = new WireWriter(store);
        foreach (ServiceCall call in ServiceCall.All)
        {
            foreach (Type message in new[] { call.Request, call.Ack })
            {
                WireCodec codec = WireCodec.Of(message);
                writer.Open(new ArrayBufferWriter<byte>());
                codec.WriteValue(writer, codec.ReadValue(new WireReader(store, new byte[codec.LeastSize])));
                writer.Close();
            }

            Activator.CreateInstance(typeof(AnswerLine<>).MakeGenericType(call.Ack));
            Type answer = typeof(TaskAwaiter<>).MakeGenericType(call.Ack);
            PrepareWait(call.Ack, answer);
            PrepareWait(call.Ack, typeof(TaskAwaiter));
            if (_nothing != null)
                PrepareWait(_nothing, answer);
        }
    }

    /// <summary>
    /// Compiles .NET's own code for awaiting a result, which can't be compiled ahead.
    /// If a later .NET renames it, first calls are slower again.
    /// </summary>
    /// <param name="result">Result type of the method that awaits.</param>
    private static void PrepareWait(Type result, Type awaiter)
    {
        if (typeof(AsyncTaskMethodBuilder<>).MakeGenericType(result)
            .GetMethods(BindingFlags.Static | BindingFlags.NonPublic).FirstOrDefault(method =>
                method.Name == nameof(AsyncTaskMethodBuilder.AwaitUnsafeOnCompleted)
                && method.GetGenericArguments().Length == 1) is { } wait)
        {
            RuntimeHelpers.PrepareMethod(wait.MethodHandle, [result.TypeHandle, awaiter.TypeHandle]);
        }
    }
}
