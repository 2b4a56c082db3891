namespace Tarnwick.Game;

/// <summary>Finds out along which axes the bones of a model run, whoever modelled it.</summary>
public sealed class boneAxes : ComponentPart<ragdollBuilder>
{
    /// <summary>The model's axes, as seen from its pelvis.</summary>
    [NotLevelData] public Vector3 vectorRight = Vector3.Right;
    [NotLevelData] public Vector3 vectorUp = Vector3.Up;
    [NotLevelData] public Vector3 vectorForward = Vector3.Forward;
    [NotLevelData] public Vector3 worldRight = Vector3.Right;
    [NotLevelData] public Vector3 worldUp = Vector3.Up;
    [NotLevelData] public Vector3 worldForward = Vector3.Forward;

    /// <summary>What the last question found: how far the vector reaches along its longest axis, and which that is.</summary>
    [NotLevelData] public float distance;
    [NotLevelData] public int direction;

    /// <summary>Finds the axis along which a vector is longest.</summary>
    public void getOrientation(Vector3 vector)
    {
        direction = getCorrectAxis(vector, true);
        distance = vector[direction];
    }

    /// <summary>The unit vector along the axis that a vector is nearest to.</summary>
    public Vector3 getDirectionAxis(Vector3 vector)
    {
        getOrientation(vector);
        Vector3 axis = Vector3.Zero;
        axis[direction] = distance > 0f ? 1f : -1f;
        return axis;
    }

    /// <summary>The number of the largest or smallest component.</summary>
    public int getCorrectAxis(Vector3 vector, bool biggest)
    {
        Vector3 size = Vector3.Abs(vector);
        int best = 0;
        for (int i = 1; i < 3; i++)
        {
            if (biggest ? size[i] > size[best] : size[i] < size[best])
            {
                best = i;
            }
        }

        return best;
    }

    /// <summary>The box around the roots of all limbs, as seen from a bone, and at least half as thick as it is long.</summary>
    public Bounds getColliderSize(Transform relativeTo)
    {
        boneFinder found = Owner.finder;
        Bounds bounds = Bounds.Of(
        [
            Vector3.Zero,
            relativeTo.ToLocalPoint(found.leftHips!.Position),
            relativeTo.ToLocalPoint(found.rightHips!.Position),
            relativeTo.ToLocalPoint(found.leftArm!.Position),
            relativeTo.ToLocalPoint(found.rightArm!.Position),
        ]);
        Vector3 size = bounds.Size;
        size[getCorrectAxis(size, false)] = size[getCorrectAxis(size, true)] * 0.5f;
        return new Bounds(bounds.Centre - (size * 0.5f), bounds.Centre + (size * 0.5f));
    }

    /// <summary>Cuts off what lies beyond a bone: below it or above it.</summary>
    public Bounds adjustColliderScale(Bounds bounds, Transform relativeTo, Transform clipTransform, bool below)
    {
        int axis = getCorrectAxis(bounds.Size, true);
        float cut = relativeTo.ToLocalPoint(clipTransform.Position)[axis];
        (Vector3 min, Vector3 max) = (bounds.Min, bounds.Max);
        if ((Vector3.Dot(relativeTo.ToWorldPoint(max) - relativeTo.ToWorldPoint(min), worldUp) > 0f) == below)
        {
            min[axis] = cut;
        }
        else
        {
            max[axis] = cut;
        }

        return new Bounds(min, max);
    }

    internal void forget() => (distance, direction) = (0f, 0);

    internal void measure(boneFinder found)
    {
        Transform pelvis = found.pelvis!;
        vectorUp = getDirectionAxis(pelvis.ToLocalPoint(found.head!.Position));
        Vector3 elbow = pelvis.ToLocalPoint(found.rightElbow!.Position);
        vectorRight = getDirectionAxis(elbow - (vectorUp * Vector3.Dot(elbow, vectorUp)));
        vectorForward = Vector3.Cross(vectorRight, vectorUp);
        worldRight = pelvis.ToWorldDirection(vectorRight);
        worldUp = pelvis.ToWorldDirection(vectorUp);
        worldForward = pelvis.ToWorldDirection(vectorForward);
    }
}
