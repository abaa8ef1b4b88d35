using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zentor.Core;

/// <summary>
/// Has the runtime compile the program's code before it is needed. Otherwise each method is compiled at its first call, and
/// whatever happens for the first time in a battle costs a picture.
/// </summary>
public static class CodeWarmer
{
    /// <summary>Whoever must not be held up later waits for this behind a loading panel.</summary>
    public static Task Done { get; private set; } = Task.CompletedTask;

    /// <summary>Works beside the game, about a second in all. A second start does nothing.</summary>
    /// <param name="assemblies">What is needed first comes first.</param>
    public static void Start(params Assembly[] assemblies)
    {
        if (Done == Task.CompletedTask)
            Done = Task.Factory.StartNew(() => Array.ForEach(assemblies, Compile), TaskCreationOptions.LongRunning);
    }

    private static void Compile(Assembly assembly)
    {
        const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
        foreach (Type type in assembly.GetTypes())
        {
            if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
                continue;
            try
            {
                foreach (MethodBase method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                    if (!method.IsAbstract && !method.ContainsGenericParameters)
                        RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
            catch (Exception error)
            {
                // Code for another kind of machine. It must not keep the player from flying, who never calls it.
                Log.Warning($"{type} can't be compiled here: {error.Message}");
            }
        }
    }
}
