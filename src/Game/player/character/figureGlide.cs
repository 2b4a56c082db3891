namespace Tarnwick.Game;

/// <summary>
/// Whoever is put somewhere near, as on a seat, is there at once. His figure follows in a moment, so that one sees where he went.
/// </summary>
public sealed class figureGlide : characterPart
{
    /// <summary>Metres: the seats of a vehicle are nearer, and those that he leaves in a fall are right here.</summary>
    private const float Farthest = 4f;
    private const float Nearest = 0.3f;

    private readonly viewGlide glide = new(usualSeconds: 0.3f);
    private Routine? way;

    /// <summary>While it is on its way.</summary>
    private Transform? gliding;
    private (Vector3 Position, Quaternion Rotation) atRest;

    /// <param name="position">Where he was.</param>
    /// <param name="rotation">How he stood there.</param>
    internal void comeFrom(Vector3 position, Quaternion rotation)
    {
        // The model, with its bones.
        Transform? figure = Owner.presence.getCharacterMeshGameObject().OrNull()?.Transform.Parent;
        if (figure.IsAlive() && figure != Transform && Vector3.Distance(position, Transform.Position) is > Nearest and < Farthest)
        {
            end();
            (gliding, atRest) = (figure, (figure.LocalPosition, figure.LocalRotation));
            glide.begin((position, rotation), (Transform.Position, Transform.Rotation));
            way = StartRoutine(follow(figure, figure.Parent));
        }
    }

    /// <summary>It is where he is, such as before he falls.</summary>
    internal void end()
    {
        StopRoutine(way);
        if (gliding.IsAlive() && gliding.Parent.OrNull()?.IsAtOrBelow(Transform) == true)
        {
            (gliding.LocalPosition, gliding.LocalRotation) = atRest;
        }

        gliding = null;
    }

    private IEnumerator<Wait> follow(Transform figure, Transform? home)
    {
        // A body that falls lies in the world.
        while (!glide.isDone && figure.IsAlive() && figure.Parent == home)
        {
            (Vector3 position, Quaternion rotation) = glide.approach((Transform.Position, Transform.Rotation), Time.Delta);
            figure.LocalRotation = Transform.Rotation.Inverse() * rotation * atRest.Rotation;
            figure.LocalPosition = Transform.ToLocalPoint(position + rotation.Rotate(atRest.Position));
            yield return Wait.NextFrame;
        }

        end();
    }
}
