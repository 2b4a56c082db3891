/*
 * Lists the changes that can be made to the fields of a component, and makes one of them in a
 * scene. On walks the fields through Below once for each kind of change and keeps those where the
 * change would have an effect. Write finds the component again by path and type, follows the
 * dotted field name to its owner and applies the change. Both sides ask TryFindOther for the new
 * value, and both step into the first element of a list, so the names that Below builds are ones
 * that Write can follow.
 */
using System.Collections;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>A value that a level may write: where it is, and what it is changed to.</summary>
internal sealed record Option(string Room, string Path, Type Component, string Field, Option.Change Becomes)
{
    public enum Change
    {
        /// <summary>
        /// What is on goes off, what is something becomes nothing, and the other way round, as far as the field allows it.
        /// </summary>
        Opposite,

        BelowZero,
        /// <summary>
        /// Asks for 1000, or the nearest value that the limits of the field allow.
        /// </summary>
        Large,

        /// <summary>An event that switches off whoever raises it; a list whose first thing is destroyed.</summary>
        Gone,

        /// <summary>As designers write "endless".</summary>
        Endless,

        /// <summary>A list without anything in it.</summary>
        Emptied,
    }

    public bool IsHuge => Becomes is Change.Large or Change.Endless;

    /// <summary>Everything that can be written on one of a kind, also deeper in records and in the first place of lists.</summary>
    public static IEnumerable<Option> On(string room, Component component) =>
        Enum.GetValues<Change>().SelectMany(change =>
            Below(component, "", depth: 0, change)
                .Select(field => new Option(room, component.Object.Path, component.GetType(), field, change)));

    /// <summary>Writes another value, and tells which.</summary>
    public string Write(Scene scene)
    {
        // Found by path and exact type, not by reference, so an option can be written into a scene
        // other than the one it was listed from.
        Component? component = scene.FindPath(Path)?.Components.FirstOrDefault(component => component.GetType() == Component);
        object? owner = component;
        string[] steps = Field.Split('.');
        // For "a.b.c" this goes through a and b, and c is then looked up on what was reached. An
        // empty list on the way gives null, which ends in the exception below.
        foreach (string step in steps.SkipLast(1))
        {
            owner = owner == null ? null : DataType.Of(owner.GetType()).Find(step)?.Get(owner);
            owner = owner is IList list ? list.Count > 0 ? list[0] : null : owner;
        }

        if (component == null || owner == null || DataType.Of(owner.GetType()).Find(steps[^1]) is not { } field)
        {
            throw new InvalidOperationException($"{Room}: {Path} has no {Component.Name}.{Field} any more");
        }

        object? other = null;
        if (Becomes == Change.Emptied)
        {
            Empty(field, owner);
        }
        else if (Becomes == Change.Gone)
        {
            Take(field.Get(owner), component.Object);
        }
        else if (TryFindOther(field, field.Get(owner), Becomes, out other))
        {
            field.Set(owner, other);
        }

        // Emptied, Gone and a field set to nothing leave no other value to show, so the name of
        // the change stands in its place.
        return $"{Room}: {Path}: {Component.Name}.{Field} = {other ?? Becomes}";
    }

    /// <summary>
    /// Yields dotted names. The component is depth 0 and records are entered down to depth 3, so a
    /// name has at most four parts.
    /// </summary>
    private static IEnumerable<string> Below(object owner, string way, int depth, Change change)
    {
        foreach (DataField field in DataType.Of(owner.GetType()).Fields)
        {
            // Leaves out the switch of the component itself; a field of that name deeper in a
            // record is still listed.
            if (field.Name == "enabled" && depth == 0)
            {
                continue;
            }

            object? value = field.Get(owner);
            if (change == Change.Gone ? CanGo(value) : change == Change.Emptied ? CanBeEmptied(field, value)
                : TryFindOther(field, value, change, out _))
            {
                yield return way + field.Name;
            }

            // The name gets no index for a list: Write takes the first element on its own.
            object? record = value is IList { Count: > 0 } list ? list[0] : value;
            // Scene items and events are changed as a whole, by CanGo or TryFindOther, and not
            // field by field.
            if (depth < 3 && record != null && DataType.IsRecord(record.GetType())
                && record is not (IAsset or SceneItem or SceneEventBase or IList) && FlatType.Of(record.GetType()) == null)
            {
                foreach (string deeper in Below(record, $"{way}{field.Name}.", depth + 1, change))
                {
                    yield return deeper;
                }
            }
        }
    }

