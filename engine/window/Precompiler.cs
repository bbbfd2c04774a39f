using System.Reflection;
using System.Runtime.CompilerServices;

namespace Lampwarden.Engine;

/// <summary>
/// The runtime compiles a method when it is first called: the first shot of a battle would wait for a few hundred of them, and
/// miss two frames. This has them compiled on another core while the player signs in.
/// </summary>
public static class Precompiler
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Compiles the methods of all classes that the <see cref="Registry"/> knows by now.</summary>
    public static void Begin()
    {
        if (Window.DrawsSeldom) return;    // a script does not feel a long frame
        Assembly[] assemblies = [.. Registry.Assemblies];
        new Thread(() => Array.ForEach(assemblies, Compile)) { IsBackground = true, Name = nameof(Precompiler) }.Start();
    }

    // Only compiles: nothing of the game runs here, not even a static constructor.
    static void Compile(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (!method.ContainsGenericParameters && method.GetMethodBody() != null) RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
