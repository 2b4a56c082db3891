/*
 * Turns the world's gravity toward a firm surface that the player aims at. The first action comes
 * through the base class, whose activatePower calls cast and reports a vain try when that returns
 * false. The second is called directly and applies the same surface normal to whatever is switched
 * on: world, own character, vehicles, other characters. Both get the normal from findSurface, and
 * a changed direction is kept with the saved game.
 */
namespace Tarnwick.Game;

/// <summary>Everything loose falls to the surface that the player looks at.</summary>
public sealed class changeGlobalGravityPower : aimedPower, ISavedProgress
{
    private const float Strength = 9.8f;

    private readonly List<vehicleGravityControl> vehicleGravityControlList = [];
    private readonly List<playerController> characters = [];

    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }

    /// <summary>The second action turns the world's gravity too, and what else is chosen here.</summary>
    public bool changeGlobalGravityOnSecondaryPowerActive;
    public bool changeGravityOnVehicles;
    public bool changeGravityOnCharacter;

    /// <summary>All others fall over.</summary>
    public bool pushNPCS;
    public string messageNameToSend = "pushCharacter";
    [NameOf<TagName>] public List<string> ignoreTagList = [];

    [ActsOnce]
    public void activateSecondaryPower()
    {
        // Without a surface this ends silently: unlike the first action, it doesn't report a vain
        // try.
        if (!powerEnabled || !findSurface(out Vector3 normal))
        {
            return;
        }

        if (changeGlobalGravityOnSecondaryPowerActive)
        {
            // Gravity points into the surface: for a floor with normal (0, 1, 0) it becomes (0,
            // -9.8, 0).
            Physics.Turn(normal * -Strength);
        }

        if (changeGravityOnCharacter)
        {
            // Takes the normal itself, as the new up, where the world takes its opposite.
            gravityManager?.changeGravityDirectionDirectly(normal, preserveVelocity: true);
        }

        if (changeGravityOnVehicles)
        {
            vehicleGravityControlList.Clear();
            Scene.FindAll(vehicleGravityControlList);
            foreach (vehicleGravityControl vehicle in vehicleGravityControlList)
            {
                vehicle.rotateVehicleToLandSurface(normal);
            }
        }

        if (pushNPCS)
        {
            characters.Clear();
            Scene.FindAll(characters);
            foreach (playerController character in characters)
            {
                if (!ignoreTagList.Contains(character.Object.Tag))
                {
                    character.Object.Send(messageNameToSend, normal);
                }
            }
        }
    }

    /// <summary>The change lasts, until somebody turns the world again.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        // Under the usual up nothing is written.
        if (!Maths.Approximately(Physics.Up, Physics.UsualUp))
        {
            kept.put("gravity", Physics.Gravity);
        }
    }

    void ISavedProgress.read(savedValues kept) => Physics.Turn(kept.vector("gravity"));

    protected override void OnCreate() => savedProgress.restore(this);

    private protected override bool cast()
    {
        if (!findSurface(out Vector3 normal))
        {
            return false;
        }

        if (Maths.Approximately(normal, Physics.Up))
        {
            // Set before returning false, since the caller reports the vain try right after.
            powersManager!.shot.whyInVain = "Everything falls there already";
            return false;
        }

        Physics.Turn(normal * -Strength);
        return true;
    }

    /// <summary>Only what stands firm can be a ground.</summary>
    private bool findSurface(out Vector3 normal)
    {
        // Zero stands for no surface, so both callers can rely on a usable normal when this
        // returns true.
        normal = Vector3.Zero;
        // A hit with a rigidbody doesn't count, and gives no flash either.
        if (powersManager.IsAlive() && aim(out RayHit hit) && hit.Body == null)
        {
            normal = hit.Normal;
            flash();
        }

        return normal != Vector3.Zero;
    }
}
