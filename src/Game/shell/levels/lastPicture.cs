namespace Tarnwick.Game;

/// <summary>
/// Nobody is missing in the last picture: whoever lies there, sits in a vehicle or is far away then stands beside his friend.
/// </summary>
public sealed class lastPicture : ComponentPart<levelEnd>
{
    /// <summary>Metres from the border of <see cref="opened"/> to whoever stood on it.</summary>
    private const float Beside = 1f;

    /// <summary>Degrees past the viewer that somebody looks at most: he sees to his friends, and one sees his face.</summary>
    private const float PastTheViewer = 40f;

    /// <summary>Degrees from beside somebody to where his vehicle stands: one sees all of it, and him before it.</summary>
    private const float BehindHim = 45f;

    /// <summary>
    /// In the middle of the last picture, which looks about along its z axis or against it. Left out, all stay where they are.
    /// </summary>
    public Transform? pictured;

    /// <summary>Metres around it that the picture shows. Whoever ends the level farther away is brought there.</summary>
    public float picturedReach = 5f;

    /// <summary>Opens or flies off in that picture: whoever stands on it is set down beside it.</summary>
    public Transform? opened;

    /// <summary>Takes the last picture. Left out, it is the one that shows the level then.</summary>
    public Camera? camera;

    private readonly standingRoom room = new();
    private readonly pictureRoom places = new();
    private readonly List<health> lives = [];
    private readonly List<findObjectivesSystem> companions = [];
    private readonly List<manners> friends = [];
    private readonly List<vehicleHUDManager> vehicles = [];

    internal void cheer()
    {
        Scene.FindAll(friends);
        foreach (manners friend in friends)
        {
            if (friend.Object.Tag is "Player" or "friend")
            {
                friend.cheer();
            }
        }
    }

    internal void gather()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            setDown(player);
        }

        if (!pictured.IsAlive() || findFirst(pictured.Position) is not { } first)
        {
            return;
        }

        letAllOut();
        if (Vector3.Distance(first.Transform.Position, pictured.Position) > picturedReach)
        {
            bring(first, pictured.Position + first.Transform.Up);
        }

        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player != first && (player.isDown || Vector3.Distance(player.Transform.Position, pictured.Position) > picturedReach))
            {
                rise(player);
                wayToFriend.follow(player, first, sides: pictured.Rotation);
            }
        }

        Scene.FindAll(companions);
        foreach (findObjectivesSystem companion in companions)
        {
            if (Vector3.Distance(companion.Transform.Position, pictured.Position) > picturedReach)
            {
                companion.straying.joinPicture(first);
            }
        }

        removeTheDead();
        letAllBeSeen();
        Quaternion ahead = first.Transform.Rotation * Rotation.AngleAxis(BehindHim, Vector3.UnitY);
        vehicles.ForEach(vehicle => vehicleToFriend.stand(vehicle, first, ahead));
    }

    /// <summary>However fast they came, they stand there from the first moment on.</summary>
    private void letAllOut()
    {
        vehicles.Clear();
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.occupation.isInVehicle && player.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() is { } vehicle)
            {
                vehicles.Add(vehicle);
                vehicle.mainRigidbody?.Velocity = vehicle.mainRigidbody.AngularVelocity = Vector3.Zero;
                foreach (SceneObject rider in vehicle.IKDrivingManager!.getPassengerGameObjectList())
                {
                    vehicle.boarding.letOut(rider);
                    journey.tell(rider);
                }
            }
        }
    }

    /// <summary>It is a picture of joy.</summary>
    private void removeTheDead()
    {
        Scene.FindAll(lives);
        foreach (health life in lives)
        {
            if (life.playerControllerManager is { usedByAI: true } && life.isDead())
            {
                life.Object.SetActive(false);
            }
        }
    }

    private void letAllBeSeen()
    {
        if ((camera.OrNull() ?? findCamera()) is not { } eye)
        {
            return;
        }

        places.clear();
        Scene.FindAll(friends);
        foreach (manners friend in friends)
        {
            if (friend.Object.Tag == "friend")
            {
                places.add(friend.Transform);
            }
        }

        foreach (playerController player in localPlayers.In(Scene))
        {
            places.stepAside(player, eye);
            places.add(player.Transform);
            showFace(player, eye.Transform.Position);
        }
    }

    private static void showFace(playerController player, Vector3 eye)
    {
        Transform body = player.Transform;
        float aside = Maths.SignedAngle(body.Forward, (eye - body.Position).OnPlane(body.Up), body.Up);
        if (!player.driving && MathF.Abs(aside) > PastTheViewer)
        {
            body.Rotation = Rotation.AngleAxis(aside - MathF.CopySign(PastTheViewer, aside), body.Up) * body.Rotation;
        }
    }

    /// <summary>Those of the players lie below it.</summary>
    private Camera? findCamera()
    {
        Camera? top = null;
        foreach (Camera one in Scene.Rendering.Cameras)
        {
            top = one.Target == null && one.DrawOrder > (top?.DrawOrder ?? 0) ? one : top;
        }

        return top;
    }

    private void setDown(playerController player)
    {
        Transform body = player.Transform;
        Vector3 up = body.Up;
        if (!opened.IsAlive() || player.isDown || !Physics.LookPast(body, body.Position + up, -up, out RayHit lid)
            || !lid.Transform.IsAtOrBelow(opened))
        {
            return;
        }

        Bounds cover = lid.Collider.Bounds;
        Vector3 aside = (body.Position - cover.Centre).OnPlane(up);
        Vector3 way = aside.Length() > 0.1f ? aside.Normalized() : body.Right;
        bring(player, cover.Centre + (way * (MathF.Max(cover.Extents.X, cover.Extents.Z) + Beside)) + up);
    }

    /// <summary>To the ground there.</summary>
    private void bring(playerController player, Vector3 above)
    {
        Transform body = player.Transform;
        Vector3 up = body.Up;
        if (Physics.LookPast(body, above, -up, out RayHit ground)
            && room.find(player.Object, ground.Point, ground.Normal, up, out Vector3 feet))
        {
            gravitySystem.bring(player.Object, feet, body.Rotation);
        }
    }

    private playerController? findFirst(Vector3 place)
    {
        playerController? first = null;
        float least = float.PositiveInfinity;
        foreach (playerController player in localPlayers.In(Scene))
        {
            float distance = Vector3.DistanceSquared(player.Transform.Position, place);
            if (!player.isDown && distance < least)
            {
                (first, least) = (player, distance);
            }
        }

        return first;
    }

    private static void rise(playerController player)
    {
        if (player.isDown)
        {
            player.Get<ragdollActivator>()?.quickGetUp();
            menuPause? menus = player.playerInput.OrNull()?.pauseManager.OrNull();
            menus?.exits.dieMenu.OrNull()?.SetActive(false);
            menus?.getUp();
        }
    }
}
