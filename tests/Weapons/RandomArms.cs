/*
 * Plays an armed character through random interruptions and throws an XunitException when weapons
 * are where they shouldn't be. Play repeats rounds: one to five doings from Act, each followed by
 * some frames and a look by LookForTwo, then Rest to bring everything to a standstill, and a check
 * of the hands by ArmsAtRest. One seeded Random decides on options, doings and pauses, so a
 * failing seed can be played again. LookForTwo and Rest share the pairs chosen since the last
 * rest, and Do keeps the latest doings for the message of a failure.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Draws, changes, aims, throws and picks up weapons at any moment, while it is hit, killed, paused, looks through other eyes or loses a
/// weapon. Each time it then rests, and looks at its hands.
/// </summary>
public sealed class RandomArms : IDisposable
{
    /// <summary>
    /// A key that is listed twice is drawn twice as often: H and V come up 2 times in 27, the
    /// others once.
    /// </summary>
    private static readonly KeyCode[] Keys =
    [
        KeyCode.H, KeyCode.H, KeyCode.Alpha1, KeyCode.Alpha2, KeyCode.Alpha3,
        KeyCode.Alpha4, KeyCode.Alpha5, KeyCode.Alpha6, KeyCode.RightBracket,
        KeyCode.LeftBracket, KeyCode.X, KeyCode.V, KeyCode.V, KeyCode.R, KeyCode.F,
        KeyCode.J, KeyCode.C, KeyCode.Space, KeyCode.Mouse0, KeyCode.Mouse1,
        KeyCode.Escape, KeyCode.Q, KeyCode.U, KeyCode.I, KeyCode.N, KeyCode.W, KeyCode.S,
    ];

    private readonly ArmedGame armed;
    /// <summary>
    /// The last twenty doings, oldest first.
    /// </summary>
    private readonly Queue<string> doings = new();
    private readonly Random random;
    /// <summary>
    /// Every pair seen in the hands since the last rest. While weapons change, one of an earlier
    /// pair may still be on its way back.
    /// </summary>
    private readonly HashSet<(IKWeaponSystem? Right, IKWeaponSystem? Left)> pairs = [];
    private readonly ArmsAtRest rest;

    /// <param name="room">In `weapon-slots`, the inventory has a say in every weapon.</param>
    public RandomArms(int seed, string room)
    {
        armed = new ArmedGame(room);
        // The order of the draws belongs to the seed: one more or one less call of random anywhere
        // changes all that follows.
        random = new Random(seed);
        Weapons.dropCurrentWeaponWhenDie = random.Next(2) == 0;
        Weapons.useQuickDrawWeapon = random.Next(4) == 0;
        Weapons.enableOrDisableWeaponsList(true);
        WeaponOptions.Choose(Weapons, random);
        rest = new ArmsAtRest(armed);
    }

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    public void Play(double seconds)
    {
        try
        {
            // The time is simulated, not real, and a rest counts as a flat 3 s however long it
            // takes. A round that has begun is finished, so the last check comes after the given
            // time.
            for (double passed = 0; passed < seconds;)
            {
                for (int doing = random.Next(1, 6); doing > 0; doing--)
                {
                    Act();
                    int frames = random.Next(1, 30);
                    Game.Frames(frames);
                    passed += frames * Game.FrameLength;
                    LookForTwo();
                }

                Rest();
                passed += 3;
                rest.Check();
                // Doings such as "weapons off" may outlast the rest. Without these two calls the
                // following rounds could pass with nothing drawn at all.
                Weapons.enableOrDisableWeaponsList(true);
                Weapons.setWeaponsModeActive(true);
                Game.Frames(random.Next(40));
            }
        }
        catch (XunitException e)
        {
            throw new XunitException($"{e.Message}\nafter: {string.Join(", ", doings)}");
        }
    }

    public void Dispose() => armed.Dispose();

    private void Act()
    {
        string name = Weapons.weaponsList[random.Next(Weapons.weaponsList.Count)].getWeaponSystemName();
        string other = Weapons.weaponsList[random.Next(Weapons.weaponsList.Count)].getWeaponSystemName();
        // Numbers 14 to 21 press a key, and so does 9 in three of four cases: about 40 % of all
        // doings. A new case takes its share from these.
        switch (random.Next(22))
        {
            case 0:
                Do($"pick {name}", () => Weapons.pickWeapon(name));
                break;
            case 1:
                Do($"take away {name}", () => Weapons.unequipWeapon(name, false));
                break;
            case 2:
                Do($"equip {name}", () => Weapons.equipWeapon(name, false, false, "", ""));
                break;
            case 3 or 4:
                Do($"pair {name}, {other}", () => Weapons.changeDualWeapons(name, other));
                break;
            case 5:
                Do("part left", Weapons.inputDrawLeftWeapon);
                break;
            case 6:
                Do("hands needed", Weapons.checkIfDisableCurrentWeapon);
                break;
            case 7:
                Do("weapons off", () => Weapons.setWeaponsModeActive(false));
                break;
            case 8:
                Do("weapons on", () => Weapons.setWeaponsModeActive(true));
                break;
            case 9 when random.Next(4) == 0:
                Do("die", () => Game.Get<health>("Game/Players/Player 1/Character").killByButton());
                break;
            case 10:
                Do("fall", () => Game.Get<ragdollActivator>("Game/Players/Player 1/Character").damageToFall());
                break;
            case 12:
                Do("hold it otherwise", Weapons.inputSetCurrentWeaponAsOneOrTwoHandsWield);
                break;
            case 13:
                int frames = random.Next(1, 30);
                Do($"be hidden for {frames} frames", () => Hide(frames));
                break;
            case 11:
                Do("free or lock the cursor", () => Weapons.lockOrUnlockCursor(!Weapons.cursorLocked));
                break;
            default:
                KeyCode key = Keys[random.Next(Keys.Length)];
                double held = random.Next(3) == 0 ? random.NextDouble() : 0.02;
                Do($"{key} for {held:0.00} s", () => Game.Hold(held, key));
                break;
        }
    }

    private void Hide(int frames)
    {
        SceneObject body = armed.Player.Object;
        body.SetActive(false);
        Game.Frames(frames);
        body.SetActive(true);
    }

    /// <summary>
    /// The name is noted before the act, so a doing that throws is itself the last one in the
    /// message.
    /// </summary>
    private void Do(string what, Action act)
    {
        doings.Enqueue(what);
        if (doings.Count > 20)
        {
            doings.Dequeue();
        }

        act();
    }

    /// <summary>Everybody gets up, menus close, and what was begun comes to its end.</summary>
    private void Rest()
    {
        // Keys must be up first, or one that is still held would go on acting while menus close.
        Game.Scene.Input.ReleaseAll();
        Game.Frames(2);
        // Escape is tapped just while a menu or the pause is on, since it can also open one. The
        // pause is asked about after the menu is closed, because closing it may have ended the
        // pause too.
        if (Weapons.pauseManager!.playerMenuActive)
        {
            Game.Tap(KeyCode.Escape);
            Game.Frames(2);
        }

        if (Game.Get<gameManager>("Game").isGamePaused())
        {
            Game.Tap(KeyCode.Escape);
        }

        Weapons.lockCursorAgain();
        if (Game.Get<health>("Game/Players/Player 1/Character").dead)
        {
            Game.Get<ragdollActivator>("Game/Players/Player 1/Character").getUp();
        }

        // Who gets up draws again.
        Game.RunUntil(() => Game.Get<ragdollActivator>("Game/Players/Player 1/Character").canMove, 12);
        Game.Run(3);
        // What is in the hands now is the one pair that counts from here on; older pairs would
        // excuse weapons left outside later.
        pairs.Clear();
        pairs.Add((Weapons.currentRightIKWeapon, Weapons.currentLeftIkWeapon));
    }

    /// <summary>Only the two of a pair may be out of their places at the same time, also while the next pair is chosen already.</summary>
    private void LookForTwo()
    {
        List<IKWeaponSystem> outside = armed.Out;
        pairs.Add((Weapons.currentRightIKWeapon, Weapons.currentLeftIkWeapon));
        // A single weapon outside is fine. More must all belong to one and the same pair: after
        // (A, B) and (B, C), A with B passes, but A with C throws.
        if (outside.Count > 1 && !pairs.Any(pair => outside.TrueForAll(weapon => weapon == pair.Right || weapon == pair.Left)))
        {
            throw new XunitException($"Out of their places: {string.Join(", ", outside.Select(static weapon => weapon.Name))}");
        }
    }
}
