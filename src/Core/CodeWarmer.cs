using System.Buffers.Binary;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Zentor.Core;

/// <summary>
/// Has the runtime compile the program's code before it is needed. Otherwise each method is compiled at its first call, and
/// whatever happens for the first time in a battle costs a picture.
/// </summary>
public static class CodeWarmer
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
    private const byte TwoBytes = 0xFE;

    private static readonly string RuntimeFolder = Path.GetDirectoryName(typeof(object).Assembly.Location)!;
    private static readonly Dictionary<Assembly, bool> OfRuntime = [];

    private static readonly Dictionary<int, OpCode> Codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value & 0xFFFF);

    /// <summary>Whoever must not be held up later waits for this behind a loading panel.</summary>
    public static Task Done { get; private set; } = Task.CompletedTask;

    /// <summary>Works beside the game, some seconds in all. A second start does nothing.</summary>
    /// <param name="assemblies">What is needed first comes first.</param>
    public static void Start(params Assembly[] assemblies)
    {
        if (Done == Task.CompletedTask)
            Done = Task.Factory.StartNew(() => Compile(assemblies), TaskCreationOptions.LongRunning);
    }

    private static void Compile(Assembly[] assemblies)
    {
        MethodBase[] methods = [.. assemblies.SelectMany(assembly => assembly.GetTypes())
            .Where(type => !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate)))
            .SelectMany(type => type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
            .Where(method => !method.IsAbstract && !method.ContainsGenericParameters)];
        foreach (MethodBase method in methods)
            Compile(method);

        // Only the callers tell what is needed of other libraries, and for which kinds of values generic code is compiled.
        var known = new HashSet<MethodBase>(methods);
        var open = new Stack<MethodBase>(methods.Reverse());
        while (open.TryPop(out MethodBase? caller))
        {
            foreach (MethodBase called in Calls(caller))
            {
                Follow(called);
                if (called.DeclaringType is { IsGenericType: true, TypeInitializer: { } first })
                    Follow(first); // nobody calls it by name
            }
        }

        void Follow(MethodBase called)
        {
            if (!IsCompiledLate(called) || !known.Add(called))
                return;
            Compile(called);
            open.Push(called);
        }
    }

    /// <summary>The runtime's own libraries come compiled, but for values that they don't know.</summary>
    private static bool IsCompiledLate(MethodBase method) =>
        !method.IsAbstract && !method.ContainsGenericParameters && method.DeclaringType is { IsArray: false } type
        && (!IsOfRuntime(type.Assembly) || ArgumentsOf(method).Any(argument => argument.IsValueType));

    private static bool IsOfRuntime(Assembly assembly) => OfRuntime.TryGetValue(assembly, out bool known)
        ? known
        : OfRuntime[assembly] = Path.GetDirectoryName(assembly.Location) == RuntimeFolder;

    private static IEnumerable<Type> ArgumentsOf(MethodBase method) =>
        (method.DeclaringType?.GetGenericArguments() ?? []).Concat(method.IsGenericMethod ? method.GetGenericArguments() : []);

    private static void Compile(MethodBase method)
    {
        try
        {
            if (method.IsVirtual)
                method.MethodHandle.GetFunctionPointer(); // or whatever carries out an interface would be passed over
            RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. ArgumentsOf(method).Select(type => type.TypeHandle)]);
        }
        catch (Exception error)
        {
            Log.Info($"'{method.DeclaringType}.{method.Name}' is compiled when it is called: {error.Message}");
        }
    }

    private static List<MethodBase> Calls(MethodBase caller)
    {
        List<MethodBase> calls = [];
        try
        {
            byte[] code = caller.GetMethodBody()?.GetILAsByteArray() ?? [];
            Type[]? ofType = caller.DeclaringType?.GetGenericArguments(), ofMethod = caller.IsGenericMethod ? caller.GetGenericArguments() : null;
            for (int at = 0; at < code.Length;)
            {
                OpCode step = Codes[code[at] == TwoBytes ? TwoBytes << 8 | code[at + 1] : code[at]];
                at += step.Size;
                int value = at + 4 <= code.Length ? BinaryPrimitives.ReadInt32LittleEndian(code.AsSpan(at)) : 0;
                if (step.OperandType == OperandType.InlineMethod && caller.Module.ResolveMethod(value, ofType, ofMethod) is { } called)
                    calls.Add(called);
                at += step.OperandType switch
                {
                    OperandType.InlineNone => 0,
                    OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                    OperandType.InlineVar => 2,
                    OperandType.InlineI8 or OperandType.InlineR => 8,
                    OperandType.InlineSwitch => 4 + 4 * value,
                    _ => 4,
                };
            }
        }
        catch (Exception error)
        {
            Log.Info($"what '{caller.DeclaringType}.{caller.Name}' calls is compiled later: {error.Message}");
        }

        return calls;
    }
}
