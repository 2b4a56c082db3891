/*
 * Checks when a putObjectSystem takes a thing in, keeps it and gives it up again. Things reach a
 * socket by being carried there or by being set down at its place, and leave it through the hands,
 * through heldThing.take or through a call to the socket itself. The lamp on each pedestal and
 * objectPlaced show whether the socket counts as filled. Gliding in takes time, so the tests run
 * the game for a while between a deed and its check.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Balls that players bring to their sockets, and take out again.</summary>
public sealed class SocketTests
{
    /// <summary>
    /// The character himself, who carries both the grabObjects and the body that bring moves about.
    /// </summary>
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>
    /// A crate is brought first and must stay in the hands, then a ball goes in and out twice.
    /// </summary>
    [Fact]
    public void ABallLeavesTheHandsGlidesInAndComesOutAgainAndACrateIsIgnored()
    {
        using TestGame game = TestGame.Load("sockets");
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        putObjectSystem socket = game.Get<putObjectSystem>("Left Pedestal/Socket");
        SceneObject lamp = game["Left Pedestal/Lamp"], ball = game["Ball"];

        bring(game, game["Crate"]);
        game.Run(1);
        Assert.True(hands.isGrabbedObject());
        Assert.False(socket.objectPlaced);
        hands.dropObject();
        // Out of the way, so that the rounds below deal with the ball alone.
        game["Crate"].SetActive(false);

        // Twice, because a socket that has given its ball away must be ready to take it again.
        for (int round = 0; round < 2; round++)
        {
            bring(game, ball);
            game.RunUntil(() => lamp.IsActive);
            // Nobody has pressed a key: the socket itself takes the ball out of the hands. It must
            // also give back the claim on them, or the player could not use them for anything
            // else.
            Assert.False(hands.isGrabbedObject());
            Assert.True(hands.playerControllerManager!.isFree(claims.hands));
            Assert.Equal(socket.Transform.Position, ball.Transform.Position);

            game.Run(0.3);
            game.Tap(KeyCode.G);
            game.Run(0.2);
            Assert.Equal(ball, hands.objectHeld);
            Assert.False(lamp.IsActive);
            // He walks away backwards with it. The ball must not be drawn back in, and it must no
            // longer hang below the socket in the scene.
            game.Hold(1.2, KeyCode.S);
            Assert.Equal(ball, hands.objectHeld);
            Assert.Null(ball.Transform.Parent);
            hands.dropObject();
            game.Run(0.7);
            // Let go, it falls and comes to rest with its centre at 0.2, so it has its weight
            // back.
            Assert.Equal(0.2f, ball.Transform.Position.Y, 0.03f);
        }
    }

    [Fact]
    public void ALockedSocketKeepsItsBallAndADestroyedBallFreesTheOther()
    {
        using TestGame game = TestGame.Load("sockets");
        game.Run(0.5);
        SceneObject ball = game["Ball"], second = game["Second Ball"];
        putObjectSystem locked = game.Get<putObjectSystem>("Left Pedestal/Socket"),
            open = game.Get<putObjectSystem>("Right Pedestal/Socket");
        // Set before the ball arrives, because it takes effect at the moment of placing.
        locked.disableObjectOnceIsPlaced = true;
        ball.Transform.Position = locked.Transform.Position;
        second.Transform.Position = open.Transform.Position;
        game.Run(1);
        Assert.True(locked.objectPlaced && open.objectPlaced);

        // A locked thing can't be taken by anybody: take answers with null, and the socket still
        // counts as filled.
        Assert.Null(heldThing.take(ball, game.Get<grabObjects>(Hero), new holdWay(), static () => { }));
        Assert.True(locked.objectPlaced);
        // Nobody takes this ball out, it simply ceases to exist. The socket has to notice that by
        // itself and put out its lamp.
        game.Scene.Destroy(second);
        game.Run(0.1);
        Assert.False(open.objectPlaced);
        Assert.False(game["Right Pedestal/Lamp"].IsActive);
    }

    /// <summary>Let go near its socket it glides back in silence; farther away it is out.</summary>
    [Theory]
    [InlineData(0.3f, 0)]
    [InlineData(1.2f, 1)]
    public void OnlyFarEnoughAwayABallIsOut(float distance, int removals)
    {
        using TestGame game = TestGame.Load("sockets");
        game.Run(0.2);
        putObjectSystem socket = game.Get<putObjectSystem>("Left Pedestal/Socket");
        (socket.useLimitToCheckIfObjectRemoved, socket.minDistanceToRemoveObject) = (true, 0.8f);
        SceneObject ball = game["Ball"];
        ball.Transform.Position = socket.Transform.Position;
        game.Run(1);
        int placed = 0, removed = 0;
        // Subscribed only now that the ball lies in its socket, so its first arrival isn't counted
        // and both numbers begin at 0.
        socket.objectPlacedEvent.Add(() => placed++);
        socket.objectRemovedEvent.Add(() => removed++);

        heldThing held = heldThing.take(ball, game.Get<grabObjects>(Hero), new holdWay(), static () => { })!;
        // Moves the place to which the ball is drawn, and the run lets it get there. With a limit
        // of 0.8, a ball at 0.3 still belongs to the socket and one at 1.2 doesn't.
        held.place += new Vector3(0f, distance, 0f);
        game.Run(0.6);
        held.letGo();
        game.Run(0.1);
        // No placement in either case: the near ball never was out, so gliding back must not set
        // off the event again.
        Assert.Equal((0, removals), (placed, removed));
        Assert.Equal(removals == 0, socket.objectPlaced);
    }

    /// <summary>Until somebody brings it back.</summary>
    [Fact]
    public void ABallThatAnEventTakesOutStaysOut()
    {
        using TestGame game = TestGame.Load("sockets");
        game.Run(0.2);
        putObjectSystem socket = game.Get<putObjectSystem>("Left Pedestal/Socket");
        game["Ball"].Transform.Position = socket.Transform.Position;
        game.Run(1);
        Assert.True(socket.objectPlaced);
        // The ball is now free but still within reach. Without a memory of whom it has just let
        // go, the socket would draw it in again at once.
        socket.removeObject();
        game.Run(1);
        Assert.False(socket.objectPlaced || game["Ball"].Get<Rigidbody>()!.IsKinematic);
    }

    /// <summary>Another one came by while it lay there the wrong way round.</summary>
    [Fact]
    public void ABallThatWaitsIsNotForgotten()
    {
        using TestGame game = TestGame.Load("sockets");
        game.Run(0.2);
        putObjectSystem socket = game.Get<putObjectSystem>("Left Pedestal/Socket");
        SceneObject ball = game["Ball"], second = game["Second Ball"];
        (socket.useRotationLimit, ball.Get<Rigidbody>()!.IsKinematic) = (true, true);
        // Turned by 90 degrees it doesn't fit, so it lies in reach and waits. Being kinematic, it
        // stays there instead of falling out.
        ball.Transform.SetPose(socket.Transform.Position, Rotation.Euler(0f, 90f, 0f));
        game.Run(0.3);
        second.Get<Rigidbody>()!.IsKinematic = true;
        second.Transform.SetPose(socket.Transform.Position + new Vector3(0.1f, 0f, 0f), Rotation.Euler(0f, 90f, 0f));
        game.Run(0.3);
        // The second ball came later and leaves first. A socket that remembered only the latest
        // one would now wait for nothing.
        second.Transform.Position += new Vector3(0f, 5f, 0f);
        game.Run(0.3);
        Assert.False(socket.objectPlaced);
        // Turning it is enough. The ball doesn't enter the trigger anew, so the socket has to go
        // on looking at whoever waits inside.
        ball.Transform.Rotation = Quaternion.Identity;
        game.Run(0.5);
        Assert.Equal((true, ball), (socket.objectPlaced, socket.currentObjectPlaced));
    }

    /// <summary>He never left the reach of a wide one.</summary>
    [Fact]
    public void ABallThatIsPutBackIntoAWideSocketIsTaken()
    {
        using TestGame game = TestGame.Load("sockets");
        game.Run(0.2);
        SceneObject socket = game["Left Pedestal/Socket"], ball = game["Ball"];
        game.Scene.Destroy(socket.Get<Collider>());
        // Lets the old collider go before the new one is added.
        game.Frames(1);
        // Six wide, so it reaches 3 to either side.
        socket.Add<BoxCollider>(static reach => (reach.IsTrigger, reach.Size) = (true, new Vector3(6f, 1f, 1f)));
        ball.Transform.Position = socket.Transform.Position;
        game.Run(1);
        heldThing held = heldThing.take(ball, game.Get<grabObjects>(Hero), new holdWay(), static () => { })!;
        // At 0.8 the ball is out of its place and yet inside the trigger. Letting go causes no new
        // entry, so the socket must take it without one.
        held.place += new Vector3(0.8f, 0f, 0f);
        game.Run(0.5);
        Assert.False(socket.Get<putObjectSystem>()!.objectPlaced);
        held.letGo();
        game.Run(1);
        Assert.True(socket.Get<putObjectSystem>()!.objectPlaced);
    }

    /// <summary>A gate that a ball opened would shut somebody in.</summary>
    [Fact]
    public void ALoadedGameFindsABallInItsSocket()
    {
        // Carries the state from one game to the next. The first game is disposed of before the
        // second loads, so nothing else can pass between them.
        var kept = new savedValues();
        using (TestGame game = TestGame.Load("sockets"))
        {
            game["Ball"].Transform.Position = game["Left Pedestal/Socket"].Transform.Position;
            game.Run(1);
            ((ISavedProgress)game.Get<objectToPlaceSystem>("Left Pedestal/Socket/Ball")).write(kept);
        }

        using TestGame loaded = TestGame.Load("sockets");
        ((ISavedProgress)loaded.Get<objectToPlaceSystem>("Ball")).GoOn(kept);
        // In the new level the ball begins at its usual place, outside any socket. It must find
        // its way to the left one, in which it was saved, and not to the right one.
        loaded.Run(1);
        Assert.True(loaded["Left Pedestal/Lamp"].IsActive);
        Assert.False(loaded["Right Pedestal/Lamp"].IsActive);
    }

    /// <summary>
    /// Puts the player and the thing before him in front of the left pedestal, has him take it and
    /// walks him forward for 0.9 seconds. Whether a socket then accepts the thing is left to the
    /// caller.
    /// </summary>
    private static void bring(TestGame game, SceneObject thing)
    {
        grabObjects hands = game.Get<grabObjects>(Hero);
        game[Hero].Transform.SetPose(new Vector3(0f, 0f, -0.3f), Quaternion.Identity);
        thing.Transform.Position = new Vector3(0f, 1f, 0.3f);
        game.Run(0.1);
        hands.grabCurrenObject(thing);
        // Makes sure that the thing is really carried, as a walk with empty hands would prove
        // nothing.
        Assert.True(hands.isCarryingPhysicalObject());
        game.Hold(0.9, KeyCode.W);
    }

    /// <summary>
    /// The crate, which sockets otherwise ignore, is accepted once it is named as the one thing
    /// wanted.
    /// </summary>
    [Fact]
    public void OneCertainThingIsMissedWhenItIsTakenAndCanBeLockedIn()
    {
        using TestGame game = TestGame.Load("sockets");
        putObjectSystem socket = game.Get<putObjectSystem>("Left Pedestal/Socket");
        SceneObject crate = game["Crate"];
        (socket.useCertainObjectToPlace, socket.certainObjectToPlace) = (true, crate);
        game.Run(0.3);
        crate.Transform.Position = socket.Transform.Position;
        game.Run(1);
        Assert.True(socket.objectPlaced);
        grabObjects hands = game.Get<grabObjects>(Hero);
        // No frame passes between taking and letting go, and still the socket must count as empty
        // at once.
        heldThing.take(crate, hands, new holdWay(), static () => { })!.letGo();
        Assert.False(socket.objectPlaced);
        Assert.False(game["Left Pedestal/Lamp"].IsActive);

        putObjectSystem other = game.Get<putObjectSystem>("Right Pedestal/Socket");
        SceneObject ball = game["Ball"];
        ball.Transform.Position = other.Transform.Position;
        game.Run(1);
        other.disableObjectPlacedFromGrab();
        // One step before the socket and facing it, where he would be offered the ball if it were
        // free.
        game[Hero].Transform.SetPose(other.Transform.Position + new Vector3(0f, -0.96f, -1f), Quaternion.Identity);
        game.Run(0.5);
        Assert.False(hands.isCurrentObjectToGrabFound(ball), "it is offered");
        // Goes past the offer, as a script could: the lock has to hold for a direct call too.
        hands.grabCurrenObject(ball);
        Assert.False(hands.isGrabbedObject());
    }
}
