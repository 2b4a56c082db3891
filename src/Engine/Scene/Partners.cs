namespace Tarnwick.Engine;

/// <summary>Fills the fields of a component class that are marked <see cref="PartnerAttribute"/>.</summary>
internal sealed class Partners
{
    private readonly DataField[] fields;

    public Partners(Type type) => fields =
        [.. DataType.Of(type).Fields.Where(static field => field.Member.IsDefined(typeof(PartnerAttribute), inherit: true))];

    /// <summary>Takes the nearest where nobody is named.</summary>
    public void Fill(Component component) => Fill(component, null);

    /// <summary>
    /// Fills many at once. They stand close together and ask for the same few: each place is searched once for each of those.
    /// </summary>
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
        foreach (DataField field in fields)
        {
            if (!((SceneItem?)field.Get(component)).IsAlive()
                && Nearest(component.Object, new Finder(field.Type) { Known = known }) is { } partner)
            {
                field.Set(component, partner);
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

    /// <summary>Looks for a partner of one type.</summary>
    private readonly record struct Finder(Type Type)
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
                if (around.Object.Get(Type) is { } found)
                {
                    return found;
                }
            }

            return null;
        }

        /// <summary>
        /// Objects that are switched off count: a menu is closed when its partners look for it. Another family keeps to itself.
        /// </summary>
        private Component? Search(SceneObject item)
        {
            if (item.Get(Type) is { } own)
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
