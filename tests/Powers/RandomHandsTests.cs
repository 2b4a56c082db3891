/*
 * Plays a room with random input under twelve seeds and fails when a body sinks into a wall or the
 * floor, or the character moves too far in a step. A Visit owns one game. Play notes where the
 * things lie and how they are marked, then alternates Act, which chooses the input, with a run of
 * frames, and after each frame calls StayOnTheFloor and then Look. Finish drops what is held and
 * compares the marks. The methods share passed, the clock of the visit, and last and calmUntil, by
 * which Look tells a throw from a move the test made itself.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Somebody without patience takes, drags, throws, jumps and turns for minutes.</summary>
public sealed class RandomHandsTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>Metres in a step: a jump at full speed. More is a blow from what he holds.</summary>
    private const float FastestStep = 0.25f;

    /// <summary>
    /// W and Mouse0 stand here twice, so each comes up in 2 of 18 draws and the others in 1 of 18.
    /// </summary>
    private static readonly KeyCode[] Keys =
    [
        KeyCode.W, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.LeftShift, KeyCode.Space, KeyCode.C, KeyCode.G, KeyCode.E,
        KeyCode.Mouse0, KeyCode.Mouse0, KeyCode.Mouse1, KeyCode.V, KeyCode.H, KeyCode.K, KeyCode.Alpha8, KeyCode.Semicolon,
    ];

    [Theory]
    [InlineData("taking-things")]
    [InlineData("carrying")]
    [InlineData("sockets")]
    [InlineData("dragging")]
    [InlineData("gravity-gun")]
    [InlineData("remote-control")]
    [Trait("Kind", "Endurance")]
    public void NothingPassesAWallNorThrowsItsHolderAndAllIsAsBeforeAfterwards(string room)
    {
        // Sums the twelve visits to one room. Without the check on it, the test would also pass
        // where nothing is ever picked up: 100 s of 12 x 120 = 1440 s must be spent holding
        // something.
        double held = 0;
        for (int seed = 1; seed <= 12; seed++)
        {
            held += new Visit(room, seed).Play(120);
        }

        Assert.True(held > 100, $"things were held for only {held:0} s");
    }

    private sealed class Visit(string room, int seed)
    {
        /// <summary>
        /// The same seed gives the same draws, so a failure can be played again from the room and
        /// seed that Check reports.
        /// </summary>
        private readonly Random random = new(seed);
        private readonly TestGame game = TestGame.Load(room);
        private readonly List<(Rigidbody Body, Vector3 Home, object Marks)> things = [];
        private readonly Queue<string> doings = new();
        /// <summary>
        /// Holds the value of passed at which a body was last higher than -0.1.
        /// </summary>
        private readonly Dictionary<Rigidbody, double> lastSeenAbove = [];
        private Vector3 last;
        private double passed;
        /// <summary>
        /// Until passed goes beyond this, Look accepts a long step, because Put has just moved the
        /// character.
        /// </summary>
        private double calmUntil;
        private double held;

        private playerController Character => game.Get<playerController>(Hero);

        private bool Holds => things.Exists(static thing => thing.Body.IsAlive() && heldThing.Of(thing.Body.Object) != null);

        /// <summary>Answers how long something was held.</summary>
        public double Play(double seconds)
        {
            using (game)
            {
                // As deep as the ground of a real level: crates press whoever lies there through a thin plate.
                BoxCollider ground = game.Scene.Create("Deep ground").Add<BoxCollider>();
                (ground.Transform.Position, ground.Size) = (new Vector3(0f, -0.6f, 0f), new Vector3(30f, 1f, 30f));
                // Homes and marks are read after this half second, so they describe the things as
                // they lie in play and not as the room places them.
                game.Run(0.5);
                foreach (Rigidbody body in All<Rigidbody>().Where(
                    static body => body.Object.Tag == "box" || body.Get<dragObjectSystem>() != null))
                {
                    things.Add((body, body.Transform.Position, MarksOf(body)));
                }

                List<Collider> walls = All<Collider>().FindAll(static part => part.Object.Name.Contains("Wall", StringComparison.Ordinal));
                // Must be set before the first Look, which would otherwise measure the first step
                // from the origin.
                last = Character.Transform.Position;
                while (passed < seconds)
                {
                    Act();
                    // The count is drawn once, so an act is followed by 2 to 49 frames.
                    for (int i = random.Next(2, 50); i > 0; i--)
                    {
                        game.Frames(1);
                        passed += game.FrameLength;
                        held += Holds ? game.FrameLength : 0;
                        StayOnTheFloor();
                        Look(walls);
                    }
                }

                Finish();
                return held;
            }
        }

        /// <summary>
        /// A tuple compares its elements by value, also when boxed as an object, so Finish can set
        /// the marks from the start against new ones with Equals.
        /// </summary>
        private static object MarksOf(Rigidbody body) =>
            (body.Object.Tag, body.Object.Layer, body.UseGravity, body.Mass, body.Constraints, body.Get<grabbedObjectState>() != null);

        private List<T> All<T>()
            where T : Component
        {
            List<T> found = [];
            game.Scene.FindAll(found);
            return found;
        }

        private void Act()
        {
            KeyCode key = Keys[random.Next(Keys.Length)];
            // Keys that Act leaves down pile up over several acts, such as W with LeftShift and
            // Mouse0, until this one chance in four lets go of them all.
            if (random.Next(4) == 0)
            {
                game.Scene.Input.ReleaseAll();
            }

            Rigidbody near = things[random.Next(things.Count)].Body;
            // Random walking seldom ends beside a thing, so with empty hands he is sometimes put
            // 1.6 m from one, and the drawn key gives way to the one for it: E for what is
            // dragged, G for the rest.
            if (!Holds && random.Next(6) == 0 && near.IsAlive() && !Character.isDown)
            {
                Put(near.Transform.Position - new Vector3(0f, 0f, 1.6f));
                key = near.Get<dragObjectSystem>() != null ? KeyCode.E : KeyCode.G;
                doings.Enqueue($"beside {near.Object.Name}");
            }
            else if (random.Next(3) == 0)
            {
                game.Scene.Input.MoveMouseBy(new Vector2(random.Next(-900, 901), random.Next(-200, 201)));
            }

            doings.Enqueue($"{passed:0.0} {key}");
            game.Scene.Input.Press(key);
            // Movement keys, LeftShift and Mouse0 stay down; the others are tapped for one frame.
            // That frame runs outside the loop in Play and counts in neither passed nor held.
            // Setting last afterwards keeps Look from measuring two frames as one step, or a Put
            // as a throw.
            if (key is not (KeyCode.W or KeyCode.A or KeyCode.S or KeyCode.D or KeyCode.LeftShift or KeyCode.Mouse0))
            {
                game.Frames(1);
                game.Scene.Input.Release(key);
                last = Character.Transform.Position;
            }
        }

        private void Put(Vector3 place)
        {
            Character.Transform.Position = place with { Y = 0.05f };
            calmUntil = passed + 0.5;
        }

        private void StayOnTheFloor()
        {
            foreach ((Rigidbody body, _, _) in things)
            {
                // The deep ground reaches 15 m from the middle along each axis, so whatever is
                // beyond 11 m is fetched back before it can drop over the edge and be taken for
                // something that fell through the floor.
                if (body.IsAlive() && body.Transform.Position.OnPlane(Vector3.UnitY).Length() > 11f)
                {
                    BringHome(body);
                }
            }

            if (Character.Transform.Position.OnPlane(Vector3.UnitY).Length() > 11f)
            {
                Put(new Vector3(0f, 0f, -4f));
            }
        }

        /// <summary>With all its limbs: one that lies elsewhere would be torn back through the floor.</summary>
        private void BringHome(Rigidbody stray)
        {
            ModelInstance? figure = stray.Object.GetInParents<ModelInstance>();
            foreach ((Rigidbody body, Vector3 home, _) in things)
            {
                // The null check matters: without it a stray crate, which has no figure, would
                // match the other things without one, and all of them would be sent home.
                if (body.IsAlive() && (body == stray || (figure != null && body.Object.GetInParents<ModelInstance>() == figure)))
                {
                    // It is let go before it is moved, so that no holder is still tied to it when
                    // it jumps home.
                    heldThing.Of(body.Object)?.lose();
                    body.Transform.Position = home;
                    body.Velocity = Vector3.Zero;
                }
            }
        }

        private void Look(List<Collider> walls)
        {
            Vector3 now = Character.Transform.Position;
            // A step over 0.25 m counts as a throw only outside the calm time and while he is on
            // his feet. The limits on height below hold at any time.
            bool isThrown = Vector3.Distance(last, now) > FastestStep && passed > calmUntil && !Character.isDown;
            Check(!isThrown && now.Y is > -0.3f and < 4.5f, $"the holder went from {last} to {now} in one step");
            last = now;
            foreach ((Rigidbody body, _, _) in things)
            {
                // Bodies without a running collider are passed over, since nothing would stop them
                // at a wall.
                if (body.IsAlive() && body.Get<Collider>() is { IsRunning: true })
                {
                    Vector3 place = body.WorldCentreOfMass;
                    Check(IsAboveFloor(body, place.Y)
                        && !walls.Exists(wall => IsWithin(wall.Bounds, place, body.Object.GetInParents<ModelInstance>() != null)),
                            $"{body.Object.Name} is at {place}");
                }
            }
        }

        /// <summary>An arm on which a crate falls is pressed in for a moment. It comes out again, and never gets through.</summary>
        private bool IsAboveFloor(Rigidbody body, float height)
        {
            // A body that was last above -0.1 at 10.0 s may stay at -0.2 until just before 11.0 s,
            // but at -0.4 it fails at once. One that was never above counts from 0, so it has the
            // first second of play to come up.
            if (height > -0.1f)
            {
                lastSeenAbove[body] = passed;
            }

            return height > -0.4f && passed < lastSeenAbove.GetValueOrDefault(body) + 1;
        }

        /// <summary>
        /// What is thrown may dent a wall for a moment; what is deeper in comes out on the other side. A limb is drawn back by its body, as
        /// long as it isn't past the middle.
        /// </summary>
        private static bool IsWithin(Bounds box, Vector3 place, bool isLimb)
        {
            // The skin is taken off both sides. Of a wall 1 m thick the middle 0.5 m is forbidden
            // to a crate, and only the middle 0.2 m to a limb. Clamp gives the place back
            // unchanged just when it lies inside what remains.
            Vector3 skin = box.Size * (isLimb ? 0.4f : 0.25f);
            return Vector3.Clamp(place, box.Min + skin, box.Max - skin) == place;
        }

        private void Finish()
        {
            // Nobody looks after a last throw, which may lead off the ground.
            game.Get<grabObjects>(Hero).dropObject();
            game.Scene.Find<gravityGun>()?.dropObject();
            game.Scene.Input.ReleaseAll();
            // The pauses give the drops time to take effect before the marks are read. Look isn't
            // called during them.
            game.Run(1);
            game[Hero].Get<overrideElementControlSystem>()?.stopCurrentOverrideControl();
            game.Scene.Find<dragObjectSystem>()?.dropObject();
            game.Run(2);
            foreach ((Rigidbody body, _, object marks) in things)
            {
                // A thing that is gone passes. The message is put together even when the check
                // holds, so it has to ask again whether the body is alive before it reads the
                // marks.
                Check(!body.IsAlive() || marks.Equals(MarksOf(body)),
                    $"{(body.IsAlive() ? $"{body.Object.Name} was {marks} and is {MarksOf(body)}" : "")}");
            }

            // The mask asks about all claims except these three, so a weapon in his hand doesn't
            // count as being busy.
            Check(Character.isDown || Character.isFree(~(claims.weapons | claims.armed | claims.appearance)), "the hero isn't free");
        }

        /// <summary>
        /// A failure names the room, the seed, the time and the last 14 entries of doings, which
        /// Act fills.
        /// </summary>
        private void Check(bool isGood, string wrong) =>
            Assert.True(isGood,
                isGood ? null : $"{room}, seed {seed}, after {passed:0.00} s: {wrong}\n{string.Join(", ", doings.TakeLast(14))}");
    }
}
