using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Lets a wheel sink until it stands on something. Its whole shape goes down, so that it rolls over a kerb, and at speed feels what a line
/// would jump over.
/// </summary>
internal sealed class WheelCast
{
    /// <summary>
    /// What leans more than this is a wall, which wheels don't stand on: as the vehicle sees it, and as its weight does. Seen from a car on
    /// a hill an upright tree leans, and it would drive up the trunk.
    /// </summary>
    private const float Steepest = 0.25f;

    /// <summary>
    /// An edge that lifts the hub by more than this part of the radius over where its spring is pressed in is no step, but something to
    /// bump into: no car climbs onto another one. Ground is less steep than such an edge.
    /// </summary>
    private const float HighestStep = 0.3f;
    private const float Edge = 0.7f;

    private readonly DynamicTree tree;
    private readonly DynamicTree.SweepCastFilterPre canTouch;
    private readonly DynamicTree.SweepCastFilterPost isFloor;
    private SimBody? own;
    private LayerMask layers;
    private int ownLayer;
    private Vector3 up;
    private Vector3 againstWeight;
    private float lowestRoom;
    private float leastWay;

    /// <summary>The filters are made once, so that a cast allocates nothing.</summary>
    public WheelCast(DynamicTree tree)
    {
        this.tree = tree;
        canTouch = proxy =>
        {
            Collider collider = ((IColliderPart)proxy).Collider;
            return collider.Sim != own && layers.Contains(collider.Object.Layer) && collider.Stops.Contains(ownLayer);
        };
        isFloor = result => result.Normal != JVector.Zero && result.Lambda >= leastWay
            && Vector3.Dot(result.Normal, up) < (result.Lambda < lowestRoom ? -Edge : -Steepest)
            && Vector3.Dot(result.Normal, againstWeight) < -Steepest;
    }

    /// <summary>
    /// The distance that the hub sinks from the place where its spring is pressed in; below 0 if there is no room for it.
    /// </summary>
    /// <param name="least">What would lift the wheel further than this isn't below it.</param>
    public bool Find(
        Wheel wheel, SimBody sim, in RigidPose place, float least,
        out Collider ground, out Vector3 point, out Vector3 normal, out float drop)
    {
        leastWay = wheel.WorldRadius + least;
        (own, layers, ownLayer, againstWeight) = (sim, wheel.Layers, wheel.Object.Layer, wheel.Body!.Up);
        lowestRoom = wheel.WorldRadius * (1f - HighestStep);
        up = Vector3.Transform(Vector3.UnitY, place.Rotation);
        Vector3 top = place.Position + (up * wheel.WorldRadius);
        Quaternion lying = place.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitY, wheel.SteerAngle * Maths.DegreesToRadians)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI * 0.5f);
        bool isHit = tree.SweepCastCylinder(
            wheel.WorldRadius, wheel.WorldWidth * 0.5f, lying, top, -up,
            wheel.WorldRadius + wheel.WorldTravel, canTouch, isFloor, out IDynamicTreeProxy? found,
            out _, out JVector touch, out JVector down, out float way);
        ground = isHit ? ((IColliderPart)found!).Collider : null!;
        normal = -(Vector3)down;
        drop = way - wheel.WorldRadius;

        // On level ground the tread touches along a line, of which any point may be named: the middle is the steady one.
        Vector3 hub = place.Position - (up * drop), axle = Vector3.Transform(Vector3.UnitY, lying), arm = (Vector3)touch - hub;
        point = hub + arm - (axle * Vector3.Dot(arm, axle));
        own = null;
        return isHit;
    }
}
