namespace Tarnwick.Game;

/// <summary>How the weapon marks targets for its bearer; the weapons manager does it.</summary>
public sealed class weaponTargetMarks : ComponentPart<playerWeaponSystem>
{
    public bool canMarkTargets;
    public bool canMarkTargetsOnThirdPerson;
    public bool canMarkTargetsOnFirstPerson;
    public bool aimOnFirstPersonToMarkTarget;
    public float maxDistanceToMarkTargets;
    public LayerMask markTargetsLayer;
    [NameOf<TagName>] public List<string> tagListToMarkTargets = [];
    public string markTargetName = "";
    public bool useMarkTargetSound;
    public AudioClip? markTargetSound;
}
