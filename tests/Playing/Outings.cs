/*
 * Sends the player on one random outing for each call of Go, which chooses between Drive, Talk,
 * Throw and BendGravity. The first three pick a suitable thing in the scene, have StandBeside put
 * him next to it facing it, and then press keys as a person would. Frames pass through the pass
 * delegate or the timed key calls of the game, and after them the player or the thing may be gone,
 * which is why the loops ask again whether he is alive. What is about to be done goes to note
 * first, so the notes still name it if it throws.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// What a random player would rarely come to by pressing any keys: he gets into a vehicle and drives or flies it badly, talks to somebody,
/// throws what lies around, bends his gravity. Each may be interrupted by anything.
/// </summary>
/// <param name="pass">Lets frames pass.</param>
internal sealed class Outings(TestGame game, Random random, Action<string> note, Action<int> pass)
{
    /// <summary>
    /// Drawn from evenly, so a key that stands here several times comes more often: W in 3 of 13
    /// draws.
    /// </summary>
    private static readonly KeyCode[] Driving =
        [KeyCode.W, KeyCode.W, KeyCode.W, KeyCode.A, KeyCode.D, KeyCode.S, KeyCode.Space,
            KeyCode.Space, KeyCode.C, KeyCode.LeftShift, KeyCode.Comma, KeyCode.Period, KeyCode.Mouse0];

    private static readonly KeyCode[] Talking = [KeyCode.E, KeyCode.E, KeyCode.E,
        KeyCode.E, KeyCode.W, KeyCode.S, KeyCode.Mouse0, KeyCode.Return, KeyCode.Escape];

    private static readonly KeyCode[] Floating = [KeyCode.Y, KeyCode.Y, KeyCode.W, KeyCode.LeftShift, KeyCode.Space, KeyCode.Mouse0];

    private playerController? Player => game.Scene.Find<menuPause>()?.playerControllerManager;

    public void Go()
    {
        // Nothing happens without a player, or while he is dead, driving, at a device or in a
        // menu: an outing moves him about and needs him free of these.
        if (Player is not { } player || !player.isFree(claims.dead | claims.driving | claims.atDevice | claims.playerMenu | claims.menus))
        {
            return;
        }

        // Of eight numbers, 0 to 2 drive, 3 and 4 talk, 5 throws, and 6 and 7 bend gravity.
        switch (random.Next(8))
        {
            case < 3:
                Drive(player);
                break;
            case < 5:
                Talk(player);
                break;
            case 5:
                Throw(player);
                break;
            default:
                BendGravity(player);
                break;
        }
    }

    private void Drive(playerController player)
    {
        // One that is wrecked or already driven is passed over, since he couldn't take its wheel.
        if (Pick<vehicleHUDManager>(static vehicle => !vehicle.destroyed && !vehicle.isBeingDriven) is not { } vehicle
            || !StandBeside(player, vehicle.Object, 2.4f))
        {
            return;
        }

        note($"get into {vehicle.Object.Path}");
        game.Tap(KeyCode.E);
        pass(60);
        // Ends early when he dies or is no longer driving, and doesn't start if the key didn't get
        // him in.
        for (int turns = random.Next(10, 60); turns > 0 && player.IsAlive() && player.driving; turns--)
        {
            Hold(Driving);
        }

        // In one case of three the key isn't pressed, so he may still be sitting there when
        // something else is tried.
        if (random.Next(3) > 0)
        {
            note("get out");
            game.Tap(KeyCode.E);
        }
    }

    private void Talk(playerController player)
    {
        if (Pick<dialogContentSystem>(static talk => talk.IsRunning) is { } talk && StandBeside(player, talk.Object, 1.3f))
        {
            note($"talk to {talk.Object.Path}");
            game.Tap(KeyCode.E);
            pass(30);
            for (int words = random.Next(2, 14); words > 0; words--)
            {
                game.Tap(Pick(Talking));
                pass(random.Next(1, 60));
            }
        }
    }

    private void Throw(playerController player)
    {
        // The hands themselves decide what can be taken; kinematic bodies are left out, as forces
        // don't move them.
        if (player.Get<grabObjects>() is not { } hands
            || Pick<Rigidbody>(body => !body.IsKinematic && hands.checkTypeObject(body.Object)) is not { } thing
            || !StandBeside(player, thing.Object, 1.8f))
        {
            return;
        }

        note($"take {thing.Object.Path}");
        game.Tap(KeyCode.G);
        pass(random.Next(5, 90));
        note("throw it");
        game.Hold(random.NextDouble() * 2, KeyCode.Mouse0);
        pass(20);
    }

    /// <summary>
    /// Any level may give this power. Those that don't have no fences against it, so he ends where he began.
    /// </summary>
    private void BendGravity(playerController player)
    {
        // Kept before the power is switched on, since both the place and the direction of up will
        // change.
        Vector3 start = player.Transform.Position, up = player.currentNormal;
        note("bend gravity");
        player.gravityManager?.setGravityPowerEnabledState(true);
        for (int turns = random.Next(5, 30); turns > 0 && player.IsAlive(); turns--)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(random.Next(-300, 300), random.Next(-200, 200)));
            Hold(Floating);
        }

        // The power goes off and the old up returns before he is put back. His speed is cleared
        // last, or he would carry it along from wherever he was floating.
        if (player.IsAlive())
        {
            note("down again");
            game.Tap(KeyCode.L);
            player.gravityManager?.setGravityPowerEnabledState(false);
            player.gravityManager?.setNormal(up);
            player.Transform.Position = start;
            player.setPlayerVelocityToZero();
        }
    }

    /// <summary>Seldom anything else, and often several at once.</summary>
    private void Hold(KeyCode[] keys)
    {
        KeyCode key = Pick(keys);
        note($"hold {key}");
        game.Scene.Input.Press(key);
        pass(random.Next(1, 100));
        // One key in four stays down and overlaps with the next ones, until ReleaseAll in
        // StandBeside or a later release of the same key.
        if (random.Next(4) > 0)
        {
            game.Scene.Input.Release(key);
        }
    }

    /// <summary>
    /// Tries one random direction and returns false if there is no ground or no room to stand; the
    /// outing is then dropped, not tried again.
    /// </summary>
    private bool StandBeside(playerController player, SceneObject thing, float distance)
    {
        game.Scene.Input.ReleaseAll();
        Vector3 middle = thing.Transform.Position,
            away = Rotation.AngleAxis(random.Next(360), Vector3.UnitY).Rotate(Vector3.Forward) * distance;
        // The ray starts one metre above the middle of the thing and is 4 m long, so it finds
        // ground down to 3 m below that middle.
        if (!game.Scene.Physics.Look(middle + away + Vector3.UnitY, -Vector3.UnitY, out RayHit ground, 4f, player.layer)
            || !new standingRoom().find(player.Object, ground.Point, ground.Normal, Vector3.UnitY, out Vector3 feet))
        {
            return false;
        }

        // An earlier outing may have left him with another up, while the place was sought for one
        // who stands upright.
        player.gravityManager?.setNormal(Vector3.UnitY);
        player.Transform.Position = feet;
        Transform? view = player.getPlayerCameraManager()?.getCameraTransform();
        // Turns over up to 40 frames and aims at the thing anew in each, as it may move or vanish
        // meanwhile.
        for (int frame = 0; frame < 40 && view.IsAlive() && thing.IsAlive(); frame++)
        {
            Gaze.Turn(game, view, thing.Transform.Position + (Vector3.UnitY * 0.5f));
            pass(1);
        }

        return player.IsAlive() && thing.IsAlive();
    }

    /// <summary>
    /// Chooses evenly among those of use, or returns null if there are none, which callers take as
    /// a reason to leave the outing.
    /// </summary>
    private T? Pick<T>(Func<T, bool> isOfUse)
        where T : Component
    {
        List<T> all = [];
        game.Scene.FindAll(all);
        all.RemoveAll(one => !isOfUse(one));
        return all.Count == 0 ? null : all[random.Next(all.Count)];
    }

    private KeyCode Pick(KeyCode[] keys) => keys[random.Next(keys.Length)];
}
