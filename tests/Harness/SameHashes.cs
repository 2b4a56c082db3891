using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Tarnwick.Tests;

/// <summary>
/// .NET salts hash codes anew at each start, and the physics library solves contacts in the order of such codes. With another salt a fight
/// takes another turn, and a test that passed a hundred times fails on somebody else's machine. So all runs of the tests share one.
/// </summary>
internal static class SameHashes
{
    [ModuleInitializer]
    internal static void Share()
    {
        if (typeof(HashCode).GetField("s_seed", BindingFlags.Static | BindingFlags.NonPublic) is not { } salt)
        {
            throw new InvalidOperationException("Hash codes are salted in another way now: find it, or tests differ from run to run.");
        }

        // Reflection alone refuses to write what is read-only.
        var write = new DynamicMethod("Salt", null, null, typeof(HashCode).Module, skipVisibility: true);
        ILGenerator code = write.GetILGenerator();
        code.Emit(OpCodes.Ldc_I4, 12345);
        code.Emit(OpCodes.Stsfld, salt);
        code.Emit(OpCodes.Ret);
        write.CreateDelegate<Action>()();
    }
}
