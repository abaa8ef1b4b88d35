using System.Buffers;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zentor.Networking;

/// <summary>
/// Some of what a call runs can't be compiled before the program starts: its codecs' plans, and what .NET does when somebody
/// waits for its answer. Each first call would cost the main thread a few milliseconds, in the picture in which a window opens.
/// </summary>
public static class CallRehearsal
{
    /// <summary>The result of methods that have none: a type that .NET keeps to itself.</summary>
    private static readonly Type? _nothing = typeof(AsyncTaskMethodBuilder).GetRuntimeFields().SelectMany(field => field.FieldType.GetGenericArguments()).FirstOrDefault();

    private static int _hasRun;

    /// <summary>Has all of it compiled, once in a program. Takes about half a second: not for the main thread.</summary>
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

    /// <summary>It is .NET's own code, which is never compiled ahead. Should a later .NET name it otherwise, first calls are slower again.</summary>
    /// <param name="result">Of the method that waits.</param>
    private static void PrepareWait(Type result, Type awaiter)
    {
        if (typeof(AsyncTaskMethodBuilder<>).MakeGenericType(result).GetMethods(BindingFlags.Static | BindingFlags.NonPublic).FirstOrDefault(method =>
            method.Name == nameof(AsyncTaskMethodBuilder.AwaitUnsafeOnCompleted) && method.GetGenericArguments().Length == 1) is { } wait)
            RuntimeHelpers.PrepareMethod(wait.MethodHandle, [result.TypeHandle, awaiter.TypeHandle]);
    }
}
