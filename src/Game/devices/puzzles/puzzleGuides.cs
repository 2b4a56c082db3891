/*
 * Moves the pieces that are bound to one path, in place of the free carrying in puzzleHand. When
 * take answers true, the hand passes its drags and the letting go to this part; false leaves the
 * piece to the hand. A piece with a rail slides, even if it is also a gear.
 */
namespace Tarnwick.Game;

/// <summary>Pieces that go only one way: those on a rail slide along it, and a gear in its slot turns round with the pointer.</summary>
public sealed class puzzleGuides : ComponentPart<puzzleSystem>
{
    private railMechanism? rail;
    private Transform? gear;
    private Vector2 lastPointed;

    /// <summary>True when it goes only one way.</summary>
    internal bool take(SceneObject piece, Touch pointer)
    {
        rail = piece.Get<railMechanism>();
        gear = piece.Name == "rotatoryGear" ? piece.Transform : null;
        lastPointed = pointer.Position;
        rail.OrNull()?.setUsingRailState(true);
        return rail != null || gear != null;
    }

    internal void drag(Touch pointer)
    {
        if (rail.IsAlive())
        {
            Vector3 place = (rail.objectOnRail.OrNull() ?? rail.Transform).Position;
            rail.pullToward(Owner.pointers.placeAt(pointer.Position, Owner.pointers.depthOf(place)));
        }
        else if (gear.IsAlive() && Owner.pointers.view.IsAlive())
        {
            Vector3 seen = Owner.pointers.view.ToScreen(gear.Position);
            Vector2 middle = new(seen.X, seen.Y), before = lastPointed - middle, now = pointer.Position - middle;
            // The angle swept round the gear's middle since the last drag. From 179 to -179
            // degrees gives -358, which as a rotation equals 2, so crossing that side makes no
            // jump.
            float angle = (MathF.Atan2(now.Y, now.X) - MathF.Atan2(before.Y, before.X)) * Maths.RadiansToDegrees;
            bool isSeenFromBehind = Vector3.Dot(gear.Forward, Owner.pointers.view.Transform.Forward) > 0f;
            gear.LocalRotation *= Rotation.Euler(0f, 0f, isSeenFromBehind ? angle : -angle);
        }

        lastPointed = pointer.Position;
    }

    internal void letGo()
    {
        rail.OrNull()?.setUsingRailState(false);
        (rail, gear) = (null, null);
    }
}
