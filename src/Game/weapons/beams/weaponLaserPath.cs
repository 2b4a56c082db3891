/*
 * Follows the beam anew at each call of trace, which weaponLaser makes after the frame as long as
 * the beam burns. The weapon's aim line says what the view meets; from that come the line, the
 * smoke and sparks at its end, and the damage. A miss runs straight on to the full length, a
 * refraction beam is mirrored from surface to surface, and any other type stops at the first one.
 * The bends kept in source are cleared at the start of each trace and filled by the bounces.
 * Switching on or off goes through show instead.
 */
namespace Tarnwick.Game;

/// <summary>Where the beam goes: straight along the view, or from surface to surface.</summary>
public sealed class weaponLaserPath : ComponentPart<weaponLaser>
{
    /// <summary>What the beam can meet.</summary>
    public LayerMask layer;
    /// <summary>
    /// Only refraction makes the beam bounce. weaponLaserSource overwrites this while another beam
    /// is taken over and puts it back afterwards.
    /// </summary>
    public laserDevice.laserType lasertype;

    /// <summary>How often a reflecting beam bounces.</summary>
    [Within(0, 100)] public int reflactionLimit = 10;

    /// <summary>Shown where the beam ends.</summary>
    public SceneObject? hitSmoke;

    /// <summary>Sparks, which fly out of the surface that is hit.</summary>
    public SceneObject? hitSparks;

    /// <summary>The last bounce is followed by a last way.</summary>
    internal void countCasts() => reflactionLimit++;

    internal void show(bool state)
    {
        if (state)
        {
            // Without a parent the smoke stays where trace put it, however the weapon moves.
            hitSmoke.OrNull()?.Transform.SetParent(null, keepPose: true);
            return;
        }

        if (Owner.lRenderer.IsAlive())
        {
            Owner.lRenderer.PointCount = 0;
        }

        showEnd(false);
        // OnDisable leads here too, when the object may be gone and can't take the smoke back.
        if (Object.IsAlive())
        {
            hitSmoke.OrNull()?.Transform.SetParent(Transform, keepPose: true);
        }
    }

    internal void trace(Transform view)
    {
        Owner.source.bends.Clear();
        if (lasertype == laserDevice.laserType.simple)
        {
            Owner.animateLaser();
        }

        if (!Owner.weaponManager!.aimLine.meet(view, Transform.Position, layer, out RayHit hit))
        {
            miss(view);
        }
        else if (lasertype == laserDevice.laserType.refraction)
        {
            reflect(view.Forward, hit);
        }
        else
        {
            strike(view.Forward, hit);
        }
    }

    private void miss(Transform view)
    {
        // The turn comes first, because the end of the line is reckoned from Forward.
        Transform.Rotation = view.Rotation;
        Owner.laserDistance = laser.Endless;
        showEnd(false);
        draw(Transform.Position + (Transform.Forward * laser.Endless));
    }

    private void strike(Vector3 direction, in RayHit hit)
    {
        Transform.LookAt(hit.Point);
        Owner.laserDistance = hit.Distance;
        draw(hit.Point);
        // The smoke sits 2 cm before the surface, back along the beam, so LookAt has to run
        // earlier.
        end(hit, hit.Point - (Transform.Forward * 0.02f));
        harm(hit, direction);
    }

    /// <summary>Everything on its way is hurt.</summary>
    private void reflect(Vector3 direction, RayHit hit)
    {
        draw(hit.Point);
        // countCasts has added one at the start: a limit of 10 becomes 11, so the beam meets at
        // most 11 surfaces and bends at 10 of them. The first is the hit passed in, hence at least
        // one.
        int casts = Math.Max(1, reflactionLimit);
        for (int cast = 1; ; cast++)
        {
            Owner.laserDistance = hit.Distance;
            direction = Vector3.Reflect(direction, hit.Normal);
            bool isLast = cast == casts;
            if (isLast)
            {
                end(hit, hit.Point);
            }

            harm(hit, direction);
            if (isLast)
            {
                return;
            }

            Owner.source.bends.Add(hit.Point);
            if (!Physics.Look(hit.Point, direction, out hit, float.PositiveInfinity, layer))
            {
                // Nothing more is met: the line stops at the last bounce, without smoke or sparks.
                showEnd(false);
                return;
            }

            Owner.drawOn(hit.Point);
        }
    }

    /// <summary>
    /// Starts a new line, so it has to come before drawOn adds the bounces.
    /// </summary>
    private void draw(Vector3 end) => Owner.draw(Owner.weaponManager!.companions.findSeenPlace(Transform.Position), end);

    private void harm(in RayHit hit, Vector3 direction)
    {
        // Without a player nothing counts as own, and whatever is hit goes on to damageTarget.
        if (!Owner.isOwn(hit.Object))
        {
            Owner.harm.damageTarget(hit.Object, -direction, hit.Point);
        }
    }

    private void end(in RayHit hit, Vector3 smokePlace)
    {
        showEnd(true);
        hitSmoke.OrNull()?.Transform.SetPose(smokePlace, Quaternion.Identity);
        hitSparks.OrNull()?.Transform.SetPose(hit.Point, Rotation.Look(hit.Normal, Transform.Up));
        if (hit.Object.Get<laserReceiver>() != null || hit.Object.Get<refractionCube>() != null)
        {
            Owner.source.connectLasers(hit.Object);
        }
    }

    private void showEnd(bool state)
    {
        hitSmoke.OrNull()?.SetActive(state);
        hitSparks.OrNull()?.SetActive(state);
    }
}
