namespace Tarnwick.Game;

/// <summary>A blade, a rolling log, a crusher: kills, hurts or knocks down what touches it, and shoves loose things.</summary>
public sealed class damageCharacterOnCollision : Component
{
    private const float ShoveRadius = 100f;

    public bool damageEnabled = true;
    public bool addForceToRigidbodies = true;
    public float forceAmountToRigidbodies = 1000f;

    /// <summary>A touch takes all hit points.</summary>
    public bool killCharacterOnCollision = true;

    /// <summary>A touch knocks down instead.</summary>
    public bool pushCharacterOnCollision;

    /// <summary>Whoever is knocked down also loses hit points: as many as the touch was fast, in metres a second.</summary>
    public bool applyDamageWhenPushCharacter;
    public float extraForceOnCollision;

    public void setDamageEnabledState(bool state) => damageEnabled = state;

    public void disableDamage() => setDamageEnabledState(false);

    public void enableDamage() => setDamageEnabledState(true);

    /// <summary>The parts of a crusher tell only a body whom they touch. What moves it may be a clip, which gives it none.</summary>
    protected override void OnCreate()
    {
        if (Get<Collider>() == null && Object.GetInParents<Rigidbody>() == null)
        {
            Object.Add<Rigidbody>(static body => body.IsKinematic = true);
        }
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        if (!damageEnabled)
        {
            return;
        }

        SceneObject other = collision.Object;
        Vector3 place = collision.Points.Count > 0 ? collision.Points[0] : other.Transform.Position;
        if (addForceToRigidbodies && applyDamage.canApplyForce(other))
        {
            other.Get<Rigidbody>()!.AddExplosionForce(forceAmountToRigidbodies, place, ShoveRadius);
        }

        if (killCharacterOnCollision)
        {
            // An armoured part would let only a share of it through.
            float share = other.Get<characterDamageReceiver>() is { damageMultiplier: > 0f and < 1f } part ? part.damageMultiplier : 1f;
            hurt(other, MathF.Ceiling(applyDamage.getCurrentHealthAmount(other) / share), place);
        }
        else if (pushCharacterOnCollision)
        {
            Vector3 direction = (place - Transform.Position).Normalized();
            applyDamage.pushCharacter(other, extraForceOnCollision > 0f ? direction * extraForceOnCollision : direction);
            if (applyDamageWhenPushCharacter)
            {
                hurt(other, collision.RelativeVelocity.Length(), place);
            }
        }
    }

    private void hurt(SceneObject other, float amount, Vector3 place) => applyDamage.checkHealth(
        Object, other, amount, Transform.Forward, place, Object, damageConstant: false, searchClosestWeakSpot: true);
}
