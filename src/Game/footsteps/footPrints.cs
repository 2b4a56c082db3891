namespace Tarnwick.Game;

/// <summary>Prints that feet leave. Those of all characters lie on the same sheets, and move with what they lie on.</summary>
public sealed class footPrints : ComponentPart<footStepManager>
{
    private bool usingCenterSideToLeft;

    public bool useFootPrints;

    /// <summary>What prints can lie on.</summary>
    public LayerMask layer;
    public SceneObject? rightFootPrint;
    public SceneObject? leftFootPrint;

    /// <summary>Surfaces with prints of their own get those.</summary>
    public bool useFootPrintsFromStates;
    public bool useFootPrintMaxAmount;

    /// <summary>Of all characters together.</summary>
    [Within(0, 10000)] public int footPrintMaxAmount;
    public bool removeFootPrintsInTime;

    /// <summary>Seconds.</summary>
    public float timeToRemoveFootPrints;
    public bool vanishFootPrints;

    /// <summary>Alpha a second.</summary>
    public float vanishSpeed;

    /// <summary>The ground must be nearer than this below the foot.</summary>
    public float maxFootPrintDistance;

    /// <summary>How far beside the middle prints lie when no animated foot leaves them.</summary>
    public float distanceBetweenPrintsInFisrtPerson;

    /// <summary>Holds what the feet of all characters leave.</summary>
    internal static Transform Parent(Scene scene) => commonPlaces.Find(scene, "Foot Prints Parent");

    internal void leave(footStep.footType side, stepSurfaces.footStepsLayer surface)
    {
        if (!useFootPrints)
        {
            return;
        }

        Vector3 from = Transform.Position;
        bool isRight = side == footStep.footType.right;
        if (side == footStep.footType.center)
        {
            isRight = usingCenterSideToLeft;
            usingCenterSideToLeft = !usingCenterSideToLeft;
            from += Transform.Right * (isRight ? distanceBetweenPrintsInFisrtPerson : -distanceBetweenPrintsInFisrtPerson);
        }
        else
        {
            from = (isRight ? Owner.rightFoot : Owner.leftFoot).OrNull()?.Transform.Position ?? from;
        }

        bool isOwn = useFootPrintsFromStates && surface.useFootPrints;
        (SceneObject? right, SceneObject? left) =
            isOwn ? (surface.rightFootPrint, surface.leftFootPrint) : (rightFootPrint, leftFootPrint);
        SceneObject? template = isRight ? right : left;
        if (template.IsAlive()
            && Physics.Look(from + (Transform.Up * 0.1f), -Transform.Up, out RayHit hit, maxFootPrintDistance + 0.1f, layer)
            && findSheet(template, isOnlyOne: left == right) is { } sheet)
        {
            Vector3 size = template.Transform.LocalScale;
            sheet.Add(hit.Point + (hit.Normal * 0.013f), surfacePlace.Lay(Transform.Rotation, hit.Normal),
                new Vector2(size.X, size.Z), hit.Transform);
        }
    }

    private Marks? findSheet(SceneObject template, bool isOnlyOne)
    {
        float lasts = removeFootPrintsInTime ? timeToRemoveFootPrints : vanishFootPrints ? 1e-3f : 0f;
        Marks? sheet = markSheets.Find(template, Parent(Scene), lasts, vanishFootPrints && vanishSpeed > 0f ? 1f / vanishSpeed : 0f);
        if (useFootPrintMaxAmount && footPrintMaxAmount > 0)
        {
            // Left and right ones lie on a sheet each, unless they are the same.
            sheet?.Most = isOnlyOne ? footPrintMaxAmount : (footPrintMaxAmount + 1) / 2;
        }

        return sheet;
    }
}
