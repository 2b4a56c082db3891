/*
 * Keeps the disturbances that tests bring upon a player in the middle of something else. Each
 * entry is a named action that gets the running game and the player, causes its trouble, and lets
 * game time pass where it has to take effect. Many undo what they did before they return, others
 * leave him without weapons, powers or vehicle. All is crossed with the moments by HappeningTests,
 * and Meanwhile adds to it what saves, reloads or changes the pace, screen or controls. Kills
 * marks the entries after which he may be dead.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What can happen to a player at any time. A new one is one more line here.</summary>
public static class Happenings
{
    /// <summary>
    /// Position and name both count. HeGoesOn picks by index modulo 9: the moment at index 10 has
    /// turn 1 and meets entries 1, 10, 19 and 28, so a line put in the middle shifts the pairs
    /// after it. "loses his gamepad" is left out by that very name when a friend is there.
    /// </summary>
    public static readonly Happening[] All =
    [
        new("is pushed over", static (_, who) => who.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 2f, -4f))),
        new("dies", static (game, who) =>
        {
            who.healthManager!.killByButton();
            game.Run(1);
        }, Kills: true),
        new("falls asleep", static (game, who) =>
        {
            who.healthManager!.fallAsleep(1f);
            game.Run(1.5);
        }),
        new("is hit", static (game, who) =>
        {
            // Hurt in two ways: 20 straight through his health manager, and 10 through the general
            // damage call, which also takes a direction and a point on him.
            who.healthManager!.takeHealth(20f);
            applyDamage.checkHealth(null, who.Object, 10f, Vector3.UnitZ, who.Transform.Position + who.Transform.Up,
                null, damageConstant: false, searchClosestWeakSpot: false);
            game.Run(0.3);
        }),
        new("is beside an explosion", static (game, who) =>
        {
            SceneObject barrel = Put(game, who, "explosive-barrel", new Vector3(0f, 0f, 1.5f));
            // A moment for the fresh copy to start up before it is blown up.
            game.Run(0.1);
            barrel.Get<health>()?.killByButton();
            game.Run(0.3);
        }, Kills: true),
        new("is in a film", static (game, who) => Film(game, who, isMoved: false)),
        new("is in a film of another camera", static (game, who) => Film(game, who, isMoved: true)),
        new("changes the view", static (game, _) => Twice(game, KeyCode.V)),
        new("is seen from a fixed camera", static (game, who) =>
        {
            playerCamera rig = who.getPlayerCameraManager()!;
            Transform eye = game.Scene.Create("Eye").Transform;
            // The offset is in the world's axes, not his, so the eye stands on the same side
            // whichever way he faces.
            eye.SetPose(who.Transform.Position + new Vector3(1f, 4f, -8f), Rotation.Euler(new Vector3(24f, 0f, 0f)));
            var view = new lockedCameraSystem.cameraAxis { axis = eye, cameraPosition = eye, lockedCameraPivot = eye };
            rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
            game.Run(0.7);
            // The rig has to be set free again here, since nothing else in this entry ends the
            // locked view.
            rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.free, view);
        }),
        new("has another gravity", static (game, who) =>
        {
            who.gravityManager!.setNormal(Vector3.UnitX);
            game.Run(0.5);
            // Up is the world's Y again before he is judged; half a second on a wall's gravity is
            // all he gets.
            who.gravityManager.setNormal(Vector3.UnitY);
        }),
        new("has no weight", static (game, who) =>
        {
            who.gravityManager!.setZeroGravityModeOnState(true);
            game.Run(0.7);
            who.gravityManager.setZeroGravityModeOnState(false);
        }),
        new("is in a weightless room", static (game, who) =>
        {
            SceneObject room = Put(game, who, "weightless-room", new Vector3(0f, -1f, 0f));
            game.Run(0.7);
            // The room itself gives the weight back, so this comes before it is destroyed, with
            // 0.3 s between for it to take effect.
            room.Get<zeroGravityRoomSystem>()!.setRegularGravityStateOnRoom();
            game.Run(0.3);
            room.Destroy();
        }),
        new("finds things", static (game, who) =>
        {
            foreach (string thing in (string[])["health-pickup", "ammo-pickup", "dropped-rifle"])
            {
                Put(game, who, thing, new Vector3(0f, 0.2f, 0.2f));
            }

            game.Run(0.5);
            game.Tap(KeyCode.E);
        }),
        new("is teleported", static (game, who) =>
        {
            // One pad goes 4 behind him, the other right where he stands. No frame runs before the
            // target is set, so the pad under him knows where to send him from the start.
            SceneObject there = Put(game, who, "teleport-pad", new Vector3(0f, 0f, -4f)),
                here = Put(game, who, "teleport-pad", Vector3.Zero);
            here.Get<teleportationPlatform>()!.platformToMove = there.Transform;
            game.Run(0.5);
            here.Destroy();
            there.Destroy();
        }),
        new("is put elsewhere", static (game, who) =>
        {
            who.Transform.Position += who.Transform.Up - (who.Transform.Forward * 3f);
            game.Run(0.3);
        }),
        new("is slowed down", static (game, who) =>
        {
            // The same call switches the slow time on and, the second time, off; an odd number of
            // calls would leave it on.
            who.Get<timeBullet>()!.activateTime();
            game.Run(0.7);
            who.Get<timeBullet>()!.activateTime();
        }),
        new("loses what he holds", static (game, who) =>
        {
            who.Get<grabObjects>()?.objectHeld?.Destroy();
            List<Component> all = [];
            game.Scene.FindAll(all);
            // Besides the grabbed object this looks for whatever else has a claim on him, and
            // takes the last one found that is not part of himself or the level's "Game" branch.
            Transform? thing = all.FindLast(one => who.isOccupiedBy(one) && !IsHisOwn(one, who))?.Transform;
            // Climbs to the topmost parent, so that the whole thing goes and not just the part
            // with the claim: for a component on a car's seat, the car. With nothing found the
            // loop does not run and nothing is destroyed.
            while (thing?.Parent != null)
            {
                thing = thing.Parent;
            }

            thing?.Object.Destroy();
            game.Run(0.3);
        }),
        new("loses his weapons and powers", static (game, who) =>
        {
            // Weapons and powers stay off when this returns, so whatever he does next has to work
            // without them.
            who.weaponsManager!.enableOrDisableWeaponsList(false);
            who.Get<otherPowers>()?.enableOrDisableAllPowers(false);
            game.Run(0.3);
        }),
        new("reads what to do in a fight", static (game, who) =>
        {
            Tell(game, who);
            // Closed before time runs on, as the world nearly stands still while the page is open.
            who.playerInput!.pauseManager!.mainPlayerTutorialSystem!.closeTutorial();
            game.Run(0.3);
        }),
        new("opens his bag", static (game, _) => Twice(game, KeyCode.I)),
        new("opens the map", static (game, _) => Twice(game, KeyCode.M)),
        new("pauses", static (game, _) => Twice(game, KeyCode.Escape)),
        new("sees an advert", static (game, _) =>
        {
            game.Scene.Create("Adverts").Add<AdvertOrvane_Interstitial>();
            // One frame for the new component to start, because the connector's interstitial is
            // used right below.
            game.Frames(1);

            // Whatever else happens meanwhile may close it.
            bool wasClosed = false;
            // Listens before the advert is shown, so that an early closing is not missed;
            // otherwise the wait for a page already gone would run to its limit.
            Orvane_Adverts_Connector.interstitial!.Closed += () => wasClosed = true;
            AdvertOrvane_Interstitial.showInterstitial();
            game.RunUntil(() => wasClosed || game.Scene.FindObject("Advert Page") != null, 200);
            game.Run(0.3);
            game.Tap(KeyCode.Escape);
            game.Run(0.3);
        }),
        new("loses his powers", static (game, who) =>
        {
            // As an event of a level writes them.
            who.gravityManager!.gravityPowerEnabled = who.Get<otherPowers>()!.teleportingEnabled = false;
            game.Run(0.7);
        }),
        new("loses his gamepad", static (game, _) =>
        {
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Run(0.2);
            // A press on the pad before it is pulled out, so that he loses one he has used and not
            // one that was merely plugged in.
            game.Tap(InputState.GamepadButton(1, 5));
            game.Scene.Input.UnplugGamepad(1);
            game.Frames(3);
            // Losing the pad must stop the time altogether; the Escape that follows has to set the
            // game going again.
            Assert.Equal(0f, game.Scene.Time.Scale);
            game.Tap(KeyCode.Escape);
            game.Run(0.2);
        }),
        new("is thrown into the air", static (game, who) =>
        {
            // Added to the speed he has, so a running or falling player keeps his own movement.
            who.Get<Rigidbody>()!.Velocity += who.Transform.Up * 7f;
            game.Run(0.3);
        }),
        new("loses his vehicle", static (game, who) =>
        {
            // On foot this entry does nothing, and no time passes.
            if (who.driving)
            {
                who.getCurrentVehicle()!.Get<vehicleHUDManager>()!.destroyVehicle();
                game.Run(1);
            }
        }, Kills: true),
        new("lets go and takes again", static (game, _) =>
        {
            // Whatever he does with his hands, and at any time.
            game.Scene.Input.ReleaseAll();
            // Only five frames lie between the keys, so each comes while the last one's movement
            // may still be under way.
            foreach (KeyCode key in (KeyCode[])[KeyCode.H, KeyCode.Mouse0, KeyCode.H, KeyCode.Alpha1, KeyCode.G, KeyCode.E])
            {
                game.Frames(5);
                game.Tap(key);
            }
        }, Kills: true),
        new("presses keys in his bag", static (game, _) =>
        {
            game.Tap(KeyCode.I);
            game.Run(0.4);
            // Eleven keys, each held for 0.1 s and followed by 0.1 s of rest, make about 2.2 s in
            // the bag.
            foreach (KeyCode key in (KeyCode[])[KeyCode.W, KeyCode.S, KeyCode.Space, KeyCode.E,
                KeyCode.G, KeyCode.F, KeyCode.C, KeyCode.V, KeyCode.H, KeyCode.Mouse0, KeyCode.Mouse1])
            {
                game.Hold(0.1, key);
                game.Run(0.1);
            }

            game.Tap(KeyCode.I);
            game.Run(0.4);
        }),
    ];

    /// <summary>Also those that end a room or need one that can be saved: all that can happen while something else does.</summary>
    public static readonly Happening[] Meanwhile =
    [
        .. All,
        new("is saved", static (game, who) =>
        {
            Save(game, who);
            game.Frames(5);
        }),
        new("is saved and loaded", static (game, who) =>
        {
            // Loading follows at once and leads back to this very moment. If he is dead, Save
            // writes nothing and an earlier checkpoint is loaded.
            Save(game, who);
            Load(game);
        }),
        new("begins anew at his last checkpoint", static (game, _) => Load(game)),
        new("begins the room anew", static (game, _) =>
        {
            game.Scene.ReloadLevel();
            game.Run(0.3);
        }),
        new("takes up a gamepad and loses it", static (game, _) =>
        {
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Run(0.2);
            game.Tap(InputState.GamepadButton(1, 5));
            game.Run(0.2);
            game.Scene.Input.UnplugGamepad(1);
            game.Run(0.2);
        }),
        new("is put into a car", static (game, who) =>
        {
            SceneObject car = Put(game, who, "car", new Vector3(-3f, 0.5f, 0f));
            // The car is let down from 0.5 above his level before he is made its driver, which
            // happens from outside, without his walking up to it.
            game.Run(0.3);
            car.Get<vehicleHUDManager>()!.getIKDrivingSystem()!.setDriverExternally(who.Object);
            game.Run(0.7);
        }),
        new("sees his computer halt", static (game, _) => Pace(game, 3.0, 2)),
        new("plays on a slow computer", static (game, _) => Pace(game, 0.2, 10)),
        new("plays on a quick computer", static (game, _) => Pace(game, 0.001, 500)),
        new("makes his window small and large", static (game, _) =>
        {
            // The sizes are a narrow one, a single pixel and a very wide one. The finally block
            // puts 1280 by 720 back even when a run throws, so the next happening does not inherit
            // an odd window.
            try
            {
                foreach ((int width, int height) in ((int, int)[])[(300, 900), (1, 1), (3840, 1000)])
                {
                    (game.Scene.Screen.Width, game.Scene.Screen.Height) = (width, height);
                    game.Run(0.2);
                }
            }
            finally
            {
                (game.Scene.Screen.Width, game.Scene.Screen.Height) = (1280, 720);
            }
        }),
        new("plays with fingers for a while", static (game, who) =>
        {
            menuPause menus = who.Get<playerStatesManager>()!.pauseManager!;
            // Two changes, so that he ends with the controls he began with.
            for (int change = 0; change < 2; change++)
            {
                // The button is in the pause menu, and closes it.
                menus.pauseGame();
                menus.switchControls();
                game.Run(0.4);
            }
        }),
        new("presses many keys", static (game, _) =>
        {
            foreach (KeyCode key in (KeyCode[])[KeyCode.E, KeyCode.I, KeyCode.G,
                KeyCode.V, KeyCode.Space, KeyCode.Escape, KeyCode.P, KeyCode.Q, KeyCode.M])
            {
                game.Frames(3);
                game.Tap(key);
            }
        }, Kills: true),
    ];

    /// <summary>The world all but stands still while he reads it, unless he has a friend.</summary>
    public static void Tell(TestGame game, playerController who)
    {
        // Uses the "Hint" again if an earlier call has left one, so repeated calls do not pile
        // them up.
        tutorialActivatorSystem hint = game.Scene.FindPath("Hint")?.Get<tutorialActivatorSystem>()
            ?? game.Scene.Create("Hint").Add<tutorialActivatorSystem>();
        (hint.pages, hint.opensInFight) = (["{Fire} fires."], true);
        // The page and the leave to open in a fight are set first, since this call is what shows
        // them.
        hint.activateTutorial(who.Object);
        game.Run(0.5);
    }

    /// <summary>
    /// Runs some frames of another length: 2 of 3 s make a halt of 6 s, 10 of 0.2 s make 2 s, 500
    /// of 0.001 s make half a second.
    /// </summary>
    private static void Pace(TestGame game, double frameLength, int frames)
    {
        double before = game.FrameLength;
        game.FrameLength = frameLength;
        try
        {
            game.Frames(frames);
        }
        finally
        {
            // The next level may begin in the middle of it.
            game.FrameLength = before;
        }
    }

    /// <summary>Nobody saves who is dead.</summary>
    private static void Save(TestGame game, playerController who)
    {
        // For a dead player this returns without a word, and the last checkpoint stays as it was.
        if (!applyDamage.checkIfDead(who.Object))
        {
            game.Get<saveGameSystem>("Game/Players/Player 1").saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        }
    }

    /// <summary>
    /// Goes back to the checkpoint written last, then gives the game 0.4 s to get going.
    /// </summary>
    private static void Load(TestGame game)
    {
        game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        game.Run(0.4);
    }

    /// <summary>
    /// Tells what must survive when he loses things. The path test is a plain, case-sensitive
    /// prefix: "Game/Players/Player 1/HUD/Smartphone" is spared, and so would be any root whose
    /// name begins with "Game". Without it the climb to the topmost parent could destroy the branch
    /// he lives in himself.
    /// </summary>
    private static bool IsHisOwn(Component one, playerController who) =>
        one.Object.Path.StartsWith("Game", StringComparison.Ordinal) || one.Object.GetInParents<playerController>() == who;

    /// <summary>
    /// The offset is in his own axes and the copy is turned as he is: (0, 0, 1.5) lies ahead of him
    /// whichever way he faces.
    /// </summary>
    private static SceneObject Put(TestGame game, playerController who, string template, Vector3 beside) => game.Scene.Copy(
        game.Scene.Templates.Find(template)!, who.Transform.ToWorldPoint(beside), who.Transform.Rotation);

    /// <summary>
    /// Takes the controls from him for a short film and gives them back in one of two ways. With a
    /// moved camera only resetCameraPosition ends the film; otherwise the same call that paused him
    /// resumes him.
    /// </summary>
    private static void Film(TestGame game, playerController who, bool isMoved)
    {
        var film = game.Scene.Create("Film").Add<pauseOrResumePlayerControllerAndCameraSystem>();
        // Set before the film gets its player and pauses him, so that it knows from the start
        // which kind it is.
        film.cameraIsMoved = isMoved;
        film.getCurrentPlayer(who.Object);
        film.pauseOrPlayPlayerComponents(true);
        game.Run(0.3);
        if (isMoved)
        {
            who.getPlayerCameraManager()!.getMainCamera()!.Transform.Position += new Vector3(2f, 3f, 0f);
            game.Run(0.5);
            film.resetCameraPosition();
        }
        else
        {
            film.pauseOrPlayPlayerComponents(false);
        }

        // The film is destroyed only after 0.3 s, so that its ending can run its course.
        game.Run(0.3);
        film.Object.Destroy();
    }

    /// <summary>
    /// The first press opens and the second closes, or changes there and back; 0.4 s after each
    /// lets the first take effect before the next.
    /// </summary>
    private static void Twice(TestGame game, KeyCode key)
    {
        for (int press = 0; press < 2; press++)
        {
            game.Tap(key);
            game.Run(0.4);
        }
    }
}
