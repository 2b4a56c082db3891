using System.Runtime.CompilerServices;

namespace Tarnwick.Game;

/// <summary>
/// Catches what falls out of the world. Players stand at their last checkpoint again, or at the start, and find there what somebody
/// dropped into the depth. Loose things lie where they were last seen lying, or where the level has them. Enemies are lost.
/// </summary>
public sealed class wayBack : Component
{
    public checkpointSystem? checkpoints;

    /// <summary>Only what has this tag is caught, such as the balls that rolled into a pond; empty for everything.</summary>
    public string onlyTag = "";

    /// <summary>Seconds that it must have been in here: somebody may fetch it himself.</summary>
    public float patience;

    /// <summary>Metres below somebody in the air at which he still has a wall to come down on.</summary>
    private const float FarthestWall = 8f;

    /// <summary>Metres to the side at most, for whoever fell straight down from where he began.</summary>
    private const float Plumb = 0.3f;

    /// <summary>Metres: more than most things reach from their middle.</summary>
    private const float SurelyOutside = 3f;

    /// <summary>Metres that somebody may stand too deep; the ground lifts him.</summary>
    private const float Sunk = 0.3f;

    /// <summary>What is gone leaves the memory.</summary>
    private readonly ConditionalWeakTable<Rigidbody, place> firstPlaces = [];
    private readonly List<(Rigidbody Body, double Since)> waiting = [];

    /// <summary>Seconds in which a car comes in with each of its parts, and so does somebody who lies.</summary>
    private const double Moment = 0.1;

    /// <summary>When each was caught last. Two of these may lie side by side, and would both bring it back.</summary>
    private static readonly ConditionalWeakTable<Rigidbody, StrongBox<double>> Caught = [];

    /// <summary>
    /// Where the level has its players. A loaded game puts them elsewhere, which may be high in the air, in a flyer that will be gone.
    /// </summary>
    protected override void OnCreate()
    {
        List<playerController> players = [];
        Scene.FindAll(players);
        foreach (playerController player in players)
        {
            if (player.mainRigidbody.IsAlive())
            {
                remember(player.mainRigidbody);
            }
        }
    }

    protected override void OnStart()
    {
        checkpoints = checkpoints.OrNull() ?? Scene.Find<checkpointSystem>();
        List<Rigidbody> bodies = [];
        Scene.FindAll(bodies);
        foreach (Rigidbody body in bodies)
        {
            if (!firstPlaces.TryGetValue(body, out _))
            {
                remember(body);
            }
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.IsTrigger || other.Body is not { IsKinematic: false } body || (onlyTag.Length > 0 && other.Tag != onlyTag))
        {
            return;
        }

        if (patience > 0f || standsOnWall(body))
        {
            waiting.Add((body, Time.Now));
        }
        else
        {
            catchNow(body);
        }
    }

    /// <summary>It lies here, and will be back in a moment.</summary>
    internal bool isBringing(Rigidbody thing) => waiting.Exists(one => one.Body == thing);

    protected override void OnTriggerExit(Collider other) => waiting.RemoveAll(one => one.Body == other.Body);

