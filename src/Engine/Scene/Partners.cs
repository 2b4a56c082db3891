using System.Linq.Expressions;

namespace Tarnwick.Engine;

/// <summary>Fills the fields of a component class that are marked <see cref="PartnerAttribute"/>.</summary>
internal sealed class Partners
{
    private readonly (Func<Component, SceneItem?> Get, Action<Component, Component> Set, Finder Partner)[] fields;

    public Partners(Type type) => fields =
    [
        .. type.GetMembers().Where(static member => member.IsDefined(typeof(PartnerAttribute), inherit: true))
            .Select(member => (Getter(type, member.Name), Setter(type, member.Name), FinderFor(type, member.Name))),
    ];

    /// <summary>Takes the nearest where nobody is named.</summary>
    public void Fill(Component component) => Fill(component, null);

    /// <summary>Fills many at once. They stand close together and ask for the same few: each place is searched once for each of those.</summary>
    public static void FillAll(List<Component> components)
    {
        var known = new Dictionary<(SceneObject, Type), Component?>();
        foreach (Component component in components)
        {
            component.Kind.Partners.Fill(component, known);
        }
    }

    private void Fill(Component component, Dictionary<(SceneObject, Type), Component?>? known)
    {
        foreach ((Func<Component, SceneItem?> get, Action<Component, Component> set, Finder find) in fields)
        {
            if (!get(component).IsAlive() && Nearest(component.Object, find with { Known = known }) is { } partner)
            {
                set(component, partner);
            }
        }
    }

    private static Component? Nearest(SceneObject from, in Finder find)
    {
        Family? family = from.GetInParents<Family>();
        if (family == null)
        {
            return find.Below(from) ?? find.Above(from);
        }

        for (Transform around = from.Transform; ; around = around.Parent!)
        {
            if (find.Below(around.Object) is { } found)
            {
                return found;
            }

            if (around == family.Transform)
            {
                return null;
            }
        }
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

    private static Finder FinderFor(Type type, string name)
    {
        Type partner = Expression.PropertyOrField(Expression.Parameter(type), name).Type;
        return new Finder(partner, typeof(SceneObject).GetMethod(nameof(SceneObject.Get))!.MakeGenericMethod(partner)
            .CreateDelegate<Func<SceneObject, Component?>>());
    }

    /// <summary>Looks for a partner of one type.</summary>
    private readonly record struct Finder(Type Type, Func<SceneObject, Component?> On)
    {
        /// <summary>What was found below places already, or null.</summary>
        public Dictionary<(SceneObject, Type), Component?>? Known { get; init; }

        public Component? Below(SceneObject place)
        {
            if (Known == null)
            {
                return Search(place);
            }

            if (!Known.TryGetValue((place, Type), out Component? found))
            {
                Known[(place, Type)] = found = Search(place);
            }

            return found;
        }

        public Component? Above(SceneObject item)
        {
            for (Transform? around = item.Transform.Parent; around != null; around = around.Parent)
            {
                if (On(around.Object) is { } found)
                {
                    return found;
                }
            }

            return null;
        }

        /// <summary>Objects that are switched off count: a menu is closed when its partners look for it. Another family keeps to itself.</summary>
        private Component? Search(SceneObject item)
        {
            if (On(item) is { } own)
            {
                return own;
            }

            foreach (Transform child in item.Transform.Children)
            {
                if (!child.Object.IsLeaving && child.Object.Get<Family>() == null && Search(child.Object) is { } found)
                {
                    return found;
                }
            }

            return null;
        }
    }
}
