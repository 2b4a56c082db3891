using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>Plays a level with nothing but keys and mouse: walks to places, shoots at guards, uses things, and goes on after a death.</summary>
internal sealed class Adventurer
{
    private const string Self = "Game/Players/Player 1";

    /// <summary>Degrees that the view turns for a pixel of the mouse, roughly; the eye corrects the rest.</summary>
    private const float DegreesAPixel = 0.2f;
    private const float ShootingRange = 16f;

    private readonly TestGame game;
    private readonly NavigationPath path = new();
    private readonly List<findObjectivesSystem> guards = [];
    private readonly Transform view;
    private double nextPlan;
    private int corner;
    private Vector3 lastPlace;
    private double lastProgress;

    public Adventurer(TestGame game)
    {
        this.game = game;
        game.Run(0.5);
        Body = game.Get<playerController>($"{Self}/Character");
        view = game.Get<playerCamera>($"{Self}/Camera Rig").getCameraTransform()!;
        game.Scene.FindAll(guards);
    }

    public playerController Body { get; }

    public int Deaths { get; private set; }

    public double Passed { get; private set; }

    public bool Fights { get; set; }

    public Vector3 Place => Body.Transform.Position;

    public bool HasWeapon => Body.Get<playerWeaponsManager>()!.isPlayerCarringWeapon();

    public int Standing => guards.Count(IsStanding);

    /// <summary>Those who are after the player now.</summary>
    public IEnumerable<findObjectivesSystem> Pursuers => guards.Where(static guard => IsStanding(guard) && guard.onSpotted);

    /// <summary>Walks there, and fails when it takes too long.</summary>
    public void GoTo(Vector3 place, float near = 0.8f, double atMost = 90)
    {
        double end = Passed + atMost;
        nextPlan = 0;
        while (Distance(Place, place) > near)
        {
            if (Passed > end)
            {
                throw new XunitException($"After {atMost} s of walking to {place} the player is at {Place}, {Deaths} deaths.");
            }

            if (!GoOnAfterDeath() && !(Fights && Fight()))
            {
                StepTowards(place);
            }
        }

        Stand();
    }

    /// <summary>Crouches until a guard is on this part of his round and looks that way.</summary>
    public void HideUntil(string guard, Func<Vector3, bool> isThere, Vector3 looking, double atMost = 90)
    {
        Transform watched = game[guard].Transform;
        Tap(KeyCode.C);
        for (double end = Passed + atMost; !isThere(watched.Position) || Vector3.Dot(watched.Forward, Vector3.Normalize(looking)) < 0.5f; Pass(0.1))
        {
            if (Passed > end)
            {
                throw new XunitException($"{guard} stays at {watched.Position} while the player hides at {Place}.");
            }
        }

        Tap(KeyCode.C);
    }

    public void Tap(KeyCode key)
    {
        game.Tap(key);
        Pass(0.3);
    }

    public void Stand()
    {
        game.Scene.Input.ReleaseAll();
        Pass(0.1);
    }

    public void Pass(double seconds)
    {
        for (double end = Passed + seconds; Passed < end;)
        {
            Frame();
        }
    }

    public void LookAt(Vector3 place, double atMost = 1)
    {
        for (double end = Passed + atMost; Passed < end && Turn(place) > 2f;)
        {
            Frame();
        }
    }

    private static bool IsStanding(findObjectivesSystem guard) => guard.IsAlive() && !applyDamage.checkIfDead(guard.Object);

    private static float Distance(Vector3 a, Vector3 b) => Vector2.Distance(new Vector2(a.X, a.Z), new Vector2(b.X, b.Z));

    private void Frame()
    {
        game.Frames(1);
        Passed += game.FrameLength;
    }

    /// <summary>Moves the mouse towards a place. Tells how many degrees were missing.</summary>
    private float Turn(Vector3 place)
    {
        Vector3 wanted = Rotation.Look(place - view.Position).ToEuler(), now = Rotation.Look(view.Forward).ToEuler();
        var turn = new Vector2(MathF.IEEERemainder(wanted.Y - now.Y, 360f), MathF.IEEERemainder(wanted.X - now.X, 360f));
        Vector2 pixels = turn / DegreesAPixel * 0.35f;
        game.Scene.Input.MoveMouseBy(new Vector2(Maths.Clamp(pixels.X, -60f, 60f), Maths.Clamp(-pixels.Y, -30f, 30f)));
        return turn.Length();
    }

    private void StepTowards(Vector3 place)
    {
        if (Passed >= nextPlan)
        {
            nextPlan = Passed + 1;
            corner = 1;
            game.Scene.Navigation.FindPath(Place, place, path);
        }

        while (corner < path.Corners.Count - 1 && Distance(Place, path.Corners[corner]) < 0.7f)
        {
            corner++;
        }

        Vector3 next = corner < path.Corners.Count ? path.Corners[corner] : place;
        float missing = Turn(next with { Y = view.Position.Y });
        if (missing < 50f)
        {
            game.Scene.Input.Press(KeyCode.W);
        }
        else
        {
            game.Scene.Input.Release(KeyCode.W);
        }

        if (Distance(Place, lastPlace) > 0.3f)
        {
            (lastPlace, lastProgress) = (Place, Passed);
        }
        else if (Passed > lastProgress + 1.5)
        {
            lastProgress = Passed;
            game.Tap(KeyCode.Space);
        }

        Frame();
    }

    /// <summary>Shoots at the nearest guard in sight. False when there is none.</summary>
    private bool Fight()
    {
        findObjectivesSystem? enemy = guards.Where(guard => IsStanding(guard) && IsInSight(guard)).MinBy(guard => Distance(guard.Transform.Position, Place));
        if (enemy == null)
        {
            return false;
        }

        game.Scene.Input.Release(KeyCode.W);
        if (Body.Get<playerWeaponsManager>()!.currentWeaponSystem is { } gun && gun.IsAlive() && gun.getWeaponClipSize() == 0)
        {
            Tap(KeyCode.R);
        }

        Vector3 chest = enemy.Transform.Position + (Vector3.UnitY * 1.25f);
        if (Turn(chest) < 3f)
        {
            game.Scene.Input.Press(KeyCode.Mouse0);
            Frame();
            game.Scene.Input.Release(KeyCode.Mouse0);
        }

        Frame();
        return true;
    }

    private bool IsInSight(findObjectivesSystem guard)
    {
        Vector3 eyes = Place + (Vector3.UnitY * 1.6f), way = guard.Transform.Position + (Vector3.UnitY * 1.3f) - eyes;
        float distance = way.Length();
        return distance < ShootingRange && !game.Scene.Physics.RayCast(eyes, way / distance, distance, LayerMask.Of(0));
    }

    private bool GoOnAfterDeath()
    {
        if (!applyDamage.checkIfDead(Body.Object))
        {
            return false;
        }

        Deaths++;
        game.Scene.Input.ReleaseAll();
        menuPause hud = game.Get<menuPause>($"{Self}/HUD");
        game.RunUntil(() => hud.dead, atMost: 15);
        Pass(0.5);
        Hand.Click(game, $"{Self}/HUD/Death Screen/Panel/Go On");
        game.RunUntil(() => !applyDamage.checkIfDead(Body.Object), atMost: 5);
        Pass(2);
        nextPlan = 0;
        return true;
    }
}
