using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>One value that level data can set.</summary>
internal sealed class DataField
{
    private readonly FieldInfo? field;
    private readonly PropertyInfo? property;

    private DataField(MemberInfo member, Type type, bool isSettable)
    {
        Member = member;
        field = member as FieldInfo;
        property = member as PropertyInfo;
        Type = type;
        IsSettable = isSettable;
        Name = NameOf(member.Name);
        Limits = member.IsDefined(typeof(WithinAttribute)) ? member.GetCustomAttribute<WithinAttribute>() : null;
        Names = member.GetCustomAttribute<NameOfAttribute>();
        WayToCopy = ValueCopier.WayToCopy(type);
    }

    public string Name { get; }

    public Type Type { get; }

    /// <summary>False for an event, list or record that its owner keeps for good: it is filled where it stands.</summary>
    public bool IsSettable { get; }

    public MemberInfo Member { get; }

    /// <summary>The numbers that make sense, or null.</summary>
    public WithinAttribute? Limits { get; }

    /// <summary>What its text is the name of, or null.</summary>
    public NameOfAttribute? Names { get; }

    /// <summary>False for a picture, material or the like without which its owner can't be.</summary>
    public bool TakesNothing => !DataType.IsAsset(Type) || (Member is FieldInfo plain
        ? new NullabilityInfoContext().Create(plain)
        : new NullabilityInfoContext().Create(property!)).WriteState != NullabilityState.NotNull;

    /// <summary>Null where a copy may have the same value.</summary>
    public Func<object, TreeCopier, object?>? WayToCopy { get; }

    /// <summary>How level data writes the name of a member: with a small first letter.</summary>
    public static string NameOf(string member) => char.ToLowerInvariant(member[0]) + member[1..];

    /// <summary>Null for a member that level data can't set.</summary>
    public static DataField? Create(MemberInfo member)
    {
        (Type type, bool settable) = member switch
        {
            FieldInfo field => (field.FieldType, !field.IsInitOnly),
            PropertyInfo { GetMethod.IsPublic: true } property when property.GetIndexParameters().Length == 0 =>
                (property.PropertyType, property.SetMethod is { IsPublic: true }),
            _ => (typeof(void), false),
        };
        bool fillable = settable || typeof(SceneEventBase).IsAssignableFrom(type)
            || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>));
        return type != typeof(void) && fillable && DataType.IsData(type) ? new DataField(member, type, settable) : null;
    }

    /// <summary>Gives the copy of its owner a copy of this value.</summary>
    public void Copy(object from, object to, TreeCopier copier)
    {
        object? value = Get(from);
        if (!IsSettable)
        {
            ValueCopier.Refill(value, Get(to), copier);
        }
        else
        {
            Set(to, value != null && WayToCopy is { } copy ? copy(value, copier) : value);
        }
    }

    public object? Get(object owner) => field != null ? field.GetValue(owner) : property!.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (field != null)
        {
            field.SetValue(owner, value);
        }
        else
        {
            property!.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }
}
