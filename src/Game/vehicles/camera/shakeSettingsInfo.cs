namespace Tarnwick.Game;

/// <summary>How a hit or a shot shakes the view from a vehicle.</summary>
public sealed class shakeSettingsInfo
{
    public bool useDamageShake;

    /// <summary>First person shakes as third person does.</summary>
    public bool sameValueBothViews;
    public bool useDamageShakeInThirdPerson = true;
    public externalShakeInfo thirdPersonDamageShake = new();
    public bool useDamageShakeInFirstPerson = true;
    public externalShakeInfo firstPersonDamageShake = new();

    /// <summary>Null if it doesn't show in that view.</summary>
    internal externalShakeInfo? find(bool firstPerson)
    {
        bool usesFirst = firstPerson && !sameValueBothViews;
        return !useDamageShake || !(usesFirst ? useDamageShakeInFirstPerson : useDamageShakeInThirdPerson) ? null
            : usesFirst ? firstPersonDamageShake : thirdPersonDamageShake;
    }
}
