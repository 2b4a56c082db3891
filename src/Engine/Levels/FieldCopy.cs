using System.Linq.Expressions;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>Copies records field by field. What a field leads to is shared, not copied. The code for it is made once for each class.</summary>
/// <typeparam name="T">Whose fields are copied; those that the two records have from elsewhere stay.</typeparam>
public static class FieldCopy<T>
    where T : class
{
    private static readonly Action<T, T> Copy = Compile();

    public static void Run(T from, T to) => Copy(from, to);

    private static Action<T, T> Compile()
    {
        ParameterExpression from = Expression.Parameter(typeof(T)), to = Expression.Parameter(typeof(T));
        var steps = new List<Expression>();
        for (Type? type = typeof(T); type != null; type = type.BaseType)
        {
            steps.AddRange(type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Select(field => Expression.Assign(Expression.Field(to, field), Expression.Field(from, field))));
        }

        return Expression.Lambda<Action<T, T>>(Expression.Block(steps), from, to).Compile();
    }
}
