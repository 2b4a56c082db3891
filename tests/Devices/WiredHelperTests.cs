/*
 * Tests of small level components, run in a real engine loop instead of against mocks. Levels are
 * described as JSON text. A test fetches a component by type and object name, calls it as a level
 * event would, lets some frames or seconds pass and then reads transforms, velocities or
 * materials. Time moves on only through `Frames` and `Run`, so an order takes effect in the steps
 * run after it. Tests that need other objects build a level of their own and dispose of it
 * themselves.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Small components that do one thing when an event of the level asks for it.</summary>
public sealed class WiredHelperTests : IDisposable
{
    /// <summary>
    /// Names and numbers here are used by the tests below. Left and Right lie mirrored about x = 0,
    /// so a blast between them must drive them apart, and they have no gravity, so a measured speed
    /// comes from the push alone. Lead stands in the Pusher's body list without having a Rigidbody.
    /// The heights of 50, 60, 80 and 85 keep the groups from touching.
    /// </summary>
    private readonly TestGame game = TestGame.FromText("""
        {
          "objects": [
            { "name": "Lead", "position": [1, 2, 3], "rotation": [0, 90, 0] },
            { "name": "Shade", "followObjectPositionSystem": { "objectToFollow": "Lead" } },
            {
              "name": "Shaft", "position": [10, 0, 0], "rotation": 90,
              "children": [
                {
                  "name": "Shelf",
                  "moveObjectSmoothlySystem": {
                    "objectPositionStateInfoList": [
                      { "name": "Up", "targetPosition": [0, 2, 1], "movementSpeed": 2 }, { "name": "Down", "targetPosition": [0, 0, 0], "movementSpeed": 2 },
                    ],
                  },
                },
              ],
            },
            { "name": "Left", "position": [-1, 50, 0], "Rigidbody": { "useGravity": false } },
            { "name": "Right", "position": [1, 50, 0], "Rigidbody": { "useGravity": false } },
            {
              "name": "Pusher", "position": [0, 60, 0], "Rigidbody": { "useGravity": false },
              "setObjectParentSystem": { "parentTransform": "Shaft", "childList": ["Left", "Right"] },
              "setRigidbodyStateSystem": { "rigidbodyList": ["Left", "Lead", "Right"], "forceMode": "velocityChange", "forceAmount": 3, "explosionRadius": 100 },
            },
            { "name": "Spark", "fadeObject": {}, "children": [{ "name": "Look", "MeshRenderer": { "shape": "box" } }] },
            {
              "name": "Plate", "position": [0, 80, 0], "BoxCollider": { "isTrigger": true },
              "jumpPlatform": { "jumpForce": 8, "useWithAnyRigidbody": true },
            },
            { "name": "Foot", "position": [0, 85, 0], "BoxCollider": {}, "Rigidbody": { "isKinematic": true }, "parentAssignedSystem": { "parentGameObject": "Left" } },
          ],
        }
        """);

    /// <summary>
    /// xUnit makes a new instance for every test, so changes to this level don't reach the next
    /// one. The two frames let the components come to life before a test calls them.
    /// </summary>
    public WiredHelperTests() => game.Frames(2);

    private Vector3 LeftSpeed => game.Get<Rigidbody>("Left").Velocity;

    private Vector3 RightSpeed => game.Get<Rigidbody>("Right").Velocity;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AFollowerIsWhereItsLeaderIsUntilItIsSwitchedOff()
    {
        Transform lead = game["Lead"].Transform, shade = game["Shade"].Transform;
        lead.Position += Vector3.UnitY;
        game.Frames(1);
        Assert.Equal((lead.Position, lead.Rotation), (shade.Position, shade.Rotation));
        // The follower keeps the last place it was given, so after the leader's next step up it is
        // exactly one unit below.
        game.Get<followObjectPositionSystem>("Shade").followObjectActive = false;
        lead.Position += Vector3.UnitY;
        game.Frames(1);
        Assert.Equal(lead.Position - Vector3.UnitY, shade.Position);
    }

    [Fact]
    public void AShelfGlidesToNamedPlacesAndGoesOnAfterAStop()
    {
        moveObjectSmoothlySystem shelf = game.Get<moveObjectSmoothlySystem>("Shaft/Shelf");
        // Up is √5 ≈ 2.24 away, about 1.1 s at speed 2. Half a second therefore ends well on the
        // way, and the 1.3 s used further down is enough to arrive. Targets count in the space of
        // the turned Shaft, which is why local positions are compared.
        shelf.moveObjectToPosition("Up");
        game.Run(0.5);
        float height = shelf.Transform.LocalPosition.Y;
        Assert.InRange(height, 0.3f, 1.7f);
        shelf.stopMovement();
        game.Run(0.5);
        Assert.Equal(height, shelf.Transform.LocalPosition.Y, 0.1f);
        shelf.moveObjectToPosition("Up");
        game.Run(1.3);
        Assert.Equal(0f, Vector3.Distance(new Vector3(0f, 2f, 1f), shelf.Transform.LocalPosition), 0.03f);
        // A name that isn't in the list must leave the shelf at its last target.
        shelf.moveObjectToPosition("Nowhere");
        game.Run(0.2);
        Assert.Equal(2f, shelf.Transform.LocalPosition.Y, 0.03f);
        shelf.moveObjectToPosition("Down");
        game.Run(1.3);
        Assert.Equal(0f, shelf.Transform.LocalPosition.Length(), 0.03f);
    }

    [Fact]
    public void AShelfThatIsSwitchedOnAndSentAtOnceSetsOut()
    {
        // The shelf starts inactive, and no frame passes between switching it on and sending it,
        // so the order reaches a component that hasn't yet had a frame while active. The way of 2
        // at speed 4 takes half a second of the one that is run.
        using var own = TestGame.FromText("""
            { "objects": [{
              "name": "Shelf", "active": false,
              "moveObjectSmoothlySystem": { "objectPositionStateInfoList": [{ "name": "Up", "targetPosition": [0, 2, 0], "movementSpeed": 4 }] },
            }] }
            """);
        own.Frames(2);
        own["Shelf"].SetActive(true);
        own.Get<moveObjectSmoothlySystem>("Shelf").moveObjectToPosition("Up");
        own.Run(1);
        Assert.Equal(2f, own["Shelf"].Transform.LocalPosition.Y, 0.03f);
    }

    [Fact]
    public void AMachineWithATiltedSpoutSpreadsThingsOverTheGround()
    {
        vendingMachine machine = game["Lead"].Add<vendingMachine>();
        (machine.objectToSpawn, machine.radiusToSpawn) = (game["Spark"], 2f);
        // The roll of 90 degrees turns the machine's own X axis to the world's Y. Scattering in
        // the machine's own plane would give differing heights and a single x; the checks ask for
        // one height of 5 and a spread in x.
        game["Lead"].Transform.SetPose(new Vector3(0f, 5f, 0f), Rotation.Euler(0f, 0f, 90f));
        for (int i = 0; i < 10; i++)
        {
            machine.getObject();
        }

        // Copies keep the name of what they were made from, so the first Spark among the roots,
        // the one from the level, is skipped.
        Vector3[] places =
            [.. game.Scene.Roots.Where(static thing => thing.Name == "Spark").Skip(1).Select(static thing => thing.Transform.Position)];
        Assert.All(places, static place => Assert.Equal(5f, place.Y, 0.001f));
        Assert.True(places.Max(static place => place.X) - places.Min(static place => place.X) > 0.5f);
    }

    /// <summary>Whoever uses it all the same stays where he is.</summary>
    [Theory]
    [InlineData("initialPosition", """ "finalPosition": "End", "movingTransform": "Carriage" """)]
    [InlineData("finalPosition", """ "initialPosition": "Start", "movingTransform": "Carriage" """)]
    [InlineData("movingTransform", """ "initialPosition": "Start", "finalPosition": "End" """)]
    public void AZiplineNamesWhatItLacks(string field, string fields)
    {
        // Each case leaves out one of the three fields. With two dollar signs only the doubled
        // braces are filled in, and the single ones stay part of the JSON.
        using var own = TestGame.FromText($$"""
            { "objects": [
              { "name": "Start" }, { "name": "End", "position": [0, 0, 9] }, { "name": "Carriage" }, { "name": "Zipline", "zipline": { {{fields}} } },
              { "name": "Rider", "tag": "Player", "playerController": {} },
            ] }
            """);
        // The complaint has to come in the first frame and name the missing field. The calls after
        // it must neither throw nor bring the line into use.
        own.ExpectError($"`{field}`", () => own.Frames(1));
        zipline line = own.Get<zipline>("Zipline");
        line.setCurrentPlayer(own["Rider"]);
        line.activateZipLine();
        line.setZiplineConnectedState(true);
        line.changeZiplineState(true);
        own.Frames(3);
        Assert.False(line.usingZipline);
    }

    [Fact]
    public void ThingsStayWhereTheyAreBelowTheirNewParent()
    {
        // The Shaft is turned and stands at x = 10, so local positions carried over unchanged
        // would move both things. Finding them by the path below Shaft shows that the parent did
        // change.
        game.Get<setObjectParentSystem>("Pusher").setObjectsParent();
        foreach ((string name, float x) in new[] { ("Left", -1f), ("Right", 1f) })
        {
            Transform thing = game[$"Shaft/{name}"].Transform;
            Assert.Equal(0f, Vector3.Distance(new Vector3(x, 50f, 0f), thing.Position), 0.001f);
        }
    }

    /// <summary>A crate has weight, and a pickup gets its body only when it comes to life.</summary>
    [Fact]
    public void WhatHangsOnASwingingBeamSwingsAlongUntilItIsCutOff()
    {
        using var own = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -9] } } },
            { "name": "Beam", "position": [0, 6, 0], "BoxCollider": {}, "Rigidbody": { "velocity": [4, 0, 0] }, "HingeJoint": { "anchor": [0, 3, 0], "axis": [0, 0, 1] } },
            { "template": "crate", "name": "Crate", "position": [0, 4, 0] }, { "template": "health-pickup", "name": "Pickup", "position": [1, 4, 0] },
            { "name": "Rope", "setObjectParentSystem": { "parentTransform": "Beam", "childList": ["Crate", "Pickup"] } },
            { "name": "Knife", "setObjectParentSystem": { "childList": ["Crate", "Pickup"] } }
            """);
        own.Frames(1);
        Transform[] hung = [own["Crate"].Transform, own["Pickup"].Transform];
        own.Get<setObjectParentSystem>("Rope").setObjectsParent();
        // Taken right after hanging, before any frame, so that slipping in the very first step
        // would count too.
        Vector3[] places = [.. hung.Select(static thing => thing.LocalPosition)];
        own.Run(0.6);
        Assert.True(own["Beam"].Transform.Position.X > 1f);
        Assert.All(hung.Zip(places), static pair => Assert.Equal(0f, Vector3.Distance(pair.First.LocalPosition, pair.Second), 0.01f));
        // The Knife names no `parentTransform`; its call takes both off the beam, and they must
        // then come down to the ground.
        own.Get<setObjectParentSystem>("Knife").setObjectsParent();
        own.Run(2);
        Assert.All(hung, static thing => Assert.Equal(0.2f, thing.Position.Y, 0.4f));
    }

    [Fact]
    public void BodiesAreHeldLetGoAndPushed()
    {
        setRigidbodyStateSystem pusher = game.Get<setRigidbodyStateSystem>("Pusher");
        Transform way = game["Lead"].Transform;
        // A quarter turn about X carries the up axis to the world's +Z, and that is the direction
        // in which the pushes are measured.
        way.EulerAngles = new Vector3(90f, 0f, 0f);
        pusher.setKinematicState(true);
        Assert.True(game.Get<Rigidbody>("Left").IsKinematic && game.Get<Rigidbody>("Right").IsKinematic);
        // A kinematic body doesn't answer to forces, so the bodies must be released before the
        // push.
        pusher.setKinematicState(false);
        // `velocityChange` leaves mass out, so an amount of 3 gives a speed of 3. Right gets its
        // push although Lead, which has no body, comes before it in the list. The Pusher's own
        // body must stay at rest until `addForceToThis`.
        pusher.addForce(way);
        game.Frames(1);
        Assert.Equal(3f, LeftSpeed.Z, 0.1f);
        Assert.Equal(3f, RightSpeed.Z, 0.1f);
        Assert.Equal(0f, game.Get<Rigidbody>("Pusher").Velocity.Length());
        pusher.addForceToThis(way);
        game.Frames(1);
        Assert.Equal(3f, game.Get<Rigidbody>("Pusher").Velocity.Z, 0.1f);
        // Midway between the two, about 1 from each. That is little against the radius of 100, so
        // more than 2 of the 3 must arrive, to the left and to the right.
        way.Position = new Vector3(0f, 50f, 0f);
        pusher.addExplosiveForce(way);
        game.Frames(1);
        Assert.True(LeftSpeed.X < -2f && RightSpeed.X > 2f, $"{LeftSpeed} and {RightSpeed}");
    }

    [Fact]
    public void ASparkFadesAndIsGone()
    {
        SceneObject spark = game["Spark"];
        // Without a call nothing may fade. If it began here, the opacity checked below would be
        // too low.
        game.Run(0.2);
        // At a rate of 2 per second the opacity is 1 - 0.3 × 2 = 0.4 after 0.3 s and reaches zero
        // at 0.5 s, so the object is gone by 0.6 s.
        spark.Get<fadeObject>()!.activeVanish(2f);
        game.Run(0.3);
        Assert.Equal(0.4f, game.Get<Renderer>("Spark/Look").Opacity, 0.05f);
        game.Run(0.3);
        Assert.False(spark.IsAlive());
    }

    [Fact]
    public void ColoursReturnInThreeSeconds()
    {
        Material paint = game.Get<MeshRenderer>("Spark/Look").Material;
        paint.Colour = Colour.Black;
        changeObjectColors colours = game["Lead"].Add<changeObjectColors>();
        colours.setCurrentColors([paint], [Colour.White]);
        game.Run(0.3);
        Assert.InRange(paint.Colour.R, 0.1f, 0.9f);
        game.Run(2.8);
        Assert.Equal(Colour.White, paint.Colour);
        // Once the three seconds are over the component must let go of the material, or this black
        // would be painted over again.
        paint.Colour = Colour.Black;
        game.Run(0.2);
        Assert.Equal(Colour.Black, paint.Colour);
    }

    /// <summary>A plate throws up not the foot that comes onto it, but whose foot it is.</summary>
    [Fact]
    public void APartLeadsToWhatItBelongsTo()
    {
        // The foot is kinematic and names Left in its `parentAssignedSystem`. Left is 30 units
        // below the plate and can't touch it, so its upward speed can only come by way of the
        // foot. Right has no such link and stays at rest.
        game["Foot"].Transform.Position = game["Plate"].Transform.Position;
        game.Frames(3);
        Assert.Equal(4f, LeftSpeed.Y, 0.3f);
        Assert.Equal(0f, RightSpeed.Y);
    }

    [Fact]
    public void AHarmlessTurretShowsItsWeaponsAndHidesThem()
    {
        using var own = TestGame.Load("turret");
        own.Get<AITurret>("Turret").Enabled = false;
        own.Scene.Copy(own["Turret"], new Vector3(9f, 0f, 9f), Quaternion.Identity).Name = "Other";
        own.Run(1);
        simpleTurretRobot robot = own.Scene.Create("Robot").Add<simpleTurretRobot>();
        (robot.machineGun, robot.cannon) = (own["Turret/Model/Base/Head"], own["Other/Model/Base/Head"]);
        // One weapon from each turret, as the robot gets the head of the first as its machine gun
        // and that of the second as its cannon.
        Transform[] weapons = [own["Turret/Model/Base/Head/Machine Gun"].Transform, own["Other/Model/Base/Head/Cannon"].Transform];
        // Odd presses bring the weapons out to a local z between 0 and 0.1, even ones draw them
        // back to between -0.3 and -0.15. Four presses show that the button works in both
        // directions more than once.
        for (int press = 1; press <= 4; press++)
        {
            robot.pressButton();
            own.Run(2);
            Assert.All(weapons,
                weapon => Assert.InRange(weapon.LocalPosition.Z, press % 2 == 1 ? 0f : -0.3f, press % 2 == 1 ? 0.1f : -0.15f));
        }
    }
}
