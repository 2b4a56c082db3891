using System.Reflection;
using System.Reflection.Emit;

namespace Tarnwick.Engine;

/// <summary>
/// Copies the values of one class, field by field. A class that is copied often gets code of its own for that, which is several times as
/// quick; no frame waits while it is made.
/// </summary>
internal sealed class FieldsCopier(Type type, DataField[] fields)
{
    /// <summary>By then making the code would have paid.</summary>
    private const int ManyCopies = 200;

    private Action<object, object, TreeCopier>? compiled;
    private int copies;

    /// <summary>Both are of this class.</summary>
    public void Copy(object from, object to, TreeCopier copier)
    {
        if (compiled is { } own)
        {
            own(from, to, copier);
            return;
        }

        foreach (DataField field in fields)
        {
            field.Copy(from, to, copier);
        }

        if (!type.IsValueType && Interlocked.Increment(ref copies) == ManyCopies)
        {
            ThreadPool.QueueUserWorkItem(static copier => copier.MakeCode(), this, preferLocal: false);
        }
    }

    internal void MakeCode() => compiled = Compile();

    /// <summary>As if somebody had written <c>to.x = from.x;</c> for each plain value. The others go the same way as before.</summary>
    private Action<object, object, TreeCopier> Compile()
    {
        Type[] taken = [typeof(DataField[]), typeof(object), typeof(object), typeof(TreeCopier)];
        var method = new DynamicMethod($"Copy {type.Name}", null, taken, type, skipVisibility: true);
        ILGenerator code = method.GetILGenerator();
        LocalBuilder from = code.DeclareLocal(type), to = code.DeclareLocal(type);
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Castclass, type);
        code.Emit(OpCodes.Stloc, from);
        code.Emit(OpCodes.Ldarg_2);
        code.Emit(OpCodes.Castclass, type);
        code.Emit(OpCodes.Stloc, to);
        for (int i = 0; i < fields.Length; i++)
        {
            if (fields[i] is { IsSettable: true, WayToCopy: null })
            {
                code.Emit(OpCodes.Ldloc, to);
                code.Emit(OpCodes.Ldloc, from);
                if (fields[i].Member is FieldInfo field)
                {
                    code.Emit(OpCodes.Ldfld, field);
                    code.Emit(OpCodes.Stfld, field);
                }
                else
                {
                    var property = (PropertyInfo)fields[i].Member;
                    code.Emit(OpCodes.Callvirt, property.GetMethod!);
                    code.Emit(OpCodes.Callvirt, property.SetMethod!);
                }
            }
            else
            {
                code.Emit(OpCodes.Ldarg_0);
                code.Emit(OpCodes.Ldc_I4, i);
                code.Emit(OpCodes.Ldelem_Ref);
                code.Emit(OpCodes.Ldarg_1);
                code.Emit(OpCodes.Ldarg_2);
                code.Emit(OpCodes.Ldarg_3);
                code.Emit(OpCodes.Call, typeof(DataField).GetMethod(nameof(DataField.Copy))!);
            }
        }

        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object, TreeCopier>>(fields);
    }
}
