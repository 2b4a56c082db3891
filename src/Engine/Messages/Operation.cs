using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>One public operation of a component or object, callable by name with at most one argument.</summary>
public abstract class Operation
{
    /// <summary>Null for an operation without parameter.</summary>
    public Type? ParameterType { get; private protected set; }

    public string Name { get; private set; } = "";

    /// <summary>See <see cref="ActsOnceAttribute"/>.</summary>
    public bool ActsOnce { get; private set; }

    /// <summary>
    /// It senses somebody who is there, and hears of him again in a loaded game. What else acts once has done it, see
    /// <see cref="Scene.IsBack"/>.
    /// </summary>
    public bool Senses { get; private set; }

    /// <summary>
    /// A loaded game calls it again when a level's event had called it: what it did holds from then on, and nobody else writes it down.
    /// </summary>
    public bool IsCalledAgain { get; private set; }

    /// <summary>The property that it sets, if it does no more.</summary>
    public PropertyInfo? Property { get; private set; }

    /// <summary>What its argument is the name of.</summary>
    internal NameOfAttribute? Names { get; private set; }

    /// <summary>Makes a caller that costs little more than the call itself.</summary>
    internal static Operation Create(Type owner, MethodInfo method)
    {
        ParameterInfo? parameter = method.GetParameters() is [var only] ? only : null;
        var caller = (Operation)Activator.CreateInstance(CallerType(owner, parameter?.ParameterType, method.ReturnType), method)!;
        caller.Name = OperationTable.NameOf(method);
        caller.ActsOnce = Says<ActsOnceAttribute>(owner, method)
            || owner.Assembly.GetCustomAttribute<ActsOnceAttribute>() is { } all
                && method.Name.StartsWith(all.Beginning, StringComparison.Ordinal);
        PropertyInfo? property = method.IsSpecialName ? method.DeclaringType!.GetProperty(caller.Name) : null;
        caller.Property = property is { GetMethod.IsPublic: true } ? property : null;
        caller.Names = parameter?.GetCustomAttribute<NameOfAttribute>() ?? property?.GetCustomAttribute<NameOfAttribute>();
        bool beginsAnew = method.IsDefined(typeof(BeginsAnewAttribute)) || Says<BeginsAnewAttribute>(method);
        caller.Senses = caller.ActsOnce && beginsAnew;
        caller.IsCalledAgain = !caller.ActsOnce && !beginsAnew;
        if (parameter is { HasDefaultValue: true })
        {
            caller.SetDefault(parameter.DefaultValue);
        }

        return caller;
    }

    /// <summary>The operation can do without its argument.</summary>
    public bool IsArgumentOptional { get; private protected set; }

    /// <summary>True if a value can be handed over as it is, or as a whole number to a real one.</summary>
    public abstract bool Accepts(object? argument);

    /// <summary>
    /// Does nothing when calls like this one have set each other off without end, nor when it was done before the game was saved.
    /// </summary>
    public void Call(SceneItem target, object? argument)
    {
        if (ActsOnce && target.Scene.IsReplay)
        {
            return;
        }

        CallChain chain = target.Scene.Calls;
        if (chain.Enter(target, Name))
        {
            try
            {
                Run(target, argument);
            }
            finally
            {
                chain.Leave();
            }
        }
    }

    /// <summary>All of this name that the component has, or the object.</summary>
    public static IReadOnlyList<Operation> Of(SceneItem target, string name) =>
        (target is Component component ? component.Kind.Operations : SceneObject.OwnOperations).All(name);

    /// <param name="isForLevel">The data of a level says so, and not code.</param>
    /// <param name="caller">Whose event or message it is, if that is known.</param>
    internal void Call(SceneItem target, object? argument, bool isForLevel, SceneObject? caller)
    {
        if (!isForLevel || !IsLeftOut(target, argument, caller))
        {
            Call(target, argument);
        }
    }

    /// <summary>A raised value that the operation doesn't want is none.</summary>
    private bool IsLeftOut(SceneItem target, object? argument, SceneObject? caller) =>
        target.Scene.CallListener?.LeavesOut(caller, target, this, Accepts(argument) ? argument : null) == true;

    private protected abstract void Run(object target, object? argument);

    private protected virtual void SetDefault(object? value) { }

    private static bool Says<TMark>(Type owner, MethodInfo method)
        where TMark : Attribute =>
        method.IsDefined(typeof(TMark))

        // A mark on a class says nothing of what all components have: somebody may be given an ability by switching one on.
        || (method.DeclaringType != typeof(Component) && owner.IsDefined(typeof(TMark), inherit: false))
        || Says<TMark>(method);

    /// <summary>The mark stands before the property that it sets.</summary>
    private static bool Says<TMark>(MethodInfo method)
        where TMark : Attribute =>
        method.IsSpecialName && method.DeclaringType!.GetProperty(method.Name[4..])?.IsDefined(typeof(TMark)) == true;

    private static Type CallerType(Type owner, Type? parameter, Type result) => (parameter, result == typeof(void)) switch
    {
        (null, true) => typeof(Plain<>).MakeGenericType(owner),
        (null, false) => typeof(PlainWithResult<,>).MakeGenericType(owner, result),
        (_, true) => typeof(Taking<,>).MakeGenericType(owner, parameter),
        _ => typeof(TakingWithResult<,,>).MakeGenericType(owner, parameter, result),
    };

    private sealed class Plain<TOwner>(MethodInfo method) : Operation
        where TOwner : class
    {
        private readonly Action<TOwner> call = method.CreateDelegate<Action<TOwner>>();

        public override bool Accepts(object? argument) => argument == null;

        private protected override void Run(object target, object? argument) => call((TOwner)target);
    }

    private sealed class PlainWithResult<TOwner, TResult>(MethodInfo method) : Operation
        where TOwner : class
    {
        private readonly Func<TOwner, TResult> call = method.CreateDelegate<Func<TOwner, TResult>>();

        public override bool Accepts(object? argument) => argument == null;

        private protected override void Run(object target, object? argument) => call((TOwner)target);
    }

    private abstract class TakingOne<TValue> : Operation
    {
        private TValue fallback = default!;

        protected TakingOne() => ParameterType = typeof(TValue);

        private protected override void SetDefault(object? value)
        {
            IsArgumentOptional = true;
            fallback = value is TValue given ? given : default!;
        }

        public override bool Accepts(object? argument) => argument switch
        {
            TValue => true,
            null => default(TValue) == null || IsArgumentOptional,
            int => typeof(TValue) == typeof(float),
            _ => false,
        };

        protected TValue Convert(object? argument) => argument switch
        {
            TValue value => value,
            int whole when typeof(TValue) == typeof(float) => (TValue)(object)(float)whole,
            _ => fallback,
        };
    }

    private sealed class Taking<TOwner, TValue>(MethodInfo method) : TakingOne<TValue>
        where TOwner : class
    {
        private readonly Action<TOwner, TValue> call = method.CreateDelegate<Action<TOwner, TValue>>();

        private protected override void Run(object target, object? argument) => call((TOwner)target, Convert(argument));
    }

    private sealed class TakingWithResult<TOwner, TValue, TResult>(MethodInfo method) : TakingOne<TValue>
        where TOwner : class
    {
        private readonly Func<TOwner, TValue, TResult> call = method.CreateDelegate<Func<TOwner, TValue, TResult>>();

        private protected override void Run(object target, object? argument) => call((TOwner)target, Convert(argument));
    }
}
