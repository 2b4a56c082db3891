using System.Linq.Expressions;

namespace Tarnwick.Engine;

/// <summary>Fills the fields of a component class that are marked <see cref="PartnerAttribute"/>.</summary>
internal sealed class Partners
{
    private readonly (Func<Component, SceneItem?> Get, Action<Component, Component> Set, Func<SceneObject, Component?> Find)[] fields;

    public Partners(Type type) => fields =
    [
        .. type.GetMembers().Where(static member => member.IsDefined(typeof(PartnerAttribute), inherit: true))
            .Select(member => (Getter(type, member.Name), Setter(type, member.Name), Finder(type, member.Name))),
    ];

    /// <summary>Takes the nearest where nobody is named.</summary>
    public void Fill(Component component)
    {
        foreach ((Func<Component, SceneItem?> get, Action<Component, Component> set, Func<SceneObject, Component?> find) in fields)
        {
            if (!get(component).IsAlive() && Nearest(component.Object, find) is { } partner)
            {
                set(component, partner);
            }
        }
    }

    private static Component? Nearest(SceneObject from, Func<SceneObject, Component?> find)
    {
        Family? family = from.GetInParents<Family>();
        if (family == null)
        {
            return Below(from, find) ?? Above(from, find);
        }

        for (Transform around = from.Transform; ; around = around.Parent!)
        {
            if (Below(around.Object, find) is { } found)
            {
                return found;
            }

            if (around == family.Transform)
            {
                return null;
            }
        }
    }

    /// <summary>Objects that are switched off count: a menu is closed when its partners look for it. Another family keeps to itself.</summary>
    private static Component? Below(SceneObject item, Func<SceneObject, Component?> find)
    {
        if (find(item) is { } own)
        {
            return own;
        }

        foreach (Transform child in item.Transform.ChildList)
        {
            if (!child.Object.IsLeaving && child.Object.Get<Family>() == null && Below(child.Object, find) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    private static Component? Above(SceneObject item, Func<SceneObject, Component?> find)
    {
        for (Transform? around = item.Transform.Parent; around != null; around = around.Parent)
        {
            if (find(around.Object) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    private static Func<Component, SceneItem?> Getter(Type type, string name)
    {
        ParameterExpression owner = Expression.Parameter(typeof(Component));
        Expression value = Expression.PropertyOrField(Expression.Convert(owner, type), name);
        return Expression.Lambda<Func<Component, SceneItem?>>(value, owner).Compile();
    }

    private static Action<Component, Component> Setter(Type type, string name)
    {
        ParameterExpression owner = Expression.Parameter(typeof(Component)), partner = Expression.Parameter(typeof(Component));
        Expression field = Expression.PropertyOrField(Expression.Convert(owner, type), name);
        return Expression.Lambda<Action<Component, Component>>(
            Expression.Assign(field, Expression.Convert(partner, field.Type)), owner, partner).Compile();
    }

    private static Func<SceneObject, Component?> Finder(Type type, string name)
    {
        Type partner = Expression.PropertyOrField(Expression.Parameter(type), name).Type;
        return typeof(SceneObject).GetMethod(nameof(SceneObject.Get))!.MakeGenericMethod(partner).CreateDelegate<Func<SceneObject, Component?>>();
    }
}
