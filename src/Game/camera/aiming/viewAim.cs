namespace Tarnwick.Game;

/// <summary>
/// From where, which way and at what a player aims, whatever view shows him. Whoever shoots, casts, takes, throws or points asks here.
/// Where a camera stands in the level, the aim starts at his chest and leads to the mark, or ahead while he has none.
/// </summary>
public sealed class viewAim : ComponentPart<playerCamera>
{
    internal const float ChestHeight = 1.4f;

    /// <summary>Of the character's height now.</summary>
    private const float ChestPart = 0.75f;

    private Transform? chest;

    /// <summary>Where the aim starts, along its z axis.</summary>
    internal Transform eye => Owner.showsCharacter ? Owner.mainCameraTransform.OrNull() ?? character : pointChest();

    /// <summary>On the aim, beside the chest: what stands between the back and the camera is in nobody's way.</summary>
    internal Vector3 start
    {
        get
        {
            Transform from = eye;
            return from.Position
                + (from.Forward * MathF.Max(0f, Vector3.Dot(findChest(), from.Forward) - Vector3.Dot(from.Position, from.Forward)));
        }
    }

    /// <summary>Some metres before the chest, for whoever has nothing to aim at yet.</summary>
    internal Vector3 ahead => findChest() + (character.Forward * 4f);

    /// <summary>
    /// For whoever points something without weapon or power, in each frame: below a camera of the level his hand then moves a mark.
    /// </summary>
    internal void lead() => Owner.aim.lead();

    /// <summary>Ask anew each time: another view aims from elsewhere.</summary>
    public Transform getAim() => eye;

    private Transform character => Owner.playerControllerGameObject.OrNull()?.Transform ?? Transform;

    /// <summary>The first thing there that is no part of the character.</summary>
    internal bool find(out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Physics.LookPast(character, start, eye.Forward, out hit, distance, layers);

    private Vector3 findChest()
    {
        Transform body = character;
        float height = Owner.playerControllerManager?.capsule?.Height * ChestPart ?? ChestHeight;
        return body.Position + (Physics.UpOf(body.Object) * height);
    }

    private Transform pointChest()
    {
        if (!chest.IsAlive())
        {
            chest = Scene.Create("Aim", Owner.stage.lockedCameraElementsParent).Transform;
        }

        Vector3 from = findChest();
        chest.SetPose(from, Rotation.Look(findWay(from), Physics.UpOf(character.Object)));
        return chest;
    }

    private Vector3 findWay(Vector3 from)
    {
        Vector3 way = Owner.aim.setLookDirection ? Owner.aim.pointTargetPosition - from : character.Forward;
        if (Owner.flatWorld.using2_5ViewActive && !Owner.targets.targetToLook.IsAlive())
        {
            // Nothing leaves a flat world. Whoever turns round there is on his way to one of its sides.
            way = way.OnPlane(Owner.flatWorld.depth);
        }

        return way.LengthSquared() > 0.01f ? way.Normalized() : character.Forward;
    }
}