    protected override void OnFrame()
    {
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            (Rigidbody body, double since) = waiting[i];
            if (!body.IsAlive())
            {
                waiting.RemoveAt(i);
            }
            else if (Time.Now > since + patience && !body.IsKinematic && !standsOnWall(body) && !hasLeft(body))
            {
                waiting.RemoveAt(i);
                catchNow(body);
            }
        }
    }

    /// <summary>
    /// For whoever walks along the wall of a pit its bottom is one more wall, and nothing that he fell into. If he jumps there, he comes
    /// down on his own wall again.
    /// </summary>
    private bool standsOnWall(Rigidbody body) =>
        body.Get<vehicleGravityControl>() is { OnGround: true, currentNormal.Y: < 0.5f }
        || (body.Get<playerController>() is { currentNormal: { Y: < 0.5f } up } player
            && (player.isPlayerOnGround()
            || Physics.Look(player.Transform.Position + up, -up, out _, FarthestWall, player.footing.layer)));

    private void catchNow(Rigidbody body)
    {
        ragdollActivator? lying = findFallen(body);
        Rigidbody whole = lying?.mainRigidbody ?? body;
        if (Caught.TryGetValue(whole, out StrongBox<double>? before) && Time.Now < before.Value + Moment)
        {
            return;
        }

        Caught.AddOrUpdate(whole, new StrongBox<double>(Time.Now));
        tellOfNoGround(whole);
        if ((lying?.Object ?? body.Object) is { Tag: "enemy" } enemy)
        {
            enemy.Get<health>()?.killCharacter();
            return;
        }

        if (lying != null)
        {
            if (!lying.returnFromAbyss() || !lying.mainRigidbody.IsAlive())
            {
                return;
            }

            body = lying.mainRigidbody;
        }

        bringBack(body);
        if (body.Get<playerController>() is { } player)
        {
            // The way down doesn't count as a fall that hurts.
            player.setLastTimeFalling();
            player.comeback.beginInPeace();
        }

        tellWhoIsBack(body.Object);
    }

    /// <summary>A driver finds himself elsewhere as suddenly as somebody on foot.</summary>
    private void tellWhoIsBack(SceneObject fallen)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.Object == fallen || player.occupation.currentVehicle == fallen)
            {
                player.playerInput?.pauseManager?.shade.close();
                player.Get<usingDevicesSystem>()?.messages.refuse("Lost in the depth: back at the last safe place");
            }
        }
    }

    /// <summary>Somebody begins below the floor. He would fall again and again, and nothing would say why.</summary>
    private void tellOfNoGround(Rigidbody body)
    {
        if (body.Get<playerController>() is { } character && firstPlaces.TryGetValue(body, out place? first) && !first.isTold
            && (body.Transform.Position - first.position).OnPlane(Vector3.UnitY).Length() < Plumb
            && !Physics.Look(first.position + (Vector3.UnitY * Sunk), -Vector3.UnitY, layers: character.footing.layer))
        {
            first.isTold = true;
            Scene.Log.Error($"{body.Object.Path}: falls out of the world where it begins, since there is no ground below it");
        }
    }

    internal void bringBack(Rigidbody body)
    {
        if (body.Get<fallingPlatform>() is { } platform)
        {
            platform.standAgain();
            return;
        }

        bool isDropped = body.Get<pickUpObject>() != null && !firstPlaces.TryGetValue(body, out _);
        if (body.Get<playerController>() == null && body.LastRest is { } rest && !isInside(rest.Position))
        {
            // Where it can't stay, it won't come to rest again, and has another place next time.
            gravitySystem.place(body.Object, rest.Position, rest.Rotation);
            body.Get<vehicleGravityControl>()?.standAgain();
            journey.tell(body.Object);
            body.ForgetRest();
        }
        else if ((isDropped || body.Get<playerController>() != null) && checkpoints.IsAlive() && checkpoints.thereIsLasCheckpoint())
        {
            checkpoints.respawnPlayer(body.Object);
        }
        else if (firstPlaces.TryGetValue(isDropped ? findPlayer() ?? body : body, out place? first))
        {
            gravitySystem.place(body.Object, first.position, first.rotation);
            body.Get<playerController>()?.playerCameraGameObject.OrNull()?.Transform.SetPose(first.position, first.rotation);
            journey.tell(body.Object);
        }
        else
        {
            body.Object.Destroy();
            return;
        }

        body.Velocity = Vector3.Zero;
        body.AngularVelocity = Vector3.Zero;
    }

    /// <summary>Somebody has just put it elsewhere, as whoever goes to his friend, and the physics will say so in its next step.</summary>
    private bool hasLeft(Rigidbody body) =>
        Get<Collider>()?.Bounds.DistanceSquared(body.Transform.Position) > SurelyOutside * SurelyOutside;

    private bool isInside(Vector3 place) => Get<Collider>()?.Bounds.DistanceSquared(place) == 0f;

    private void remember(Rigidbody body) => firstPlaces.Add(body, new place(body.Transform.Position, body.Transform.Rotation));

    private Rigidbody? findPlayer()
    {
        foreach ((Rigidbody body, _) in firstPlaces)
        {
            if (body.IsAlive() && body.Object.Tag == "Player")
            {
                return body;
            }
        }

        return null;
    }

    /// <summary>The character whose limb this is.</summary>
    private ragdollActivator? findFallen(Rigidbody limb)
    {
        List<ragdollActivator> characters = [];
        Scene.FindAll(characters);
        return characters.Find(character => character.rigidbodyBodyParts.Contains(limb));
    }

    private sealed record place(Vector3 position, Quaternion rotation)
    {
        public bool isTold { get; set; }
    }
}
