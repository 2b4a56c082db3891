/*
 * Crosses a table of deeds with a table of places and runs one test for each pair that makes
 * sense. The pairs travel by name; the test loads a level, builds a Visitor, sends him to the
 * place, waits and lets him do the deed. He acts through simulated input, with direct calls for
 * setting things up, and puts what he needs relative to his own up and ahead, so that one deed
 * serves on floor, wall and ceiling alike. The place has to come before the deed, because deeds
 * read his pose when they begin.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever one can do works wherever one is. A new deed or a new place is one more line here, and a few that say how.</summary>
public sealed class CrossingTests
{
    /// <summary>
    /// Ties the row in Places to the test, which loads a game of two and hands the second player to
    /// the Visitor when the place bears this name.
    /// </summary>
    private const string Guest = "as second player";

    /// <summary>
    /// The names are keys: the test takes the first row that matches, so a name may stand in the
    /// table just once.
    /// </summary>
    private static readonly (string Name, Action<Visitor> Do)[] Deeds =
    [
        ("aims", static who => who.Aim()),
        ("shoots", static who => who.Shoot()),
        ("casts", static who => who.Cast("Bolt", static who => who.HurtsTheDummy)),
        ("pushes", static who => who.Cast("Push", static who => who.CrateFlies)),
        ("takes", static who => who.Take()),
        ("throws", static who => who.Throw()),
        ("strikes", static who => who.Strike()),
        ("uses", static who => who.Use()),
        ("picks up", static who => who.PickUp()),
        ("jumps", static who => who.Jump()),
        ("falls", static who => who.Fall()),
        ("drives", static who => who.Drive()),
    ];

    private static readonly (string Name, Action<Visitor> Go)[] Places =
    [
        ("third person", static who => who.Stand(Vector3.UnitY, new Vector3(0f, 0f, 0f))),
        ("first person", static who =>
        {
            who.Stand(Vector3.UnitY, Vector3.Zero);
            who.Tap(KeyCode.V);
        }),
        ("from the side", static who =>
        {
            who.Stand(Vector3.UnitY, Vector3.Zero);
            // Stand leaves him facing +X, while this eye is 9 off along -Z and looks along +Z.
            // That is what shows him from the side.
            who.Watch(new Vector3(0f, 2.2f, -9f), new Vector3(4f, 0f, 0f), static view =>
                (view.use2_5dView, view.moveInXAxisOn2_5d, view.useDefaultZValue2_5d) = (true, true, true));
        }),
        ("from above", static who =>
        {
            who.Stand(Vector3.UnitY, Vector3.Zero);
            who.Watch(new Vector3(0f, 9f, -4f), new Vector3(66f, 0f, 0f), static view => view.useTopDownView = true);
        }),
        ("below a camera", static who =>
        {
            who.Stand(Vector3.UnitY, Vector3.Zero);
            who.Watch(new Vector3(1f, 4f, -8f), new Vector3(24f, 0f, 0f), static _ => { });
        }),
        ("on a wall", static who => who.Stand(Vector3.UnitX, new Vector3(-12f, 6f, 0f))),
        ("on the ceiling", static who => who.Stand(-Vector3.UnitY, new Vector3(0f, 12f, 0f))),
        ("on a planet", static who => who.StandOnPlanet()),
        ("without weight", static who =>
        {
            // 4 up, clear of the ground at height 0 on which the other flat places stand him.
            who.Stand(Vector3.UnitY, new Vector3(0f, 4f, 0f));
            who.Float();
        }),
        ("crouched", static who =>
        {
            who.Stand(Vector3.UnitY, Vector3.Zero);
            who.Tap(KeyCode.C);
        }),
        ("in slow motion", static who =>
        {
            who.Stand(Vector3.UnitY, Vector3.Zero);
            who.SlowDown();
        }),
        (Guest, static who => who.Stand(Vector3.UnitY, Vector3.Zero)),
    ];

    /// <summary>Feet that stand on nothing neither jump nor kick.</summary>
    private static readonly (string Deed, string Place)[] Nonsense = [("jumps", "without weight"), ("strikes", "without weight")];

    /// <summary>
    /// Twelve deeds times twelve places, less the two pairs in Nonsense, make 142 cases. Strings
    /// are handed over instead of the delegates, so that a case can be read in the test's name.
    /// </summary>
    public static TheoryData<string, string> All()
    {
        TheoryData<string, string> all = [];
        foreach ((string deed, _) in Deeds)
        {
            foreach ((string place, _) in Places)
            {
                if (!Nonsense.Contains((deed, place)))
                {
                    all.Add(deed, place);
                }
            }
        }

        return all;
    }

    [Theory]
    [MemberData(nameof(All))]
    public void WhatOneCanDoWorksWhereverOneIs(string deed, string place)
    {
        using TestGame game = place == Guest
            ? Party.OfTwo("gravity-power", new Vector3(-9f, 0f, -9f), Vector3.Zero) : TestGame.Load("gravity-power");
        var who = new Visitor(game, isGuest: place == Guest);
        // For an unknown name Find gives an empty pair whose delegate is null, so a name that is
        // missing from its table fails right here.
        Array.Find(Places, one => one.Name == place).Go(who);
        // Body and camera come to rest first, since the deed lays out its things by the pose he
        // has then.
        who.Wait(0.6);
        Array.Find(Deeds, one => one.Name == deed).Do(who);
    }

    /// <summary>A player who can do everything. What he needs lies before him, wherever his feet are.</summary>
    private sealed class Visitor
    {
        private readonly TestGame game;
        private readonly playerController hero;
        private readonly playerCamera rig;
        /// <summary>
        /// Null until PlaceDummy has run. HurtsTheDummy and LookAtTheDummy count on that, as
        /// CrateFlies counts on PlaceCrate for the crate.
        /// </summary>
        private SceneObject? dummy;
        private SceneObject? crate;
        /// <summary>
        /// Centre of the planet he stands on, and null elsewhere. Fall needs it, because on a ball
        /// up changes with the place.
        /// </summary>
        private Vector3? planet;

        private readonly bool isGuest;

        public Visitor(TestGame game, bool isGuest)
        {
            (this.game, this.isGuest) = (game, isGuest);
            game.Run(0.3);
            // The guest is Player 2 in the scene but gamepad 1 in the input calls below.
            hero = game.Get<playerController>($"Game/Players/Player {(isGuest ? 2 : 1)}/Character");
            rig = hero.getPlayerCameraManager()!;
        }

        /// <summary>
        /// PlaceDummy adds a new health component, so a value below 100 means that something has
        /// hit the dummy since.
        /// </summary>
        public bool HurtsTheDummy => dummy!.Get<health>()!.healthAmount < 100f;

        /// <summary>Away from the player, and nowhere else: in a flat world nothing leaves it.</summary>
        public bool CrateFlies
        {
            get
            {
                Vector3 way = crate!.Get<Rigidbody>()!.Velocity;
                // More than 2 m/s ahead, and less than a quarter of the speed sideways. With 4
                // ahead and 0.8 aside the speed is 4.08 and the limit 1.02, so it passes; with 1.2
                // aside the limit is 1.04 and it fails. Speed along his up adds to the length but
                // is not held against the crate.
                return Vector3.Dot(way, Ahead) > 2f && MathF.Abs(Vector3.Dot(way, Vector3.Cross(Up, Ahead))) < way.Length() * 0.25f;
            }
        }

        private Vector3 Up => hero.Transform.Up;

        private Vector3 Ahead => hero.Transform.Forward;

        /// <summary>Real seconds for each second of the game.</summary>
        private double Slowness => 1 / game.Scene.Time.Scale;

        /// <summary>
        /// Turns gravity, body and camera together to the given up. If one of them were left
        /// behind, he would begin the deed while still turning.
        /// </summary>
        public void Stand(Vector3 up, Vector3 feet)
        {
            hero.Get<gravitySystem>()!.setNormal(up);
            // The second vector must not be parallel to up, or the cross product is zero and there
            // is no ahead. Up Y gives Y x Z = +X, up -Y gives -X, and up X gives X x Y = +Z.
            Vector3 ahead = Vector3.Cross(up, up.Y == 0f ? Vector3.UnitY : Vector3.UnitZ);
            hero.Get<Rigidbody>()!.MoveTo(feet + (up * 0.05f));
            hero.Transform.Rotation = rig.Transform.Rotation = Rotation.Look(ahead, up);
            rig.setLookAngleValue(Vector2.Zero);
        }

        public void StandOnPlanet()
        {
            planet = new Vector3(0f, 60f, 0f);
            game.Scene.Copy(game.Scene.Templates.Find("planet")!, planet.Value, Quaternion.Identity);
            // The feet go 10 from the centre along X, where pointing away from the centre is the
            // same X that is given as up.
            Stand(Vector3.UnitX, planet.Value + (Vector3.UnitX * 10f));
        }

        public void SlowDown() => hero.Get<timeBullet>()!.activateTime();

        public void Float() => hero.Get<gravitySystem>()!.setZeroGravityModeOnState(true);

        /// <summary>
        /// Builds a locked camera from bare objects: the axis carries the position, the eye below
        /// it the angles, and the aim 1.3 above the pivot serves both the flat and the top-down
        /// view. The caller's flags only choose between them.
        /// </summary>
        public void Watch(Vector3 from, Vector3 angles, Action<lockedCameraSystem.cameraAxis> choose)
        {
            Transform pivot = game.Scene.Create("Pivot").Transform,
                axis = game.Scene.Create("Axis", pivot).Transform, eye = game.Scene.Create("Eye", axis).Transform;
            Transform aim = game.Scene.Create("Aim", pivot).Transform, point = game.Scene.Create("Point", aim).Transform;
            axis.LocalPosition = from;
            eye.LocalRotation = Rotation.Euler(angles);
            aim.LocalPosition = new Vector3(0f, 1.3f, 0f);
            var view = new lockedCameraSystem.cameraAxis
            {
                axis = axis,
                cameraPosition = eye,
                lockedCameraPivot = pivot,
                pivot2_5d = aim,
                lookDirection2_5d = point,
                topDownPivot = aim,
                topDownLookDirection = point,
                followPlayerPosition = true,
                followPlayerPositionSmoothly = true,
                followPlayerPositionSpeed = 0.1f,
            };
            // Has to come before the switch, so that the rig finds the flags set when it takes the
            // view over.
            choose(view);
            rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        }

        /// <summary>
        /// In slow motion the run grows by as much as the game slows down: at a time scale of 0.5
        /// Slowness is 2, and Wait(1) runs 2 seconds. The scale is read at each call, so it may
        /// change between two waits.
        /// </summary>
        public void Wait(double seconds) => game.Run(seconds * Slowness);

        /// <summary>
        /// The key stays down over two frames so that the game can see it. After the release no
        /// frame is run, so whoever wants to see the effect of letting go has to run some himself.
        /// </summary>
        public void Tap(KeyCode key)
        {
            Push(key, true);
            game.Frames(2);
            Push(key, false);
        }

        /// <summary>The second player has a gamepad.</summary>
        private void Push(KeyCode key, bool isDown)
        {
            (GamepadAxis Axis, float Way)? axis = !isGuest ? null : key switch
            {
                KeyCode.Mouse0 => (GamepadAxis.RightTrigger, 1f),
                KeyCode.Mouse1 => (GamepadAxis.LeftTrigger, 1f),
                KeyCode.G => (GamepadAxis.DPadX, -1f),
                _ => null,
            };
            // Triggers and the cross are axes: pushed they go to their end, released back to 0.
            // For the first player axis is null and the key goes on below as it is.
            if (axis is { } pushed)
            {
                game.Scene.Input.MoveGamepad(1, pushed.Axis, isDown ? pushed.Way : 0f);
                return;
            }

            // Whatever is neither Space nor E becomes button 5. Among the guest's deeds that is
            // just F, the blow.
            KeyCode button = !isGuest ? key : InputState.GamepadButton(1, key switch { KeyCode.Space => 0, KeyCode.E => 3, _ => 5 });
            if (isDown)
            {
                game.Scene.Input.Press(button);
            }
            else
            {
                game.Scene.Input.Release(button);
            }
        }

        public void Aim()
        {
            PlaceDummy(4f);
            TakePistol();
            Push(KeyCode.Mouse1, true);
            Wait(1);
            LookAtTheDummy();
            Assert.True(hero.weaponsManager!.isAimingWeapons());
            Transform aim = rig.getAim();
            // The ray starts at the aim and passes over his own body, so the first thing it meets
            // must be the dummy, not a crate or a wall between them.
            Assert.True(game.Scene.Physics.LookPast(hero.Transform, aim.Position, aim.Forward, out RayHit hit) && hit.Object == dummy,
                $"he aims at {hit.Object?.Path}");
            Push(KeyCode.Mouse1, false);
            Until(() => !hero.weaponsManager!.isAimingWeapons() && !hero.isPlayerAiming(), "he lowers it");
        }

        public void Shoot()
        {
            PlaceDummy(4f);
            TakePistol();
            Push(KeyCode.Mouse1, true);
            Wait(1);
            LookAtTheDummy();
            // The trigger stays down while Until looks, so a first shot that misses does not end
            // the test.
            Push(KeyCode.Mouse0, true);
            Until(() => HurtsTheDummy, "the shot hits");
        }

        public void Cast(string power, Func<Visitor, bool> works)
        {
            PlaceDummy(5f);
            PlaceCrate(1.8f);
            otherPowers powers = hero.Get<otherPowers>()!;
            powers.enableOrDisableAllPowers(true);
            powers.setPowersModeState(true);
            powers.setPower(powers.shootsettings.powersList.Find(one => one.Name == power)!);
            if (power != "Push")
            {
                // The crate stands 1.8 ahead and the dummy 5, so it would be in the way of a power
                // that is meant for the dummy. Push keeps it, as the crate is its target.
                crate!.Destroy();
            }

            Wait(0.5);
            Push(KeyCode.Mouse1, true);
            Wait(1);
            LookAtTheDummy();
            Push(KeyCode.Mouse0, true);
            Until(() => works(this), $"{power} works");
        }

        /// <summary>And puts down.</summary>
        public void Take()
        {
            grabObjects hands = TakeCrate();
            Tap(KeyCode.G);
            Until(() => !hands.grabbed, "he lets go");
            Wait(1);
            Vector3 place = crate!.Transform.Position - hero.Transform.Position;
            Assert.True(Vector3.Dot(place, Ahead) > 0.3f && place.Length() < 3f, "the crate is before him");
            // Without weight nothing sinks, so there the height of the crate does not count.
            Assert.True(hero.zeroGravityModeOn || Vector3.Dot(place, Up) < 0.5f, "the crate lies on his ground");
        }

        public void Throw()
        {
            TakeCrate();
            // Held for 1.5 seconds and then let go; the flight is looked for after the release.
            Push(KeyCode.Mouse0, true);
            Wait(1.5);
            Push(KeyCode.Mouse0, false);
            Until(() => CrateFlies, "the crate flies ahead");
        }

        public void Strike()
        {
            PlaceDummy(0.9f);
            if (rig.isFirstPersonActive())
            {
                // Nobody has fists there.
                TakePistol();
                Wait(1);
            }

            Tap(KeyCode.F);
            Until(() => HurtsTheDummy, "the blow hits");
        }

        public void Use()
        {
            SceneObject lever = Put("lever", 1f, 0f);
            simpleEventSystem device = lever.GetInChildren<simpleEventSystem>()!;
            Wait(0.4);
            Tap(KeyCode.E);
            Until(() => device.activated, "the lever turns");
        }

        public void PickUp()
        {
            // Comes first, because a healthy player would be above 70 without the medkit. From 100
            // he falls to 40. No key is tapped: lying 0.4 before him is enough.
            hero.Get<health>()!.takeHealth(60f);
            Put("health-pickup", 0.4f, 0.3f);
            Until(() => hero.Get<health>()!.healthAmount > 70f, "the medkit heals");
        }

        public void Jump()
        {
            Vector3 ground = hero.Transform.Position, up = Up;
            Tap(KeyCode.Space);
            // Height along the up he started with, not along Y. On the ceiling up is -Y, so
            // sinking from 12 to 11.5 counts as a height of 0.5.
            float Height() => Vector3.Dot(hero.Transform.Position - ground, up);
            // If the first press has left him crouching, it takes a second one to jump.
            if (hero.crouching)
            {
                game.Run(0.3);
                Tap(KeyCode.Space);
            }

            Until(() => Height() > 0.4f, "he is in the air");
            Until(() => hero.playerOnGround && Height() < 0.1f, "he is back");
            Assert.True(Maths.Angle(up, Up) < 2f);
        }

        public void Fall()
        {
            Vector3 up = Up, place = hero.Transform.Position;
            hero.Get<ragdollActivator>()!.pushCharacter(Ahead * 2f);
            Wait(0.1);
            // In first person he keeps control while he is pushed; in the other views he has lost
            // it by now.
            Assert.Equal(rig.isFirstPersonActive(), hero.canMove);
            game.RunUntil(() => hero.canMove && (hero.playerOnGround || hero.zeroGravityModeOn), 8);
            Assert.True(Vector3.Distance(place, hero.Transform.Position) < 5f);
            // On the planet the up to compare with is that of the spot where he ends. Sliding 2 m
            // at a radius of 10 turns it by about 11 degrees, which would break the limit of 4 if
            // the old up were used.
            Assert.True(Maths.Angle(planet is { } middle ? hero.Transform.Position - middle : up, Up) < 4f, $"he leans: {Up}");
        }

        public void Drive()
        {
            // A negative distance puts the car behind him. It falls his way and gets 1.5 seconds
            // to settle on its wheels, since his place beside it is taken from where it then
            // stands.
            SceneObject car = Put("car", -4f, 0.3f);
            car.Get<Rigidbody>()!.FallLike(hero.Object);
            Wait(1.5);
            hero.Get<Rigidbody>()!.MoveTo(car.Transform.Position - (car.Transform.Right * 1.8f) + (Up * 0.1f));
            Wait(0.5);
            Tap(KeyCode.E);
            Until(() => hero.driving, "he gets in");
            Wait(1);
            Tap(KeyCode.E);
            Until(() => !hero.driving && hero.canMove && (hero.playerOnGround || hero.zeroGravityModeOn), "he gets out");
            Wait(0.5);
            Vector3 place = hero.Transform.Position - car.Transform.Position;
            Assert.InRange(place.Length(), 1f, 5f);
            Assert.InRange(Vector3.Dot(place, Up), -1f, 0.5f);
        }

        private grabObjects TakeCrate()
        {
            PlaceCrate(1.5f);
            grabObjects hands = hero.Get<grabObjects>()!;
            Wait(0.2);
            Tap(KeyCode.G);
            // Asks for this very crate, as other things in the level might be held just as well.
            Until(() => hands.grabbed && hands.objectHeld == crate, "he holds the crate");
            Wait(0.5);
            Assert.True(Vector3.Dot(crate!.Transform.Position - hero.Transform.Position, Ahead) > 0.5f, "the crate hangs before him");
            return hands;
        }

        private void TakePistol()
        {
            playerWeaponsManager weapons = hero.weaponsManager!;
            weapons.selectWeaponByName("Pistol", true);
            Until(() => weapons.isUsingWeapons() && !weapons.weaponsAreMoving(), "he holds his pistol");
        }

        private void Until(Func<bool> condition, string what) => game.RunUntil(condition, 6 * Slowness, what);

        private void PlaceDummy(float distance)
        {
            dummy = game.Scene.Create("Dummy");
            dummy.Tag = "enemy";
            // The dummy faces him and stands on the line straight ahead, not on the ground. On the
            // planet, 4 ahead of a point 10 from the centre is 10.8 from it, so there it hovers.
            dummy.Transform.SetPose(hero.Transform.Position + (Ahead * distance), Rotation.Look(-Ahead, Up));
            CapsuleCollider body = dummy.Add<CapsuleCollider>();
            (body.Height, body.Radius, body.Centre) = (1.8f, 0.3f, new Vector3(0f, 0.9f, 0f));
            dummy.Add<health>();
            Wait(0.1);
        }

        private void PlaceCrate(float distance)
        {
            crate = Put("crate", distance, 0.4f);
            crate.Get<Rigidbody>()!.FallLike(hero.Object);
        }

        private SceneObject Put(string template, float distance, float height) => game.Scene.Copy(
            game.Scene.Templates.Find(template)!, hero.Transform.Position + (Ahead * distance) + (Up * height), hero.Transform.Rotation);

        private void Look(Vector2 turn)
        {
            if (isGuest)
            {
                // The stick is fully over from a turn of 0.25 on; smaller turns slow it down, so
                // that the view does not swing past its mark.
                game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, Maths.Clamp(turn.X * 4f, -1f, 1f));
                game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, Maths.Clamp(turn.Y * 4f, -1f, 1f));
            }
            else
            {
                game.Scene.Input.MoveMouseBy(turn * 100f);
            }
        }

        /// <summary>As a steady hand does: with the view, or with the mark where the view stands still.</summary>
        private void LookAtTheDummy()
        {
            // Eighty small corrections, each followed by a frame, as the effect of one has to be
            // seen before the next is worked out.
            Vector3 chest = dummy!.Transform.Position + (Up * 1.2f);
            for (int i = 0; i < 80; i++)
            {
                if (rig.isCameraTypeFree())
                {
                    Vector3 way = rig.getCameraTransform()!.ToLocalPoint(chest);
                    // Sideways and upward offset per metre of depth. A chest 0.5 to the right at
                    // depth 4 gives 0.125, a mouse move of 12.5. The depth counts as at least 1,
                    // so a target near or behind the lens neither blows the turn up nor flips its
                    // sign.
                    Vector2 turn = new Vector2(way.X, way.Y) / MathF.Max(way.Z, 1f);
                    Look(turn);
                }
                else if (rig.currentLockedCameraCursor is { } mark)
                {
                    // A fifth of what is missing: a gap of 100 asks for 20. The mark slows as it
                    // comes near.
                    game.Scene.Input.MoveMouseBy((rig.getIconPosition(chest) - mark.Offset) * 0.2f);
                }

                game.Frames(1);
            }
        }
    }
}
