/*
 * Holds one loaded room and plays things against each other in it. Enter records what is normal:
 * where the hero stands, what he has claimed and what is shown. Play begins a moment, lets one or
 * two happenings come over it and calls End, which gets him out of what still holds him and hands
 * over to Check, where he is compared with that record and tried out. Renew belongs between two
 * calls of Play, since it loads the room again and takes a new record.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// A room where something happens to somebody who is doing something. Then he wants to go on: he leaves what still holds him, as a player
/// would, and must stand, look, walk, jump and shoot as before.
/// </summary>
internal sealed class Crossing : IDisposable
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>These follow what he has in his hands.</summary>
    public const claims Armed = claims.armed | claims.emptyHands;

    /// <summary>Metres a second: more than any vehicle drives in a room, less than what is flung off.</summary>
    private const float Flung = 60f;

    private readonly TestGame game;
    private readonly string room;
    private readonly bool hasFriend;
    private readonly WayOut way;
    private readonly List<Rigidbody> bodies = [];
    private playerController hero;
    private Vector3 start;
    /// <summary>
    /// What he had claimed when he entered; it doesn't count as left over.
    /// </summary>
    private claims free;
    private HashSet<string> shown = [];
    /// <summary>
    /// Belongs to the loaded level, so Enter makes a new one each time, or none without a friend.
    /// </summary>
    private Onlooker? friend;

    /// <summary>The level in which he began.</summary>
    private Component? begun;

    public Crossing(string room, bool hasFriend = false, bool canSave = false)
    {
        (this.room, this.hasFriend) = (room, hasFriend);
        game = canSave ? TestGame.LoadToSave(room) : TestGame.Load(room);
        if (hasFriend)
        {
            Party.Invite(game);
            game.Scene.Input.PlugGamepad(1, "Pad");
        }

        way = new WayOut(game, static _ => { });
        hero = Enter();
        if (canSave)
        {
            // Saved only after Enter, so that he has arrived and there is a checkpoint to return
            // to when something loads one.
            game.Get<saveGameSystem>("Game/Players/Player 1").saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        }
    }

    public void Play(Moment moment, Happening happening)
    {
        Begin(moment);
        happening.Happen(game, hero);
        End(moment, happening.Kills);
    }

    /// <summary>The second thing happens so many frames after the first began, or right after it.</summary>
    public void Play(Moment moment, Happening first, Happening second, int after)
    {
        Begin(moment);
        bool hasHappened = false;
        game.Interrupt(after, () =>
        {
            hasHappened = true;
            // Noted before the second thing happens, to tell afterwards whether that has replaced
            // the level.
            Component level = game.Scene.Find<gameManager>()!;
            FindHero();
            second.Happen(game, hero);
            if (!level.IsAlive())
            {
                // The first thing is still in the middle of its steps and would go on with objects
                // of a level that is gone. The exception leaves it at once and is caught around
                // it.
                throw new OperationCanceledException();
            }
        });
        try
        {
            first.Happen(game, hero);
        }
        catch (OperationCanceledException)
        {
            // What had begun ended with its level.
        }

        // Taken back, because a first thing that was over sooner has not set it off, and it must
        // not break into the checks.
        game.Interrupt(0, null);
        FindHero();
        // If the first thing took 10 frames and after is 30, the interruption never came, so the
        // second thing follows directly.
        if (!hasHappened)
        {
            second.Happen(game, hero);
            FindHero();
        }

        End(moment, first.Kills || second.Kills);
    }

    /// <summary>Another one is there after loading.</summary>
    private void FindHero() => hero = game.Scene.Find<menuPause>()!.playerControllerManager!;

    /// <summary>
    /// Goes through the ways out twice, so that what still holds him after the first round is met
    /// by the second. Only then is he checked, and the friend only if nothing was meant to kill.
    /// </summary>
    private void End(Moment moment, bool kills)
    {
        for (int attempt = 0; attempt < 2; attempt++)
        {
            if (hero.Get<timeBullet>() is { } slowing && ((IAnswersKeys)slowing).isOn(nameof(slowing.inputActivateBulletTime)))
            {
                // Not every room has a key for it.
                slowing.activateTime();
            }

            // While the moment has its own End and its level is alive, that End is left to do this
            // below. Only without one of the two is his weight given back directly.
            if (hero.zeroGravityModeOn && (moment.End == null || !begun.IsAlive()))
            {
                // What would have ended it stayed behind in the level where he was saved.
                hero.gravityManager!.setZeroGravityModeOnState(false);
            }

            // Asked in each round, because something may have ended the moment already, and End
            // would then act on a thing that is no longer going on.
            if (moment.End != null && !hero.isPlayerDead() && moment.IsIn(hero))
            {
                game.Scene.Input.ReleaseAll();
                game.Frames(2);
                moment.End(game);
                game.Run(0.5);
            }

            way.ReturnToTheGame();
        }

        if (!kills)
        {
            friend?.Check();
        }

        Check(kills);
    }

    /// <summary>The room as it was, for whoever comes next.</summary>
    public void Renew()
    {
        // The frame after it lets the game notice that the keys are up before the level is
        // replaced.
        game.Scene.Input.ReleaseAll();
        game.Frames(1);

        // Somebody else, who hasn't chosen a view yet.
        game.Scene.Folder.Delete("options.json");
        game.Scene.LoadLevel(room);
        hero = Enter();
    }

    public void Dispose() => game.Dispose();

    private playerController Enter()
    {
        // He gets 0.4 s to arrive, because whatever is recorded next is the measure for all later
        // checks.
        game.Run(0.4);
        playerController who = game.Get<playerController>(Character);
        (start, free, shown) = (who.Transform.Position, who.claimed, Appearance.Of(who));
        List<findObjectivesSystem> people = [];
        game.Scene.FindAll(people);

        // Nobody else is to decide what becomes of him.
        people.FindAll(static one => one.Object.Tag == "enemy").ForEach(static one => one.Object.Destroy());
        friend = hasFriend ? new Onlooker(game) : null;
        return who;
    }

    private void Begin(Moment moment)
    {
        begun = game.Scene.Find<gameManager>();
        moment.Begin(game);
        // A moment that doesn't come about within 4 s fails here, under its own name, and not
        // later as a puzzling check. The 5 frames after it let it get going before anything
        // interrupts.
        game.RunUntil(() => moment.IsIn(hero), atMost: 4, what: $"he {moment.Name}");
        game.Frames(5);
    }

    /// <summary>
    /// The order matters. He must stand before his up is read, and what is shown is compared before
    /// he looks round, walks and draws a weapon, since all of that may change it.
    /// </summary>
    private void Check(bool kills)
    {
        Assert.True(kills || !hero.isPlayerDead(), "he is dead");
        game.RunUntil(() => hero.playerOnGround, 8, $"he stands ({hero.Transform.Position}, {hero.claimed & ~free})");
        // Taken from him and not from the world, so that he may also stand on a wall or ceiling if
        // that is his ground.
        Vector3 up = hero.currentNormal;
        playerCamera rig = hero.getPlayerCameraManager()!;
        game.RunUntil(() => Maths.Angle(hero.Transform.Up, up) < 3f && Maths.Angle(rig.Transform.Up, up) < 3f,
            2, $"upright (up {up}, body {hero.Transform.Up}, picture {rig.Transform.Up})");
        Assert.True(Vector3.Distance(start, hero.Transform.Position) < 60f && hero.Transform.Position.Y > start.Y - 15f,
            $"he is at {hero.Transform.Position}");
        // Claims from the beginning and those of his hands are masked out. Any bit that remains
        // was taken by something that has not given it back.
        claims left = hero.claimed & ~free & ~Armed;
        Assert.True(left == claims.none, $"{left} stays claimed");
        game.RunUntil(() => game.Scene.Time.Scale == 1f, 2, $"time goes on as ever, not at {game.Scene.Time.Scale}");
        Assert.Equal((0.02f, 1f, false), (game.Scene.Time.StepLength, game.Scene.Audio.Speed, game.Scene.Audio.IsPaused));
        Assert.Equal(Character, hero.Object.Path);
        Assert.True(hero.Get<CapsuleCollider>() is { IsTrigger: false, Enabled: true } && !hero.mainRigidbody!.IsKinematic,
            "he isn't solid");
        float Distance() => Vector3.Distance(rig.getCameraTransform()!.Position, hero.Transform.Position + up);
        game.RunUntil(() => Distance() < 7f, 5, $"the camera is there and not {Distance()} m away");
        CheckTheWorld();
        CheckWhatIsShown();
        Look(rig);
        way.WalkAway();

        // He is put back only if his up is nearly that of the world and his body has room at the
        // start; otherwise he goes on from where he is.
        if (hero.currentNormal.Y > 0.9f && new standingRoom().fits(hero.Object, start, Vector3.UnitY))
        {
            // Not at the edge to which he may have walked, unless a car stands where he began.
            hero.Transform.Position = start;
        }

        Jump();
        Shoot();
    }

    private void CheckWhatIsShown()
    {
        // The record was taken on entering, before anybody changed the view, so it is no measure
        // for a picture through his own eyes.
        if (hero.getPlayerCameraManager()!.isFirstPersonActive())
        {
            return;
        }

        // His last shot may have thrown him over.
        game.Run(1.5);
        way.ReturnToTheGame();

        // What somebody called out after him is gone in a moment.
        for (int i = 0; i < 8 && game["Game/Players/Player 1/HUD/Device Message"].IsActive; i++)
        {
            // This happens at most 8 times, so a message that stays for more than 4 s is found as
            // a difference below.
            game.Run(0.5);
        }

        HashSet<string> now = Appearance.Of(hero);
        // Both directions count: more is what was left behind, less is what didn't come back. Six
        // entries of each keep the message readable.
        string more = string.Join(", ", now.Except(shown).Take(6)), less = string.Join(", ", shown.Except(now).Take(6));
        Assert.True(more.Length + less.Length == 0, $"more: {more}; less: {less}");
    }

    private void CheckTheWorld()
    {
        bodies.Clear();
        game.Scene.FindAll(bodies);
        foreach (Rigidbody body in bodies)
        {
            // Shots may be faster and farther away than other bodies, so they are left out of the
            // limits.
            bool isShot = body.Object.Path.StartsWith("Shots", StringComparison.Ordinal);
            Assert.True(isShot
                || Maths.IsFinite(body.Transform.Position) && body.Velocity.Length() < Flung && body.Transform.Position.Length() < 1000f,
                $"{body.Object.Path} is flung off: {body.Transform.Position}, {body.Velocity}");
        }
    }

    private void Look(playerCamera rig)
    {
        Vector3 before = rig.getCameraTransform()!.Forward;
        game.Scene.Input.MoveMouseBy(new Vector2(300f, 0f));
        game.Run(0.3);
        // A turn of 5 degrees or less after such a long move of the mouse means that something
        // still holds his view.
        Assert.True(Maths.Angle(before, rig.getCameraTransform()!.Forward) > 5f, "he can't look round");
    }

    /// <summary>
    /// He gets three tries, since a single tap may fall into a moment when he can't jump. The
    /// height is measured along currentNormal, so that a jump counts on tilted ground too; 0.3 m
    /// within 20 frames are enough.
    /// </summary>
    private void Jump()
    {
        for (int attempt = 0; attempt < 3; attempt++)
        {
            game.RunUntil(() => hero.playerOnGround, 4);
            game.Run(0.3);
            Vector3 ground = hero.Transform.Position;
            game.Tap(KeyCode.Space);
            for (int frame = 0; frame < 20; frame++)
            {
                game.Frames(1);
                if (Vector3.Dot(hero.Transform.Position - ground, hero.currentNormal) > 0.3f)
                {
                    return;
                }
            }
        }

        throw new XunitException($"he can't jump at {hero.Transform.Position}");
    }

    private void Shoot()
    {
        playerWeaponsManager weapons = hero.weaponsManager!;
        weapons.enableWeaponByName("Pistol");
        game.RunUntil(() => hero.playerOnGround, 4);
        if (hero.Get<otherPowers>()!.powersModeActive)
        {
            game.Tap(KeyCode.P);
        }

        weapons.selectWeaponByName("Pistol", true);
        // He can't fire while the weapon is still on its way into his hands, so the trigger has to
        // wait for this.
        game.RunUntil(() => weapons.isUsingWeapons() && !weapons.weaponsAreMoving(), 5, $"he draws his pistol ({hero.claimed})");
        playerWeaponSystem gun = weapons.getWeaponSystemByName("Pistol")!;
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.4);
        int rounds = gun.weaponSettings.clipSize;
        // The count is read again before each press. If a reload raises it from 0 to 12, an old
        // count of 0 could never be undercut; read again, 12 falls to 11 with the next shot and
        // the loop ends.
        for (int press = 0; press < 12 && gun.weaponSettings.clipSize >= rounds; press++)
        {
            // He may be reloading.
            rounds = gun.weaponSettings.clipSize;
            game.Hold(0.1, KeyCode.Mouse0);
            game.Run(0.15);
        }

        Assert.True(gun.weaponSettings.clipSize < rounds, $"he can't shoot ({hero.claimed})");
        game.Scene.Input.ReleaseAll();
    }
}
