namespace Tarnwick.Game;

/// <summary>
/// A companion isn't lost behind a landslide, on the other shore, or where a car left that had no seat for him. When nobody looks, he comes
/// from behind; to a car that has stood for a while he runs up from the side.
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

    /// <summary>Seconds that it has to stand: nobody could have been there before.</summary>
    private const double Rest = 4;

    /// <summary>Metres beside it, from where he comes running.</summary>
    private const float RunUp = 14f;

    /// <summary>Metres from which nobody sees a man come or go.</summary>
    private const float Tiny = 70f;

    /// <summary>Turns from where the player looks: behind his eyes, straight and to both sides.</summary>
    private static readonly float[] Behind = [180f, 145f, 215f];

    /// <summary>Turns from where a car goes: out of the way of its wheels, should it back up.</summary>
    private static readonly float[] Beside = [120f, 240f, 140f, 220f, 100f, 260f];

    private readonly NavigationPath way = new();

    /// <summary>Off, whoever can't follow stays where he is.</summary>
    public bool catchesUp;

    private Vector3 spot;
    private double since;
    private double nextTry;

    /// <summary>When his partner last drove.</summary>
    private double lastDrive = double.NegativeInfinity;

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

        // Who drives in a loaded game sits in his vehicle only in a moment.
        if (Time.Now < nextTry || (Owner.comeback.goesOn && Time.Now < Rest))
        {
            return;
        }

        nextTry = Time.Now + SecondsBetweenTries;
        if (Owner.company.partner.OrNull()?.Get<playerController>() is not { usedByAI: false, isDown: false } partner)
        {
            return;
        }

        vehicleHUDManager? vehicle =
            partner.occupation.isInVehicle ? partner.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() : null;
        lastDrive = vehicle?.mainRigidbody?.Velocity.Length() > Slow ? Time.Now : lastDrive;
        if (Time.Now > lastDrive + Rest && isFree() && isLost(Vector3.Distance(Transform.Position, partner.Transform.Position))
            && !isSeen(Transform.Position) && findPlace(partner, vehicle) is { } place)
        {
            // Whoever sits in a car leans with it.
            leaveFight();
            gravitySystem.place(Object, place, partner.comeback.lastingTurn);
        }
    }

    /// <summary>However far the player ran ahead: nobody looks but the last picture, which begins now.</summary>
    internal void joinPicture(playerController friend)
    {
        if (catchesUp && Owner.company.partner.IsAlive() && !Owner.paused)
        {
            leaveFight();
            Owner.playerControllerManager!.interrupt(claims.body);
            Owner.company.comeTo(friend.Object);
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
    private Vector3? findPlace(playerController partner, vehicleHUDManager? vehicle)
    {
        Vector3 up = Physics.UsualUp;
        Transform middle = vehicle?.Transform ?? partner.Transform;
        if ((vehicle == null && (!partner.playerOnGround || partner.currentNormal != up)) || isInWater(middle.Position))
        {
            return null;
        }

        float distance = vehicle == null ? Owner.navigation.minDistanceToFriend : RunUp;
        Vector3 look = (vehicle?.Transform ?? partner.playerCameraManager?.aiming.eye ?? middle).Forward.OnPlane(up);
        foreach (float turn in vehicle == null ? Behind : Beside)
        {
            Vector3 aside = Rotation.AngleAxis(turn, up).Rotate(look.Normalized()) * distance;
            if (Scene.Navigation.FindNearest(middle.Position + aside, distance * 0.5f, out Vector3 place)
                && Scene.Navigation.FindPath(place, middle.Position, way) && way.Status == PathStatus.Complete
                && way.LengthFrom(place, 0) < distance * 3f && !isInWater(place) && !isSeen(place))
            {
                return place;
            }
        }

        return null;
    }

    /// <summary>Whoever fell in comes out first.</summary>
    private bool isInWater(Vector3 place) => shallows.FindOver(Scene, place, out _);

    private bool isSeen(Vector3 place) => anyPicture.shows(Transform, place, Tiny);
}
