/*
 * Checks what fades out of a third-person camera's picture when it comes between the eye and the
 * player, and what must stay whole. xUnit builds a new instance for each test case, so a case
 * starts from a freshly loaded scene whose camera has had a second to settle. A test typically
 * stands the player somewhere, reads the eye's position, places a thing relative to it, lets the
 * game run and then reads the opacity. That order matters: moving the player moves the camera too,
 * so an eye position read earlier would be stale. The opacities need game time to reach their
 * rest, which is why a run comes before the assertions.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What stands between the eye and the figure.</summary>
public sealed class SightTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("in-the-way");
    private readonly playerCamera rig;

    public SightTests()
    {
        rig = game.Scene.Find<playerCamera>()!;
        // Gives the camera time to take its place behind the player. SignsFadeWithTheirWords and
        // the two SignsReturn tests rely on this run alone, for the sign is already in the way
        // where the player starts.
        game.Run(1);
    }

    /// <summary>
    /// From the eye to the pivot it looks past. The tests expect about 2.92 m where nothing pushes
    /// the camera in, and at most 1.6 m before a wall, so this value tells fading from pushing.
    /// </summary>
    private float Distance => Vector3.Distance(rig.mainCamera!.Transform.Position, rig.pivotCameraTransform!.Position);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Each x puts the player where the named thing stands between him and his camera.
    /// </summary>
    [Theory]
    [InlineData("Tree/Trunk", 3.8f)]
    [InlineData("Pine/Lower branches", -4.2f)]
    [InlineData("Flag/Pole", -7.2f)]
    public void ThingsFadeAndLeaveTheCameraWhereItIs(string thing, float x)
    {
        Renderer renderer = game.Get<Renderer>(thing);
        // Whole beforehand, so the drop below can only come from the move.
        Assert.Equal(1f, renderer.OpacityInTheWay);
        StandAt(x);
        Assert.InRange(renderer.OpacityInTheWay, 0f, 0.2f);
        // Still at full distance: the camera has looked through the thing instead of moving in
        // front of it.
        Assert.Equal(2.92f, Distance, 0.05f);
        // At -12 the named things are out of the way again, and other tests use the same spot to
        // place things of their own.
        StandAt(-12f);
        Assert.Equal(1f, renderer.OpacityInTheWay);
    }

    /// <summary>As a ghost, or what an event has made faint.</summary>
    [Fact]
    public void WhatIsHalfTransparentStaysSoWhenSomebodyHasPassedBehindIt()
    {
        Renderer trunk = game.Get<Renderer>("Tree/Trunk");
        // The renderer's own opacity is separate from the one it gets for being in the way.
        // OpacityIn must reflect both.
        trunk.Opacity = 0.5f;
        StandAt(3.8f);
        // Half of the 0.2 allowed elsewhere, since the trunk's own 0.5 still counts: 0.5 × 0.2 =
        // 0.1.
        Assert.InRange(trunk.OpacityIn(rig.mainCamera!), 0f, 0.1f);
        StandAt(-12f);
        // Back to 0.5 and not to 1: fading must not overwrite the renderer's own opacity.
        Assert.Equal(0.5f, trunk.OpacityIn(rig.mainCamera!));
    }

    /// <summary>Thin as it is, right before the eye it fills half of the picture; its middle is far away.</summary>
    [Theory]
    [InlineData(0.1f, 0f)]
    [InlineData(0.6f, 1f)]
    public void ALongCableAtTheEyeFades(float aside, float rest)
    {
        StandAt(-12f);
        Transform eye = rig.mainCamera!.Transform;
        MeshRenderer cable = game.Scene.Create("Cable").Add<MeshRenderer>();
        (cable.Shape, cable.Size) = (Shape.Box, new Vector3(0.03f, 0.03f, 40f));
        // With its middle 19 m ahead and a length of 40 m, the cable runs from 1 m behind the eye
        // to 39 m before it. Judging by the distance to its middle would miss it.
        cable.Transform.Position = eye.Position + (eye.Right * aside) + (eye.Forward * 19f);
        // Turns the cable's long Z axis along the view, so that it keeps the same sideways
        // distance over its whole length.
        cable.Transform.Rotation = eye.Rotation;
        game.Run(1);
        Assert.Equal(rest, cable.OpacityInTheWay);
    }

    /// <summary>Of a gate, a notice's roof or a rafter: right before the eye it would paint the upper half of the picture.</summary>
    [Theory]
    [InlineData(0.16f, 0.12f, false)]
    [InlineData(0.5f, 0.1f, false)]
    [InlineData(0.2f, 0.2f, true)]
    public void ABeamThatOneWalksBelowNeverFillsThePicture(float depth, float height, bool isSolid)
    {
        StandAt(-12f);
        Transform eye = rig.mainCamera!.Transform;
        MeshRenderer beam = game.Scene.Create("Beam").Add<MeshRenderer>();
        (beam.Shape, beam.Size) = (Shape.Box, new Vector3(3.6f, height, depth));
        if (isSolid)
        {
            // With a collider of the same size the beam is also an obstacle to physics, and the
            // same limits must hold.
            beam.Object.Add<BoxCollider>().Size = beam.Size;
        }

        // Starts 4 m ahead and 0.4 m above the eye, where it is still too small in the picture to
        // fade. From this spot the camera looks roughly along +Z.
        beam.Transform.Position = eye.Position + (Vector3.UnitY * 0.4f) + (Vector3.UnitZ * 4f);
        game.Run(0.5);
        Assert.Equal(1f, beam.OpacityInTheWay);
        // Carries the beam over the eye in steps of 5 cm, from 2.5 m ahead to about 1 m behind.
        // Only one frame passes per step, so the fade must keep up with the movement and not
        // merely arrive at the right value later.
        for (float ahead = 2.5f; ahead > -1f; ahead -= 0.05f)
        {
            beam.Transform.Position = eye.Position + (Vector3.UnitY * 0.4f) + (Vector3.UnitZ * ahead);
            game.Frames(1);
            Vector3 seen = eye.ToLocalPoint(beam.Transform.Position);
            // In the eye's own space Z is depth and Y is height. The beam counts as visible if it
            // is more than 0.1 m ahead and its underside, taken generously, lies below a line
            // rising 0.577 m per metre of depth. At 1 m, a beam 0.12 m high counts while its
            // middle is less than 0.697 m above the view axis.
            bool isInPicture = seen.Z > 0.1f && seen.Y - height < seen.Z * 0.577f;
            // Height over depth measures how much of the picture the beam takes. A beam 0.2 m high
            // reaches the limit of 0.25 at 0.8 m, one 0.1 m high only at 0.4 m; nearer than that,
            // while visible, it must be under half opacity.
            Assert.True(!isInPicture || height / seen.Z < 0.25f || beam.OpacityInTheWay < 0.5f, $"{beam.OpacityInTheWay} from {ahead} m");
        }

        // The beam is now behind the eye, so it has to come back whole.
        game.Run(0.5);
        Assert.Equal(1f, beam.OpacityInTheWay);
    }

    /// <summary>Whoever strikes from behind would else fill the picture. Beside the player, one must still see who it is.</summary>
    [Theory]
    [InlineData(1f, 0.15f)]
    [InlineData(1.4f, 0.33f)]
    [InlineData(2f, 0.5f)]
    public void SomebodyBeforeTheEyeFades(float away, float rest)
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position;
        // Stands on the ground straight ahead of the eye, nearer than the player. The expected
        // rest rises with the distance, from 0.15 at 1 m to 0.5 at 2 m.
        SceneObject stranger = game.Scene.Copy(
            game.Scene.Templates.Find("person")!, new Vector3(eye.X, 0f, eye.Z + away), Quaternion.Identity);
        game.Run(0.5);
        Assert.All(Figures(stranger), figure => Assert.Equal(rest, figure.OpacityInTheWay, 0.05f));
        // The player stands on the same line but farther off, and must not fade along with the
        // stranger.
        Assert.All(Figures(rig.playerControllerGameObject!), static figure => Assert.Equal(1f, figure.OpacityInTheWay));
        // Two metres to the side is enough to be out of the way again.
        stranger.Transform.Position += 2f * Vector3.UnitX;
        game.Run(0.5);
        Assert.All(Figures(stranger), static figure => Assert.Equal(1f, figure.OpacityInTheWay));
    }

    /// <summary>Also beside the line of view, and from over his head: he leans forward, and lifts his hands.</summary>
    [Theory]
    [InlineData(0.35f, 0.2f, 1.95f)]
    [InlineData(0.35f, 0.2f, 2.2f)]
    [InlineData(0.7f, 0.9f, 1.5f)]
    public void WhoeverFillsTheCornerOfThePictureFades(float aside, float ahead, float below)
    {
        StandAt(-12f);
        Transform eye = rig.mainCamera!.Transform;
        SceneObject ada = game.Scene.Copy(
            game.Scene.Templates.Find("ada")!, eye.Position + new Vector3(aside, -below, ahead), Quaternion.Identity);
        // The offset can leave her feet off the ground; being kinematic keeps gravity from
        // changing the height that the case asks for.
        ada.Get<Rigidbody>()!.IsKinematic = true;
        game.Run(0.5);
        Assert.All(Figures(ada), static figure => Assert.InRange(figure.OpacityInTheWay, 0.1f, 0.25f));
    }

    /// <summary>Faint as he is, one sees who strikes; the dead and friends strike nobody.</summary>
    [Theory]
    [InlineData("Enemy", true)]
    [InlineData("Friend", false)]
    public void AnEnemyBeforeTheEyeKeepsALineAroundHim(string faction, bool isLined)
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position;
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(eye.X, 0f, eye.Z + 1.6f), Quaternion.Identity);
        game.Frames(1);
        guard.Get<characterFactionManager>()!.changeCharacterToFaction(faction);
        game.Run(0.3);
        // The fade is the same for either faction. Only the outline, checked next, tells them
        // apart.
        Assert.All(Figures(guard), static figure => Assert.InRange(figure.OpacityInTheWay, 0f, 0.6f));
        Assert.Equal(isLined, guard.Get<outlineObjectSystem>()!.outlineActive);
        // Death has to take the line from an enemy who had one; a friend had none before and must
        // not gain one.
        guard.Get<health>()!.killCharacter();
        game.Run(0.3);
        Assert.False(guard.Get<outlineObjectSystem>()!.outlineActive);
    }

    /// <summary>Not whoever was there before him.</summary>
    [Fact]
    public void OnlyWhoeverIsInTheWayFades()
    {
        StandAt(-12f);
        // Fixed once, so that the second person comes to stand exactly where the first one faded.
        Vector3 eye = rig.mainCamera!.Transform.Position, before = new(eye.X, 0f, eye.Z + 2f);
        SceneObject person = game.Scene.Templates.Find("person")!, first = game.Scene.Copy(person, before, Quaternion.Identity);
        game.Run(0.5);
        // The first leaves in the same moment as the second arrives. Opacity must therefore follow
        // each figure by itself: one recovers while the other fades.
        first.Transform.Position += 4f * Vector3.UnitX;
        SceneObject second = game.Scene.Copy(person, before, Quaternion.Identity);
        game.Run(0.5);
        Assert.All(Figures(second), static figure => Assert.Equal(0.5f, figure.OpacityInTheWay, 0.05f));
        Assert.All(Figures(first), static figure => Assert.Equal(1f, figure.OpacityInTheWay));
    }

    /// <summary>His head and shoulder don't cover a third of it.</summary>
    [Fact]
    public void WhoeverStandsInANicheIsGoneFromHisOwnPicture()
    {
        StandAt(-12f);
        SceneObject niche = game.Scene.Create("Niche");
        niche.Transform.Position = rig.playerControllerGameObject!.Transform.Position;
        // Together the boxes leave a space 1 m wide (the sides reach in to ±0.5 m), closed 0.4 m
        // behind the player's middle and 1.95 m above his feet. The camera can go neither back nor
        // up to its usual distance, and ends up close to him.
        niche.Add<BoxCollider>(static wall => (wall.Centre, wall.Size) = (new Vector3(0f, 0f, -0.5f), new Vector3(8f, 8f, 0.2f)));
        niche.Add<BoxCollider>(static ceiling => (ceiling.Centre, ceiling.Size) = (new Vector3(0f, 2f, 0f), new Vector3(8f, 0.1f, 8f)));
        niche.Add<BoxCollider>(static left => (left.Centre, left.Size) = (new Vector3(-0.6f, 0f, 0f), new Vector3(0.2f, 8f, 4f)));
        niche.Add<BoxCollider>(static right => (right.Centre, right.Size) = (new Vector3(0.6f, 0f, 0f), new Vector3(0.2f, 8f, 4f)));
        game.Run(1);
        // Exactly 0, not merely faint: at this distance even a faint figure would cover the view.
        Assert.All(Figures(rig.playerControllerGameObject!), figure => Assert.Equal(0f, figure.OpacityIn(rig.mainCamera!)));
        niche.DestroyNow();
        game.Run(1);
        Assert.All(Figures(rig.playerControllerGameObject!), figure => Assert.Equal(1f, figure.OpacityIn(rig.mainCamera!)));
    }

    /// <summary>With the camera over his head, he isn't in the picture himself: only whoever strikes him is.</summary>
    [Fact]
    public void WhoeverStrikesSomebodyInACornerIsNoGhost()
    {
        StandAt(-12f);
        foreach (Vector3 side in (Vector3[])[Vector3.UnitX, -Vector3.UnitZ])
        {
            SceneObject wall = game.Scene.Create("Corner");
            // Walls on two sides, each centred 0.45 m from the player. The size works out per
            // axis: for +X it is (0.2, 8, 8), for -Z (8, 8, 0.2), so the inner faces are 0.35 m
            // away. Unlike the niche, nothing closes the top, so the camera can rise over his
            // head.
            wall.Transform.Position = rig.playerControllerGameObject!.Transform.Position + (0.45f * side);
            wall.Add<BoxCollider>().Size = new Vector3(8f) - (7.8f * Vector3.Abs(side));
        }

        game.Run(1);
        // Read only now, since the corner has moved the camera away from where StandAt left it.
        Vector3 eye = rig.mainCamera!.Transform.Position;
        SceneObject stranger = game.Scene.Copy(
            game.Scene.Templates.Find("person")!, new Vector3(eye.X, 0f, eye.Z + 1f), Quaternion.Identity);
        game.Run(0.5);
        // At the same 1 m a stranger fades to 0.15 in SomebodyBeforeTheEyeFades. Here he must stay
        // whole, because there is no view of the player for him to block.
        Assert.All(Figures(stranger), static figure => Assert.Equal(1f, figure.OpacityInTheWay));
    }

    /// <summary>Else the top of a tall fir would hang in the air, or the roof of a notice.</summary>
    [Theory]
    [InlineData("potted-tree", 1f)]
    [InlineData("pine", 1f)]
    [InlineData("pine", 2f)]
    [InlineData("leafy-tree", 1f)]
    [InlineData("notice", 1f)]
    public void WhatIsInTheWayFadesWhole(string template, float scale)
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position;
        SceneObject thing = game.Scene.Copy(
            game.Scene.Templates.Find(template)!, new Vector3(eye.X, 0f, eye.Z + 1f), Quaternion.Identity);
        // Doubling the size lifts the top of a tree far above the line of sight. It must fade
        // nevertheless, along with the parts that really are in the way.
        thing.Transform.LocalScale = new Vector3(scale);
        game.Run(0.5);
        List<MeshRenderer> parts = [];
        thing.GetInChildren(parts);
        Assert.All(parts, static part => Assert.InRange(part.OpacityInTheWay, 0f, 0.2f));
    }

    /// <summary>Its trunk stands beside him, farther off than he, and hides nothing.</summary>
    [Fact]
    public void ACrownFadesWholeAndItsTrunkStays()
    {
        StandAt(-12f);
        game["Pine"].Transform.LocalScale = new Vector3(2f);
        // The trunk stands 1.9 m beside the player and 0.6 m beyond him, while the crown, at
        // double size, spreads wide enough to reach into the view. The parts of one tree are thus
        // judged differently.
        game["Pine"].Transform.Position = new Vector3(-10.1f, 0f, 0.6f);
        game.Run(0.5);
        Assert.Equal((0f, 0f, 1f), (Rest("Lower branches"), Rest("Upper branches"), Rest("Trunk")));

        // Rounds to two decimals so that the tuples can be compared exactly; a remainder below
        // 0.005 counts as gone.
        float Rest(string part) => MathF.Round(game.Get<Renderer>($"Pine/{part}").OpacityInTheWay, 2);
    }

    /// <summary>His figure belongs to what he rides, which would fade as a whole.</summary>
    [Fact]
    public void WhatSomebodyRidesStays()
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position;
        SceneObject board = game.Scene.Copy(
            game.Scene.Templates.Find("hoverboard")!, new Vector3(eye.X, 0.3f, eye.Z + 1f), Quaternion.Identity);
        board.Get<Rigidbody>()!.IsKinematic = true;
        SceneObject rider = game.Scene.Copy(game.Scene.Templates.Find("person")!, board.Transform.Position, Quaternion.Identity);
        // The new name lets the path on the next line find this copy's figure.
        rider.Name = "Rider";
        // Moves the figure under the board, so that it survives when the rest of the rider is
        // destroyed. What remains is a board with somebody's figure among its children.
        game["Rider/Figure"].Transform.Parent = board.Transform;
        rider.DestroyNow();
        game.Run(0.5);
        // Figures also fails if it finds none, which proves that the figure really went over to
        // the board. By itself a person at this distance would fade.
        Assert.All(Figures(board), static figure => Assert.Equal(1f, figure.OpacityInTheWay));
    }

    /// <summary>Whoever drives through a wood sees his vehicle.</summary>
    /// <param name="share">Of the way from his eye to the vehicle.</param>
    /// <param name="aside">Metres beside that way, where a broad crown hides all but the vehicle's middle.</param>
    [Theory]
    [InlineData(0.4f, 0f)]
    [InlineData(0.05f, 0f)]
    [InlineData(0.5f, 1.7f)]
    public void CrownsFadeBeforeADriversEye(float share, float aside)
    {
        SceneObject craft = game.Scene.Copy(game.Scene.Templates.Find("hovercraft")!, new Vector3(-12f, 0.5f, 0f), Quaternion.Identity);
        craft.Name = "Hovercraft";
        // Stands the player 2.2 m beside the craft before he gets in.
        StandAt(-9.8f);
        game.GetIn<vehicleKind>("Hovercraft");
        game.Run(1);
        // Measured after he has got in and a second has passed, when the camera follows the craft.
        // A share of 0.05 puts the tree almost at the eye, 0.5 halfway to the craft.
        Vector3 between = Vector3.Lerp(rig.mainCamera!.Transform.Position, craft.Transform.Position, share);
        game["Pine"].Transform.Position = (between + (rig.mainCamera.Transform.Right * aside)) with { Y = 0f };
        game.Run(0.5);
        Assert.InRange(game.Get<Renderer>("Pine/Lower branches").OpacityInTheWay, 0f, 0.2f);
        List<MeshRenderer> parts = [];
        craft.GetInChildren(parts);
        // The craft itself is what the driver wants to see, so none of its parts may fade with the
        // tree.
        Assert.All(parts, static part => Assert.Equal(1f, part.OpacityInTheWay));
        game["Pine"].Transform.Position += 12f * Vector3.UnitX;
        game.Run(0.5);
        Assert.Equal(1f, game.Get<Renderer>("Pine/Lower branches").OpacityInTheWay);
    }

    /// <summary>It hides nobody, and would fill half of the picture. A round wall whose shape lies on another object stays.</summary>
    [Theory]
    [InlineData(0.3f, false, 0f)]
    [InlineData(2f, false, 1f)]
    [InlineData(0.3f, true, 1f)]
    public void ACrownRightBesideTheEyeFades(float gap, bool isSolid, float expected)
    {
        StandAt(-12f);
        Transform eye = rig.mainCamera!.Transform;
        // The crown is 3 m across, so 1.5 m is its radius and the gap is the room left between the
        // eye and its side, measured along the eye's right. With a gap of 0.3 its axis lies 1.8 m
        // to the right and 1 m ahead.
        SceneObject tree = game.Scene.Create("Tree beside him", eye.Position + eye.Forward + (eye.Right * (1.5f + gap)));
        MeshRenderer crown = game.Scene.Create("Crown", tree.Transform).Add<MeshRenderer>(
            static thing => (thing.Shape, thing.Size) = (Shape.Cylinder, new Vector3(3f, 3f, 3f)));
        if (isSolid)
        {
            // The collider lies on the parent, not on the crown's own object. It must still count
            // as the crown's shape and keep it whole.
            tree.Add<BoxCollider>(static box => box.Size = new Vector3(3f, 3f, 3f));
        }

        game.Run(0.5);
        Assert.Equal(expected, crown.OpacityInTheWay, 0.01f);
    }

    /// <summary>Whoever drives against a tree sees what stops him.</summary>
    [Fact]
    public void TheTrunkBeforeAVehicleStays()
    {
        SceneObject craft = game.Scene.Copy(game.Scene.Templates.Find("hovercraft")!, new Vector3(-12f, 0.5f, 0f), Quaternion.Identity);
        craft.Name = "Hovercraft";
        StandAt(-9.8f);
        game.GetIn<vehicleKind>("Hovercraft");
        game.Run(1);
        game["Pine"].Transform.LocalScale = new Vector3(2.4f);
        // In front of the craft along its own forward axis, and sunk 1.2 m, so that the crown of
        // the enlarged tree hangs lower into the view while the trunk still stands before the
        // craft.
        game["Pine"].Transform.Position = craft.Transform.ToWorldPoint(new Vector3(0f, 0f, 2.2f)) with { Y = -1.2f };
        game.Run(0.5);
        Assert.InRange(game.Get<Renderer>("Pine/Lower branches").OpacityInTheWay, 0f, 0.2f);
        Assert.Equal(1f, game.Get<Renderer>("Pine/Trunk").OpacityInTheWay);
    }

    [Fact]
    public void SignsFadeWithTheirWords()
    {
        // Needs no StandAt: the sign is in the way from where the player starts, after the
        // constructor's run.
        Assert.InRange(game.Get<Renderer>("Sign/Back").OpacityInTheWay, 0f, 0.2f);
        Assert.InRange(game.Get<Element>("Sign/Board").Opacity, 0f, 0.2f);
        // Seen from the other view the sign no longer stands between the eye and the player, so
        // the words must come back.
        rig.changeCameraToThirdOrFirstView(true);
        game.Run(0.5);
        Assert.Equal(1f, game.Get<Element>("Sign/Board").Opacity);
    }

    /// <summary>Back and board fade together: neither hides half of a vehicle, or of two who talk.</summary>
    [Fact]
    public void BoardsFadeBesideTheMiddleToo()
    {
        SceneObject craft = game.Scene.Copy(game.Scene.Templates.Find("hovercraft")!, new Vector3(-12f, 0.5f, 0f), Quaternion.Identity);
        craft.Name = "Hovercraft";
        StandAt(-9.8f);
        game.GetIn<vehicleKind>("Hovercraft");
        game.Run(1);
        Transform eye = rig.mainCamera!.Transform, sign = game["Sign"].Transform;
        sign.LocalScale = new Vector3(3f);
        // Halfway between eye and craft but 2.45 m to the right, so the sign misses the middle of
        // the view. It is lowered by 4.4 m because a threefold scale also lifts the board above
        // its foot.
        sign.Position = Vector3.Lerp(eye.Position, craft.Transform.Position, 0.5f) + (2.45f * eye.Right) - (4.4f * Vector3.UnitY);
        game.Run(0.5);
        Assert.InRange(game.Get<Renderer>("Sign/Back").OpacityInTheWay, 0f, 0.2f);
        Assert.InRange(game.Get<Element>("Sign/Board").Opacity, 0f, 0.2f);
    }

    /// <summary>It leaves no dark pane over the picture, not even where only its post is in the way.</summary>
    /// <param name="away">Metres from the eye to the post.</param>
    /// <param name="height">Of the post's foot.</param>
    [Theory]
    [InlineData(1f, 0f)]
    [InlineData(1f, 0.5f)]
    [InlineData(1.9f, 0f)]
    public void ASignCloseToTheEyeIsGoneAltogether(float away, float height)
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position;
        game["Sign"].Transform.Position = new Vector3(eye.X, height, eye.Z + away);
        game.Run(0.5);
        // All three must be exactly 0, where other tests allow up to 0.2. Even a faint board this
        // near would lie over the picture like a dark pane.
        Assert.Equal((0f, 0f, 0f), (game.Get<Renderer>("Sign/Post").OpacityInTheWay, game.Get<Renderer>("Sign/Back").OpacityInTheWay,
            game.Get<Element>("Sign/Board").Opacity));
    }

    /// <summary>Nothing that is fixed to a thing hangs in the air without it.</summary>
    [Fact]
    public void AKnobFadesWithItsBox()
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position;
        SceneObject station = game.Scene.Copy(
            game.Scene.Templates.Find("recharger-station")!, new Vector3(eye.X, 0.3f, eye.Z + 1.2f), Rotation.Euler(0f, 90f, 0f));
        game.Run(0.5);
        List<MeshRenderer> parts = [];
        station.GetInChildren(parts);
        // Assert.All passes on an empty list, so this makes sure there is something to check.
        Assert.NotEmpty(parts);
        Assert.All(parts, static part => Assert.InRange(part.OpacityInTheWay, 0f, 0.2f));
    }

    /// <summary>A spout goes with its barrel, and so does the oil that runs out of it.</summary>
    [Fact]
    public void WhatIsFixedToAThingFadesWithItAndItsHouseStays()
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position;
        SceneObject house = game.Scene.Create("House");
        // The parts form a chain by touch. The barrel's side ends at z = 0.5, where the spout
        // begins; the spout's underside is at y = 0.65, where the pool's top ends. The lamp hangs
        // 0.85 m clear of the barrel. The beam rests on the barrel's top at y = 1.5 but is 7 m
        // long, so touching alone must not make a thing fade along.
        MeshRenderer barrel = Add(new Vector3(0f, 0.75f, 0f), new Vector3(1f, 1.5f, 1f)),
            spout = Add(new Vector3(0f, 0.7f, 0.65f), new Vector3(0.1f, 0.1f, 0.3f)),
            pool = Add(new Vector3(0f, 0.35f, 0.75f), new Vector3(0.1f, 0.6f, 0.1f)),
            lamp = Add(new Vector3(1.5f, 1f, 0f), new Vector3(0.3f)),
            beam = Add(new Vector3(0f, 1.55f, 0f), new Vector3(0.2f, 0.1f, 7f));
        // Not kept, as nothing is asserted of it. It widens the house, whose parts now reach to x
        // = 4.15, far beyond the barrel.
        Add(new Vector3(4f, 1f, 0f), new Vector3(0.3f));

        // It turns about a place that has no shape itself.
        MeshRenderer blade = Add(new Vector3(0f, 0.9f, -0.52f), new Vector3(0.5f, 0.1f, 0.02f));
        // The axle has no renderer and stands between house and blade in the hierarchy. The blade,
        // 1 cm off the barrel's side, must fade with the barrel although it isn't a direct child
        // of the house like the other parts.
        Transform axle = game.Scene.Create("Axle", house.Transform).Transform;
        axle.Position = blade.Transform.Position;
        blade.Transform.SetParent(axle, keepPose: true);
        // Moves the house only after its parts are in place, so that they keep their arrangement.
        // Lowering it by 0.75 m brings the middle of the barrel level with the eye.
        house.Transform.Position = new Vector3(eye.X, eye.Y - 0.75f, eye.Z + 1.5f);
        game.Run(0.5);
        Assert.All([barrel, spout, pool, blade], static part => Assert.InRange(part.OpacityInTheWay, 0f, 0.2f));
        Assert.All([lamp, beam], static part => Assert.Equal(1f, part.OpacityInTheWay));

        MeshRenderer Add(Vector3 place, Vector3 size)
        {
            SceneObject part = game.Scene.Create("Part", house.Transform);
            part.Transform.LocalPosition = place;
            return part.Add<MeshRenderer>(shown => (shown.Shape, shown.Size) = (Shape.Box, size));
        }
    }

    /// <summary>Whoever gets out of a flyer sees himself, not his shoulder nor its arm over half of the picture.</summary>
    /// <param name="away">Metres from his back to its middle.</param>
    [Theory]
    [InlineData(1.3f)]
    [InlineData(2.2f)]
    public void AVehicleFadesInsteadOfPushingTheCamera(float away)
    {
        StandAt(-12f);
        // Negative Z is the camera's side of the player, so the flyer stands behind his back and
        // in the camera's way.
        SceneObject flyer = game.Scene.Copy(
            game.Scene.Templates.Find("flyer")!, new Vector3(-12f, 0.9f, -away), Rotation.Euler(0f, 90f, 0f));
        flyer.Get<Rigidbody>()!.IsKinematic = true;
        game.Run(1);
        // A solid vehicle could push the camera in, as a wall does; the full distance shows that
        // it fades instead.
        Assert.Equal(2.92f, Distance, 0.05f);
        List<MeshRenderer> parts = [];
        flyer.GetInChildren(parts);
        Assert.All(parts, static part => Assert.InRange(part.OpacityInTheWay, 0f, 0.35f));
        flyer.Transform.Position += 5f * Vector3.UnitX;
        game.Run(0.5);
        Assert.All(parts, static part => Assert.Equal(1f, part.OpacityInTheWay));
    }

    /// <summary>He isn't left sitting in the air before the picture.</summary>
    [Fact]
    public void WithAVehicleFadesItsDriver()
    {
        using TestGame pair = Party.OfTwo("car", new Vector3(-10f, 0.1f, -8f), new Vector3(-8f, 0.1f, -8f));
        // Works in a two-player game of its own, not in the shared field. The first player watches
        // while the second will drive.
        Transform car = pair["Car"].Transform, host = pair["Game/Players/Player 1/Character"].Transform;
        List<SkinnedRenderer> figures = Figures(pair["Game/Players/Player 2/Character"]);
        pair.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, pair["Game/Players/Player 2/Character"]);
        pair.Run(1);
        // The first player's own camera, since opacity is asked per camera here.
        Camera eye = host.Get<playerController>()!.getPlayerCameraManager()!.mainCamera!;
        // The driver is whole as long as the car stands elsewhere, so what follows comes from
        // moving the car.
        Assert.All(figures, figure => Assert.Equal(1f, figure.OpacityIn(eye)));
        // The direction from the player to his camera with its vertical part taken out.
        // Normalizing it afterwards makes the 2 m below a true distance over the ground.
        Vector3 back = (eye.Transform.Position - host.Position).OnPlane(Vector3.UnitY).Normalized();
        // Puts the car between the player and his camera, at its old height and turned across the
        // view.
        car.SetPose((host.Position + (back * 2f)) with { Y = car.Position.Y }, Rotation.Look(back) * Rotation.Euler(0f, 90f, 0f));
        pair.Run(0.5);
        Assert.All(figures, figure => Assert.InRange(figure.OpacityIn(eye), 0f, 0.35f));
    }

    /// <summary>Touching it doesn't make it vanish.</summary>
    /// <param name="turn">Of the vehicle, in degrees.</param>
    /// <param name="away">Metres from his chest to its middle.</param>
    [Theory]
    [InlineData(0f, 1.7f)]
    [InlineData(90f, 0.95f)]
    [InlineData(45f, 1.2f)]
    [InlineData(180f, 2.7f)]
    public void AVehicleBeforeOneStays(float turn, float away)
    {
        StandAt(-12f);
        // On positive Z, beyond the player as the camera sees him. The distance changes with the
        // turn, as the flyer reaches a different way towards him from each side, from 0.95 m at 90
        // degrees to 2.7 m at 180.
        SceneObject flyer = game.Scene.Copy(
            game.Scene.Templates.Find("flyer")!, new Vector3(-12f, 0f, away), Rotation.Euler(0f, turn, 0f));
        flyer.Get<Rigidbody>()!.IsKinematic = true;
        game.Run(0.5);
        List<MeshRenderer> parts = [];
        flyer.GetInChildren(parts);
        Assert.All(parts, static part => Assert.Equal(1f, part.OpacityInTheWay));
    }

    /// <summary>Whoever stands up behind a pipe sees more of himself than his head over its rim.</summary>
    [Theory]
    [InlineData(1.35f, 0.15f)]
    [InlineData(0.4f, 1f)]
    public void ALowRoofRightBeforeTheEyeOpensRoundWhoeverItHides(float height, float rest)
    {
        StandAt(-12f);
        Renderer roof = game.Get<Renderer>("Wall");
        // Makes the wall a low one standing on the ground: a height of 1.35 gives a scale of 0.45
        // and a middle at 0.675 m. It stands 1.6 m behind the player, between him and the camera.
        roof.Transform.LocalScale = new Vector3(1f, height / 3f, 1f);
        roof.Transform.Position = new Vector3(-12f, height * 0.5f, -1.6f);
        game.Run(1);
        Assert.Equal(2.92f, Distance, 0.05f);
        // At 1.35 m it hides most of him and fades to 0.15; at 0.4 m it hides too little and stays
        // whole.
        Assert.Equal(rest, roof.OpacityInTheWay, 0.01f);
    }

    /// <summary>The middle of the vehicle is in sight, so the camera stays there, and a dark slab fills half of its picture.</summary>
    [Theory]
    [InlineData(-1.9f)]
    [InlineData(1.9f)]
    public void ATentBesideTheWayFromAVehicleToItsCameraFades(float aside)
    {
        SceneObject craft = game.Scene.Copy(game.Scene.Templates.Find("hovercraft")!, new Vector3(-12f, 0.5f, 0f), Quaternion.Identity);
        // Seats the player directly, without walking him to the craft first.
        craft.Get<vehicleHUDManager>()!.manualStartOrStopVehicle(true, rig.playerControllerGameObject!);
        game.Run(2);
        // In the craft's own space: 3.4 m behind it and 1.9 m to one side, near the way to the
        // camera but not across its middle.
        Vector3 place = craft.Transform.ToWorldPoint(new Vector3(aside, 0f, -3.4f)) with { Y = 0f };
        SceneObject tent = game.Scene.Copy(game.Scene.Templates.Find("tent")!, place, Quaternion.Identity);
        game.Run(1);
        List<MeshRenderer> parts = [];
        tent.GetInChildren(parts);
        // Looks only at the first three renderers found in the tent.
        Assert.All(parts.Take(3), static part => Assert.InRange(part.OpacityInTheWay, 0f, 0.2f));
        // Now level with the craft and 3.04 m to its side (1.9 × 1.6), where it no longer stands
        // between craft and camera.
        tent.Transform.Position = craft.Transform.ToWorldPoint(new Vector3(aside * 1.6f, 0f, 0f)) with { Y = 0f };
        game.Run(1);
        Assert.All(parts.Take(3), static part => Assert.Equal(1f, part.OpacityInTheWay));
    }

    /// <summary>Its trunk stops the car, and stays in sight.</summary>
    [Fact]
    public void WhoeverDrivesAgainstATreeSeesOutOfItsCrown()
    {
        SceneObject car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(-12f, 0.5f, 0f), Quaternion.Identity);
        car.Name = "Car";
        StandAt(-9.8f);
        // Changes the view before he gets in, so that the drive begins with the eye in the other
        // view and the crown is right before it.
        rig.changeCameraToThirdOrFirstView(true);
        game.GetIn<vehicleKind>("Car");
        game.Run(1);
        game["Pine"].Transform.LocalScale = new Vector3(2f);
        game["Pine"].Transform.Position = car.Transform.ToWorldPoint(new Vector3(0f, 0f, 2.6f)) with { Y = -1.5f };
        game.Run(0.5);
        // The crown keeps a rest of 0.15, so one still sees that there is a tree.
        Assert.Equal(0.15f, game.Get<Renderer>("Pine/Lower branches").OpacityIn(rig.mainCamera!), 0.01f);
        Assert.Equal(1f, game.Get<Renderer>("Pine/Trunk").OpacityInTheWay);
        game["Pine"].Transform.Position += 12f * Vector3.UnitX;
        game.Run(0.5);
        Assert.Equal(1f, game.Get<Renderer>("Pine/Lower branches").OpacityInTheWay);
    }

    [Fact]
    public void SignsReturnWhenTheCameraIsTakenElsewhere()
    {
        Transform place = game["Wall"].Transform;
        // Takes the camera to the wall while the sign is still faint from the start. The sign must
        // recover although the camera no longer follows the player.
        rig.setCameraToFreeOrLocked(
            playerCamera.typeOfCamera.locked, new lockedCameraSystem.cameraAxis { axis = place, cameraPosition = place });
        game.Run(0.5);
        Assert.Equal(1f, game.Get<Renderer>("Sign/Back").OpacityInTheWay);
    }

    /// <summary>It may be the device's own screen that stood between the eye and the player's back.</summary>
    [Fact]
    public void SignsReturnWhenADeviceHasTakenTheCameraAlong()
    {
        // Here the camera is only hung under another object and the rig isn't told. Fading has to
        // notice this by itself and give the sign back.
        rig.mainCamera!.Transform.Parent = game["Wall"].Transform;
        game.Run(0.5);
        Assert.Equal(1f, game.Get<Renderer>("Sign/Back").OpacityInTheWay);
        Assert.Equal(1f, game.Get<Element>("Sign/Board").Opacity);
    }

    /// <summary>The box round a tank has corners, which hide nobody.</summary>
    /// <param name="aside">Metres from the middle of the tank to the line of sight.</param>
    [Theory]
    [InlineData(Shape.Cylinder, 0.5f, true)]
    [InlineData(Shape.Cylinder, 0.66f, false)]
    [InlineData(Shape.Box, 0.66f, true)]
    public void WhatIsRoundFadesOnlyWhereItIsInTheWay(Shape shape, float aside, bool fades)
    {
        StandAt(-12f);
        Vector3 eye = rig.mainCamera!.Transform.Position, chest = rig.pivotCameraTransform!.Position - (0.3f * Vector3.UnitY);
        // The way from eye to chest, flattened, so that the offset in the next line is measured
        // purely sideways.
        Vector3 way = Vector3.Normalize((chest - eye) with { Y = 0f });
        SceneObject tank = game.Scene.Create("Tank", Vector3.Lerp(eye, chest, 0.7f) + (aside * Vector3.Cross(Vector3.UnitY, way)));
        // Faces the tank along the way and turns it 45 degrees further, so that a box points a
        // corner at the line of sight. The corner reaches 0.707 m from the middle, the cylinder
        // only 0.5 m. At 0.66 m aside the box therefore crosses the line, while the cylinder,
        // whose bounding box does too, leaves it free.
        tank.Transform.Rotation = Rotation.Euler(0f, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)) + 45f, 0f);
        // No bevel, as rounded edges would shorten the reach of the corners that this test depends
        // on.
        MeshRenderer seen = tank.Add<MeshRenderer>(
            thing => (thing.Shape, thing.Size, thing.Bevel) = (shape, new Vector3(1f, 1.5f, 1f), 0f));
        game.Run(0.5);
        Assert.Equal(fades, seen.OpacityInTheWay < 0.5f);
    }

    /// <summary>The camera comes in front of a wall, which stays whole.</summary>
    [Fact]
    public void WallsStay()
    {
        StandAt(9f);
        Assert.Equal(1f, game.Get<Renderer>("Wall").OpacityInTheWay);
        // Well below the usual 2.92 m: before a wall the camera gives way, not the wall.
        Assert.InRange(Distance, 0.5f, 1.6f);
    }

    /// <summary>
    /// Moves the player at once and runs a second, so that camera and opacities come to rest.
    /// Whoever needs the eye's position must read it after this call.
    /// </summary>
    private void StandAt(float x)
    {
        rig.playerControllerGameObject!.Transform.Position = new Vector3(x, 0f, 0f);
        game.Run(1);
    }

    /// <summary>
    /// Collects the skinned renderers of an object and its children. It fails when there are none,
    /// since Assert.All over an empty list would pass without having checked anything.
    /// </summary>
    private static List<SkinnedRenderer> Figures(SceneObject whose)
    {
        List<SkinnedRenderer> found = [];
        whose.GetInChildren(found);
        Assert.NotEmpty(found);
        return found;
    }
}
