namespace Tarnwick.Engine;

/// <summary>
/// An operation that sets something which its component keeps in saved games by itself. A loaded game that tells again what had happened
/// leaves it out: somebody may have changed it since, and the component knows how it stood at last, see <see cref="Scene.Remind"/>.
/// </summary>
/// <inheritdoc cref="ActsOnceAttribute" path="/remarks"/>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field | AttributeTargets.Class)]
public sealed class KeptAttribute : Attribute;
