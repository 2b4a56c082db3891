using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Moves its object as a ferry, a lift or a turntable does, from the first step on that it is told to go.</summary>
[Order(-30)]
public sealed class Voyage : Component
{
    private Mover? mover;
    private Vector3 start;
    private Quaternion turned;
    private float time;

    /// <summary>Where it is after so many seconds, and how far it has turned, both seen from its start.</summary>
    public Func<float, (Vector3 Way, Quaternion Turn)>? Course { get; set; }

    /// <summary>
    /// All of the level that is firm hangs on one ship from now on; who and what can move by itself only stands or lies there.
    /// </summary>
    public static SceneObject Board(TestGame game, Vector3 pivot)
    {
        SceneObject ship = game.Scene.Create("Ship", pivot);
        ship.Add<Voyage>();
        foreach (Transform root in game.Scene.Roots.ToArray())
        {
            SceneObject thing = root.Object;
            bool isFirm = thing != ship && thing.Name != "Game" && thing.Get<playerController>() == null && thing.Get<Camera>() == null
                && thing.Get<Rigidbody>() is not { IsKinematic: false } && !HoldsFallen(thing);
            if (isFirm)
            {
                root.SetParent(ship.Transform, keepPose: true);
            }
        }

        return ship;
    }

    /// <summary>The limbs of somebody who hangs on a cable there are his own.</summary>
    private static bool HoldsFallen(SceneObject thing)
    {
        List<CharacterJoint> limbs = [];
        thing.GetInChildren(limbs);
        return limbs.Exists(static limb => limb.Object.GetInParents<playerController>() == null);
    }

    protected internal override void OnStart()
    {
        mover = Mover.Of(Object);
        (start, turned) = (Transform.LocalPosition, Transform.LocalRotation);
    }

    protected internal override void OnStep()
    {
        if (Course != null)
        {
            (Vector3 way, Quaternion turn) = Course(time + Time.StepLength);
            if (mover!.MoveTo(start + way, turn * turned))
            {
                time += Time.StepLength;
            }
        }
    }
}
