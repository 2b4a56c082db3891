namespace Tarnwick.Game;

/// <summary>A shake by name, as each view shows it.</summary>
public sealed class externalShakeInfoListElement
{
    public string name = "";
    public bool sameValueBothViews;
    public bool useDamageShakeInThirdPerson;
    public externalShakeInfo thirdPersonDamageShake = new();
    public bool useDamageShakeInFirstPerson;
    public externalShakeInfo firstPersonDamageShake = new();
}
