namespace Tarnwick.Game;

/// <summary>What a hit sets off while there is life.</summary>
public sealed class hitReactions : ComponentPart<health>
{
    /// <summary>A push is felt like a blow that takes this part of a life.</summary>
    private const float PushShare = 0.1f;

    private ParticleSystem? damageEffect;
    private IFeelsHits[] feelers = [];

    /// <summary>Particles at the place of each hit.</summary>
    public SceneObject? damagePrefab;
    public SceneEvent damageFunctionCall = new();

    /// <summary>The message that the object's own components get with the attacker; empty sends none.</summary>
    public string damageFunction = "";
    public bool useExtraDamageFunctions;
    public List<health.damageFunctionInfo> extraDamageFunctionList = [];

    /// <summary>Somebody threw it about without a wound: the voice answers as to a blow, and a guard knows who did it.</summary>
    /// <param name="fromDirection">Towards where the push came from.</param>
    public void feelPush(Vector3 fromDirection, SceneObject? attacker)
    {
        if (!Owner.death.dead)
        {
            tellFeelers(new hitNews(0f, PushShare, fromDirection.Normalized(), Transform.Position, attacker.OrNull()));
        }
    }

    /// <summary>Body and voice answer to what takes nothing. Nobody else is told, so it makes no enemies.</summary>
    internal void flinch(float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker)
    {
        var hit = new hitNews(0f, amount / MathF.Max(Owner.points.maxhealthAmount, 1f), fromDirection, damagePos, attacker.OrNull());
        foreach (IFeelsHits feeler in feelers)
        {
            if (feeler.feelsHarmlessHits)
            {
                feeler.feelHit(hit);
            }
        }
    }

    internal void prepare()
    {
        feelers = [.. Object.Components.OfType<IFeelsHits>()];
        if (damagePrefab.IsAlive())
        {
            damageEffect = Scene.Copy(damagePrefab, Transform).GetInChildren<ParticleSystem>();
        }
    }

    private void tellFeelers(in hitNews hit)
    {
        if (damageFunction.Length > 0)
        {
            Object.Send(damageFunction, hit.attacker);
        }

        foreach (IFeelsHits feeler in feelers)
        {
            feeler.feelHit(hit);
        }
    }

    internal void tell(float taken, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker)
    {
        damageFunctionCall.Raise();
        if (attacker.IsAlive())
        {
            livingBody.tellOfBlow(Object);
        }

        if (damageEffect.IsAlive())
        {
            damageEffect.Transform.SetPose(damagePos, Rotation.Look(fromDirection));
            damageEffect.Play();
        }

        Owner.damageInScreenManager?.showScreenInfo(taken, damage: true, fromDirection, Owner.points.healthAmount, attacker);
        tellFeelers(new hitNews(taken, taken / MathF.Max(Owner.points.maxhealthAmount, 1f), fromDirection, damagePos, attacker.OrNull()));
    }

    /// <summary>Whoever still lives may stagger.</summary>
    internal void answer(float taken)
    {
        health.advancedSettingsClass advanced = Owner.advancedSettings;
        if (advanced.haveRagdoll && advanced.activateRagdollOnDamageReceived && taken >= advanced.minDamageToEnableRagdoll)
        {
            advanced.ragdollEvent.Raise();
        }

        if (useExtraDamageFunctions)
        {
            foreach (health.damageFunctionInfo extra in extraDamageFunctionList)
            {
                if (taken <= extra.damageRecived)
                {
                    extra.damageFunctionCall.Raise();
                }
            }
        }
    }
}