    /// <summary>
    /// An array has a fixed size, so it can be emptied just by setting the field to another one; a
    /// list that can shrink needs no setter.
    /// </summary>
    private static bool CanBeEmptied(DataField field, object? value) =>
        value is IList { Count: > 0 } list and not IAsset && (field.IsSettable || !list.IsFixedSize);

    private static void Empty(DataField field, object owner)
    {
        // Clear on an array would reset its elements and keep its length, so an array of length 0
        // takes its place.
        if (field.Get(owner) is Array all)
        {
            field.Set(owner, Array.CreateInstance(all.GetType().GetElementType()!, 0));
        }
        else
        {
            ((IList)field.Get(owner)!).Clear();
        }
    }

    /// <summary>
    /// A list counts by its first element alone, which must not be null; Take relies on that in its
    /// cast.
    /// </summary>
    private static bool CanGo(object? value) => value is SceneEventBase || (value is IList { Count: > 0 } list && list[0] is SceneItem);

    private static void Take(object? value, SceneObject owner)
    {
        if (value is SceneEventBase raised)
        {
            raised.Wire(owner, nameof(SceneObject.SetActive), argument: false);
        }
        else if (value is IList { Count: > 0 } list)
        {
            var thing = (SceneItem)list[0]!;
            thing.Scene.DestroyNow(thing);
        }
    }

    private static bool TryFindOther(DataField field, object? value, Change change, out object? other)
    {
        // Convert.ChangeType can't convert to a nullable type, so the type inside is used.
        Type type = Nullable.GetUnderlyingType(field.Type) ?? field.Type;
        if (change is Change.BelowZero or Change.Large or Change.Endless)
        {
            // 1e9 still fits into an int, which ends at 2,147,483,647.
            double wanted = change switch { Change.Large => 1000.0, Change.Endless => 1e9, _ => -1.0 };
            other = value is float or double or int ? Convert.ChangeType(Limit(field, wanted), type) : null;
            // In a field limited to 0 to 10, -1 is clamped to 0, which isn't below zero, so the
            // change isn't offered.
            bool isAsWanted = change != Change.BelowZero || Convert.ToDouble(other) < 0.0;
            return field.IsSettable && other != null && !other.Equals(value) && isAsWanted;
        }

        // A number goes to 0, and 0 goes to 1, within the limits: with 2 to 10, a 5 becomes 2,
        // while a 2 stays 2 and is refused below. An enum takes its first value that differs.
        other = value switch
        {
            bool flag => !flag,
            float or double or int => Convert.ChangeType(Limit(field, Convert.ToDouble(value) == 0.0 ? 1.0 : 0.0), type),
            Vector2 vector => vector == Vector2.Zero ? Vector2.One : Vector2.Zero,
            Vector3 vector => vector == Vector3.Zero ? Vector3.One : Vector3.Zero,
            string text => text.Length == 0 ? "Other" : "",
            Enum choice => Enum.GetValues(type).Cast<Enum>().FirstOrDefault(one => !one.Equals(choice), choice),
            LayerMask mask => mask == LayerMask.Nothing ? LayerMask.Everything : LayerMask.Nothing,
            _ => null,
        };
        // Null counts as a change just for a reference to a scene item that is set and may be
        // empty.
        return field.IsSettable && (other != null ? !other.Equals(value) : value is SceneItem && field.TakesNothing);
    }

    private static double Limit(DataField field, double value) =>
        field.Limits is { } limits ? Math.Clamp(value, limits.Least, limits.Most) : value;
}
