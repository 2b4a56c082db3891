/*
 * Takes a snapshot of a scene as a tree of objects with simplified values, and tells what differs
 * between two snapshots. Of reads the scene, lets the game run on, reads it again, and puts the
 * shared Lively marker over values that changed meanwhile, so that Compare passes over them.
 * Within one reading, Excuse fills the table of excused objects, then Read builds the tree, with
 * MembersOf choosing members by reflection and Simplify reducing their values. Compare pairs
 * objects by name rather than identity, so the readings may come from two games. IsSame and
 * HasMoved hold the tolerances for both steps.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// All that can be seen of a scene from outside: which objects there are, where and how they stand, and every public value of every
/// component. What changes by itself within a second, and what <see cref="BeginsAnewAttribute"/> excuses, isn't in it.
/// </summary>
public sealed class SceneReading
{
    /// <summary>As much of a number, and at least that of 1.</summary>
    private const float Tolerance = 0.05f;

    /// <summary>Of directions, and of speeds and the like in parts of their length: about as much as <see cref="LeastTurn"/>.</summary>
    private const float LeastBend = 0.14f;

    /// <summary>Metres. A stack that settles hasn't been moved.</summary>
    private const float LeastMove = 0.35f;

    /// <summary>Degrees.</summary>
    private const float LeastTurn = 8f;

    /// <summary>What drifts by this much of both in a second goes on drifting.</summary>
    private const float Drift = 0.1f;

    /// <summary>
    /// Simplify cuts longer lists here, so lists of 61 and of 70 entries look equally long, and a
    /// change in the 61st goes unseen.
    /// </summary>
    private const int LongestList = 60;
    /// <summary>
    /// Lists count as a level too. A record at depth 4 or below becomes null, which also ends
    /// records that contain each other.
    /// </summary>
    private const int DeepestRecord = 4;

    /// <summary>Stands for what changes by itself.</summary>
    private static readonly object Lively = new();

    /// <summary>
    /// The flag belongs to the key, because the same type yields more members when isSameMoment is
    /// set.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, bool), Member[]> Members = new();
    private static readonly ConcurrentDictionary<Type, Holder[]> Holders = new();
    private static readonly ConcurrentDictionary<Type, AnewReach?> Reaches = new();

    /// <summary>
    /// Holds the kept objects of all depths, keyed by identity. That serves only to pair two
    /// readings of one scene, as in Of; Compare goes down from the roots instead.
    /// </summary>
    private readonly Dictionary<SceneObject, Thing> things = [];
    private readonly List<Thing> roots = [];

    /// <summary>What components say of other objects that they hold.</summary>
    private readonly Dictionary<SceneObject, AnewReach> excused = [];

    /// <summary>Whoever fights goes on with it in the loaded game.</summary>
    private readonly bool isSameMoment;

    private SceneReading(Scene scene, bool isSameMoment)
    {
        this.isSameMoment = isSameMoment;
        // All roots must be excused before the first is read: a component under one root may hold
        // an object under another.
        foreach (Transform root in scene.Roots)
        {
            Excuse(root);
        }

        roots.AddRange(scene.Roots.Select(root => Read(root, arePlacesAnew: false)).OfType<Thing>());
    }

    /// <summary>Reads twice.</summary>
    public static SceneReading Of(TestGame game, bool isSameMoment = false)
    {
        // This reading is the one returned, so its values are those from before the run, while the
        // game itself stays a second further on.
        var reading = new SceneReading(game.Scene, isSameMoment);
        game.Run(1);
        var later = new SceneReading(game.Scene, isSameMoment);
        // What has vanished from the later reading arrives in Follow as null.
        foreach ((SceneObject item, Thing thing) in reading.things)
        {
            thing.Follow(later.things.GetValueOrDefault(item));
        }

        foreach (Thing thing in later.things.Where(one => !reading.things.ContainsKey(one.Key)).Select(static one => one.Value))
        {
            thing.IsLively = true;
        }

        return reading;
    }

    /// <summary>
    /// What is different in a later reading. Of what is gone, new, or switched on or off as a whole, only the topmost object is told.
    /// </summary>
    public List<Difference> Compare(SceneReading later)
    {
        // Both lists are filled over the whole tree before they are matched. An object that
        // changed its parent is gone in one branch and new in another, and only here do the two
        // meet.
        List<Difference> found = [];
        List<(Thing Thing, string Path)> gone = [], made = [];
        Compare(roots, later.roots, "", found, gone, made);
        foreach ((Thing thing, string path) in gone)
        {
            // What only hangs on something else is where it was.
            int same = made.FindIndex(one => one.Thing.Name == thing.Name && one.Thing.Nature == thing.Nature
                && !HasMoved(thing.WorldPlace, one.Thing.WorldPlace, 1f));
            if (same < 0)
            {
                found.Add(new Difference(path, $"gone: {thing.Nature}", null, null));
            }
            else
            {
                // Taken out, so that one new object accounts for one gone object at most: if two
                // like crates vanish and one turns up at their place, one is still told as gone.
                // The values of such a pair aren't compared.
                made.RemoveAt(same);
            }
        }

        found.AddRange(made.Select(static one => new Difference(one.Path, $"new: {one.Thing.Nature}", null, null)));
        return found;
    }

    private static void Compare(
        List<Thing> before, List<Thing> after, string above, List<Difference> found,
        List<(Thing Thing, string Path)> gone, List<(Thing Thing, string Path)> made)
    {
        // Names from both sides, or objects whose name occurs only in the later reading would
        // never get into the list of new ones.
        foreach (string name in before.Concat(after).Select(static thing => thing.Name).Distinct())
        {
            List<Thing> left = [.. after.Where(thing => thing.Name == name)];
            // A name that occurs once on each side is paired at any distance, so that a long move
            // is told as another place, not as one object gone and one new.
            bool isAlone = left.Count < 2 && before.Count(thing => thing.Name == name) < 2;
            foreach (Thing thing in before.Where(thing => thing.Name == name))
            {
                // Of several with one name, each is the one at its place.
                Thing? same = isAlone ? left.FirstOrDefault() : left.MinBy(other => Vector3.DistanceSquared(thing.Place, other.Place));
                // MinBy gives null for an empty list of objects. With three of a name before and
                // two after, the third finds nobody left and counts as gone.
                if (same != null)
                {
                    left.Remove(same);
                    Compare(thing, same, above + name, found, gone, made);
                }
                else if (!thing.IsLively && !thing.IsFleeting)
                {
                    gone.Add((thing, above + name));
                }
            }

            made.AddRange(left.Where(static thing => !thing.IsLively && !thing.IsFleeting).Select(thing => (thing, above + name)));
        }
    }

    private static void Compare(
        Thing before, Thing after, string path, List<Difference> found,
        List<(Thing Thing, string Path)> gone, List<(Thing Thing, string Path)> made)
    {
        // An object that was switched off has been read without values or children, so there is
        // nothing further to compare below it.
        if (before.IsActive != after.IsActive)
        {
            if (!before.IsLively && !after.IsLively)
            {
                found.Add(new Difference(path, $"active: {before.Nature}", before.IsActive, after.IsActive));
            }

            return;
        }

        // Only values of the earlier reading are looked at, and one that is missing later counts
        // as Lively. A component that runs on one side alone therefore yields no difference in its
        // members.
        foreach ((string name, object? value) in before.Values)
        {
            object? other = after.Values.GetValueOrDefault(name, Lively);
            // Read writes "place", "turn" and "size" without a dot, and all that comes from a
            // component as "kind.member".
            bool isPlace = !name.Contains('.', StringComparison.Ordinal);
            if (isPlace && before.IsFleeting && after.IsFleeting)
            {
                continue;
            }

            if (value != Lively && other != Lively && !IsSame(value, other))
            {
                string kind = isPlace ? $"{name}: {before.Nature}" : name;
                found.Add(new Difference(path, kind, value, other));
            }
        }

        // Reached for fleeting objects as well: only their own place was passed over, not what
        // hangs below them.
        Compare(before.Children, after.Children, path + "/", found, gone, made);
    }

    /// <summary>What a level can see of a component or record: its public fields and properties.</summary>
    private Member[] MembersOf(Type type) => Members.GetOrAdd((type, isSameMoment), static key => FindMembers(key.Item1, key.Item2));

    /// <summary>
    /// Inherited members are included. Indexers have to stay out, since Get hands over the owner
    /// and no index.
    /// </summary>
    private static Member[] FindMembers(Type type, bool isSameMoment) =>
    [
        .. type.GetFields(BindingFlags.Instance | BindingFlags.Public).Where(field => IsRead(field, field.FieldType, isSameMoment))
            .Select(static field => new Member(field.Name, field.GetValue)),
        .. type.GetProperties(BindingFlags.Instance | BindingFlags.Public).Where(property => property.GetMethod is { IsPublic: true }
            && property.GetIndexParameters().Length == 0 && property.DeclaringType != typeof(SceneItem)
            && property.DeclaringType != typeof(Component)
            && IsRead(property, property.PropertyType, isSameMoment))
            .Select(static property => new Member(property.Name, property.GetValue)),
    ];

    /// <summary>
    /// A marked member is left out, unless the reading is of the same moment and its mark says
    /// OnlyIfSpared. Nullable types are unwrapped first, so that a double? is left out like a
    /// double.
    /// </summary>
    private static bool IsRead(MemberInfo member, Type type, bool isSameMoment)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;

        // Moments are counted from the level's start, and are the only numbers of this type.
        return type != typeof(object) && type != typeof(double) && !typeof(SceneEventBase).IsAssignableFrom(type)
            && DataType.IsData(type)
            && (member.GetCustomAttribute<BeginsAnewAttribute>() is not { } mark || (isSameMoment && mark.OnlyIfSpared));
    }

    /// <summary>Members whose marks say something of the objects that they hold, also those of records.</summary>
    private static IEnumerable<Holder> HoldersOf(Type type, int depth)
    {
        foreach (MemberInfo member in type.GetMembers(BindingFlags.Instance | BindingFlags.Public)
            .Where(static one => one is FieldInfo or PropertyInfo { GetMethod.IsPublic: true }))
        {
            Type held = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
            held = DataType.ElementOf(held) ?? held;
            if (member.GetCustomAttribute<BeginsAnewAttribute>() is { } mark)
            {
                // A mark that reaches no further than Values needs no holder: IsRead already keeps
                // the member itself out.
                if (mark.Reach > AnewReach.Values)
                {
                    yield return new Holder(owner => AllIn(Get(member, owner)), mark.Reach);
                }
            }
            else if (depth < 2 && held.IsClass && DataType.IsRecord(held))
            {
                // Starting from a component at depth 0, this enters records at depths 1 and 2 and
                // no deeper. The limit also ends a record type that has itself as a member.
                foreach (Holder inner in HoldersOf(held, depth + 1))
                {
                    // Chains the searches: the outer member gives one record or a list of them,
                    // empty entries are dropped, and the inner holder looks into each that
                    // remains.
                    yield return new Holder(owner => AllIn(Get(member, owner)).Where(static one => one != null)
                        .SelectMany(one => inner.Find(one!)), inner.Reach);
                }
            }
        }
    }

    /// <summary>
    /// A single value becomes a sequence of one, even when it is null, so callers have to pass over
    /// nulls.
    /// </summary>
    private static IEnumerable<object?> AllIn(object? value) => value is IList all ? all.Cast<object?>() : [value];

    private static object? Get(MemberInfo member, object owner) =>
        member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner);

    /// <summary>
    /// Null means that the class carries no mark, which differs from a mark with the lowest reach:
    /// Read leaves the values of any marked component out.
    /// </summary>
    private static AnewReach? ReachOf(Component component) =>
        Reaches.GetOrAdd(component.GetType(), static type => type.GetCustomAttribute<BeginsAnewAttribute>()?.Reach);

    private void Excuse(Transform transform)
    {
        if (transform.Object.Get<ragdollActivator>() is { playerState: ragdollActivator.healthState.dead, usedByAI: true } dead
            && dead.characterBody.OrNull() is { } body)
        {
            // He lies where he fell. What he thought, nobody asks any more.
            excused[body] = excused[transform.Object] = AnewReach.All;
        }

        foreach (Component component in transform.Object.Components.Where(static one => one.IsRunning))
        {
            foreach (Holder holder in Holders.GetOrAdd(component.GetType(), static type => [.. HoldersOf(type, 0)]))
            {
                foreach (object? held in holder.Find(component))
                {
                    // A held component stands for its object. Null, values of other types and
                    // objects no longer alive excuse nobody.
                    if (((held as Component)?.Object ?? held as SceneObject) is { } item && item.IsAlive())
                    {
                        excused[item] = holder.Reach;
                    }
                }
            }
        }

        foreach (Transform child in transform.Children)
        {
            Excuse(child);
        }
    }

    /// <summary>
    /// Gives null for an object that is left out, and its children go with it. With arePlacesAnew,
    /// something further up has said that places below it begin anew.
    /// </summary>
    private Thing? Read(Transform transform, bool arePlacesAnew)
    {
        SceneObject item = transform.Object;
        AnewReach? reach = item.Components.Max(ReachOf);
        // The farther reach wins. A comparison with null is false, so with no mark of its own
        // (null > Place is false, and negated it is true) the object gets what its holder says.
        reach = excused.TryGetValue(item, out AnewReach other) && !(reach > other) ? other : reach;
        if (reach == AnewReach.All || item.Components.Any(static one => one is IUsedUp { isUsedUp: true }))
        {
            return null;
        }

        var thing = new Thing(item);
        // Add throws if an object is met twice, so each must be reachable by one way only;
        // ChildrenOf has to keep to that when it moves a weapon.
        things.Add(item, thing);
        if (!item.IsActive)
        {
            // Whoever sleeps may not even be able to answer.
            return thing;
        }

        // PlacesBelow doesn't count here, for it frees the children and not the object itself.
        // Place in turn isn't handed down: children are measured from their parent, so its move
        // doesn't change their numbers.
        bool isPlaceAnew = arePlacesAnew || other == AnewReach.Place || item.Components.Any(static one => ReachOf(one) == AnewReach.Place);
        if (!isPlaceAnew)
        {
            thing.Values["place"] = transform.LocalPosition;
            // A body that physics moves is compared by its place, but not by how it has come to
            // lie.
            if (item.Get<Rigidbody>() is not { IsKinematic: false })
            {
                thing.Values["turn"] = transform.LocalRotation;
            }

            // As a Vector4 it is measured in parts of its length, not in metres. For (1, 1, 1), of
            // length 1.73, 0.14 × 1.73 = 0.24 is allowed: 1.2 on one axis passes, 1.3 doesn't.
            thing.Values["size"] = new Vector4(transform.LocalScale, 0f);
        }

        Dictionary<string, int> kinds = [];
        foreach (Component component in item.Components.Where(static one => one is not Engine.Transform && ReachOf(one) == null))
        {
            string kind = component.GetType().Name;
            // The second of a kind is named "kind 2" and so on, or its values would overwrite
            // those of the first. Copies are thus matched by their order on the object.
            int copy = kinds[kind] = kinds.GetValueOrDefault(kind) + 1;
            kind = copy == 1 ? kind : $"{kind} {copy}";
            thing.Values[$"{kind}.Enabled"] = component.Enabled;
            // A component that isn't running is never asked for its members; only its Enabled is
            // kept.
            foreach (Member member in component.IsRunning ? MembersOf(component.GetType()) : [])
            {
                thing.Values[$"{kind}.{member.Name}"] = Simplify(member.Get(component), 0);
            }
        }

        thing.Children.AddRange(
            ChildrenOf(transform)
                .Select(child => Read(child, arePlacesAnew || item.Components.Any(static one => ReachOf(one) == AnewReach.PlacesBelow)))
                .OfType<Thing>());
        return thing;
    }

    /// <summary>A weapon hangs on a back or in a hand: it belongs to what says how it is held.</summary>
    private static IEnumerable<Transform> ChildrenOf(Transform transform)
    {
        // Left out here only while its holder lives. Once that is gone, the weapon is read under
        // its own parent again.
        IEnumerable<Transform> children = transform.Children.Where(static child =>
            child.Object.Get<playerWeaponSystem>() is not { isMounted: false, IKWeaponManager: { } hold } || !hold.IsAlive());
        return transform.Object.Get<IKWeaponSystem>()?.getWeaponSystemManager().OrNull() is { } weapon
            ? children.Append(weapon.Transform) : children;
    }

    /// <summary>Numbers, texts, and lists of such: nothing that lives on.</summary>
    private object? Simplify(object? value, int depth)
    {
        // The order matters: texts, truth values and enums are IConvertible too and must be caught
        // before the numbers. As numbers, enum values 20 and 21 would pass for the same, since 5%
        // of 20 is 1.
        switch (value)
        {
            case null or string or bool or Quaternion or Vector4:
                return value;
            case Enum:
                return value.ToString();
            case inventoryInfo { amount: 0 }:
                // An empty slot has nothing to say.
                return null;
            case IConvertible number:
                return number.ToDouble(null);
            case Vector2 pair:
                return new Vector4(pair, 0f, 0f);
            case Vector3 triple:
                // Wrapped, so that HasMoved treats it as a direction or speed. Only an object's
                // own place stays a Vector3 and is measured in metres.
                return new Vector4(triple, 0f);
            case SceneObject other:
                // Links are compared by name, because the object itself is another one in another
                // game.
                return other.IsAlive() ? other.Name : null;
            case Component other:
                return other.IsAlive() ? other.Object.Name : null;
            case IAsset:
                return value.GetType().GetProperty("Name")?.GetValue(value) as string;
            case IList list:
                return list.Cast<object?>().Take(LongestList).Select(one => Simplify(one, depth + 1)).ToArray();
            default:
                // MembersOf gives the same array for the same type, so IsSame can compare two
                // records position by position.
                return depth >= DeepestRecord || !DataType.IsRecord(value.GetType()) ? null
                    : Array.ConvertAll(MembersOf(value.GetType()),
                        member => new KeyValuePair<string, object?>(member.Name, Simplify(member.Get(value), depth + 1)));
        }
    }

    /// <summary>
    /// Numbers may differ by 5% of the first, or by 0.05 below 1: 100 and 104 are the same, 100 and
    /// 106 aren't. Equals comes first because infinity minus itself is NaN, which no tolerance
    /// would let pass.
    /// </summary>
    private static bool IsSame(object? one, object? other) => (one, other) switch
    {
        (double a, double b) => a.Equals(b) || Math.Abs(a - b) <= Tolerance * Math.Max(1, Math.Abs(a)),
        (Vector4 or Vector3 or Quaternion, Vector4 or Vector3 or Quaternion) => !HasMoved(one, other, 1f),
        (object?[] a, object?[] b) => a.Length == b.Length && a.Zip(b).All(static pair => IsSame(pair.First, pair.Second)),
        (KeyValuePair<string, object?>[] a, KeyValuePair<string, object?>[] b) => a.Zip(b)
            .All(static pair => IsSame(pair.First.Value, pair.Second.Value)),
        _ => Equals(one, other),
    };

    /// <summary>
    /// The limits shrink with least: 0.35 m and 8 degrees at 1, but 0.035 m and 0.8 degrees at
    /// Drift. The comparisons are negated so that a NaN on one side counts as moved. Of a turn, Abs
    /// makes q and -q equal, and Min keeps rounding above 1 from making Acos give NaN. Numbers and
    /// lists never count as moved here.
    /// </summary>
    private static bool HasMoved(object? one, object? other, float least) => (one, other) switch
    {
        (Vector4 a, Vector4 b) => !a.Equals(b) && !((a - b).Length() <= LeastBend * least * Maths.Clamp(a.Length(), 1f, 3f)),
        (Vector3 a, Vector3 b) => !a.Equals(b) && !(Vector3.Distance(a, b) < LeastMove * least),
        (Quaternion a, Quaternion b) => !a.Equals(b)
            && !(2f * MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1f)) * Maths.RadiansToDegrees < LeastTurn * least),
        _ => false,
    };

    /// <param name="Kind">The component and its value, such as "doorSystem.doorState"; or what is the matter with the object
    /// itself.</param>
    public sealed record Difference(string Path, string Kind, object? Before, object? After)
    {
        /// <summary>
        /// Two nulls can only mean gone or new, whose Kind is already a phrase: IsSame holds for
        /// two nulls, so no changed value gets here with both.
        /// </summary>
        public override string ToString() =>
            Before == null && After == null ? $"{Path} is {Kind}" : $"{Path}, {Kind}: {Show(Before, After)} became {Show(After, Before)}";

        /// <summary>Of long records, only what differs from the other one.</summary>
        private static string Show(object? value, object? other) => value switch
        {
            null => "nothing",
            object?[] list =>
                $"[{string.Join(", ", list.Select((one, place) => Show(one, other is object?[] others && place < others.Length ? others[place] : null)))}]",
            KeyValuePair<string, object?>[] record => "{" + string.Join(", ", record
                .Select((one, place) => (one, Other: other is KeyValuePair<string, object?>[] others ? others[place].Value : Lively))
                .Where(static pair => !IsSame(pair.one.Value, pair.Other))
                .Select(static pair => $"{pair.one.Key}: {Show(pair.one.Value, pair.Other)}")) + "}",
            Vector4 vector => $"({vector.X:0.##}, {vector.Y:0.##}, {vector.Z:0.##}{(vector.W == 0f ? "" : $", {vector.W:0.##}")})",
            Vector3 place => place.ToString("0.##"),
            Quaternion turn => turn.ToEuler().ToString("0"),
            double number => number.ToString("0.###"),
            _ => value.ToString()!,
        };
    }

    private sealed record Member(string Name, Func<object, object?> Get);

    /// <summary>
    /// Find takes a component of the type it was made for and may give nulls.
    /// </summary>
    private sealed record Holder(Func<object, IEnumerable<object?>> Find, AnewReach Reach);

    /// <summary>
    /// Name, places and activity are copied when the object is read, and stay as they were while
    /// the game runs on. IsFleeting isn't copied: it asks the object's components each time.
    /// </summary>
    private sealed class Thing(SceneObject item)
    {
        public string Name { get; } = item.Name;

        /// <summary>
        /// Pairs siblings of one name, and is there even when "place" was left out of Values.
        /// </summary>
        public Vector3 Place { get; } = item.Transform.LocalPosition;

        public Vector3 WorldPlace { get; } = item.Transform.Position;

        public bool IsActive { get; } = item.IsActive;

        /// <summary>It came, went, or was switched on or off while somebody looked.</summary>
        public bool IsLively { get; set; }

        /// <summary>Nobody misses it: it has nothing to show but what begins anew.</summary>
        public bool IsFleeting => item.Components.Skip(1).All(static one => ReachOf(one) != null)
            && Children.TrueForAll(static child => child.IsFleeting);

        /// <summary>
        /// Names at most three components after the first, such as "Rigidbody+BoxCollider". An
        /// object with only its first one is called "Transform".
        /// </summary>
        public string Nature { get; } = string.Join(
            '+', item.Components.Skip(1).Take(3).Select(static one => one.GetType().Name)) is { Length: > 0 } all ? all : "Transform";

        public Dictionary<string, object?> Values { get; } = [];

        public List<Thing> Children { get; } = [];

        public void Follow(Thing? later)
        {
            // A null is an object that went away or was left out of the later reading. Its values
            // stay as they are, but Compare won't tell it as gone.
            IsLively = later == null || later.IsActive != IsActive;
            foreach ((string name, object? value) in Values)
            {
                // IsSame catches jumps in numbers, texts and lists, HasMoved also slow motion: a
                // car that rolls 0.1 m is within 0.35 m, but beyond 0.035 m, and so is lively. A
                // value missing from the later reading comes as null and turns lively too, unless
                // it was null before.
                if (later?.Values.GetValueOrDefault(name) is var next && later != null
                    && (!IsSame(value, next) || HasMoved(value, next, Drift)))
                {
                    // Replacing the value of a key that is there is allowed during this loop;
                    // adding a key would make the enumeration throw.
                    Values[name] = Lively;
                }
            }
        }
    }
}
