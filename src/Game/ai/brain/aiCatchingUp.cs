namespace Tarnwick.Game;

/// <summary>
/// A companion isn't lost behind a landslide, on the other shore, or where a car left that had no seat for him. When nobody looks, he comes
/// from behind.
/// </summary>
public sealed class aiCatchingUp : ComponentPart<findObjectivesSystem>
{
    /// <summary>Metres. From nearer he comes on his own feet …</summary>
    private const float Far = 40f;

    /// <summary>… unless he has stood before something for so many seconds.</summary>
    private const float Apart = 14f;
    private const double Patience = 6;

    private const double SecondsBetweenTries = 0.5;

    /// <summary>Metres a second, of a vehicle that somebody could get into.</summary>
    private const float Slow = 2f;

    /// <summary>Metres from which nobody sees a man come or go.</summary>
    private const float Tiny = 70f;

    /// <summary>Turns from where the player looks: behind his eyes, straight and to both sides.</summary>
    private static readonly float[] Behind = [180f, 145f, 215f];

    private readonly NavigationPath way = new();

    /// <summary>Off, whoever can't follow stays where he is.</summary>
    public bool catchesUp;

    private Vector3 spot;
    private double since;
    private double nextTry;

    internal void follow()
    {
        if (!catchesUp)
        {
            return;
        }

        if (Vector3.Distance(Transform.Position, spot) > 1f)
        {
            (spot, since) = (Transform.Position, Time.Now);
        }

        if (Time.Now < nextTry)
        {
            return;
        }

        nextTry = Time.Now + SecondsBetweenTries;
        if (isFree() && Owner.company.partner.OrNull()?.Get<playerController>() is { usedByAI: false, isDead: false } partner
            && isLost(Vector3.Distance(Transform.Position, partner.Transform.Position)) && !isSeen(Transform.Position)
            && findPlace(partner) is { } place)
        {
            // Whoever sits in a car leans with it.
            leaveFight();
            gravitySystem.place(Object, place, partner.comeback.lastingTurn);
        }
    }

    private bool isLost(float distance) => distance > Far || (distance > Apart && !Owner.alarm.onSpotted && Time.Now > since + Patience);

    /// <summary>So far from his partner it isn't his.</summary>
    internal void leaveFight()
    {
        Owner.known.removeEnemies();
        Owner.alarm.end();
    }

    /// <summary>He has nothing else to do, and nobody told him to stay.</summary>
    private bool isFree() =>
        !Owner.paused && !Owner.company.characterOnVehicle && Owner.playerControllerManager!.playerOnGround
        && Owner.navigation is { navMeshPaused: false } legs
        && !legs.isCharacterWaiting() && !legs.isCharacterHiding() && !legs.isCharacterAttacking();

    /// <summary>On ground where he can walk on from, near a partner who stands there, too.</summary>
    private Vector3? findPlace(playerController partner)
    {
        vehicleHUDManager? vehicle = partner.occupation.isInVehicle ? partner.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() : null;
        Vector3 up = Physics.UsualUp;
        if (vehicle?.mainRigidbody is { } body ? body.Velocity.Length() > Slow : !partner.playerOnGround || partner.currentNormal != up)
        {
            return null;
        }

        Transform middle = vehicle.OrNull()?.Transform ?? partner.Transform;
        float distance = Owner.navigation.minDistanceToFriend + (vehicle.OrNull()?.vehicleRadius ?? 0f);
        Vector3 look = (partner.playerCameraManager?.mainCamera.OrNull()?.Transform ?? middle).Forward.OnPlane(up);
        foreach (float turn in Behind)
        {
            Vector3 aside = Rotation.AngleAxis(turn, up).Rotate(look.Normalized()) * distance;
            if (Scene.Navigation.FindNearest(middle.Position + aside, distance * 0.5f, out Vector3 place)
                && Scene.Navigation.FindPath(place, middle.Position, way) && way.Status == PathStatus.Complete
                && way.LengthFrom(place, 0) < distance * 3f && !isSeen(place))
            {
                return place;
            }
        }

        return null;
    }

    private bool isSeen(Vector3 place) => anyPicture.shows(Transform, place, Tiny);
}
