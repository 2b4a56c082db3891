using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Plays a level with nothing but a player's devices: walks to places, shoots at guards, uses things, and goes on after a death.
/// </summary>
internal sealed class Adventurer
{
    /// <summary>Friends stay that close together.</summary>
    private const float Company = 3f;

    private const float ShootingRange = 16f;

    private readonly TestGame game;
    private readonly PlayedDevice device;
    private readonly string self;
    private readonly NavigationPath path = new();
    private readonly List<findObjectivesSystem> guards = [];
    private readonly Dictionary<string, string> wasSeen = [];
    private readonly Transform view;
    private readonly playerTutorialSystem tutorials;
    private findObjectivesSystem? opponent;
    private double giveUp;
    private double pageRead;
    private bool wasReading;
    private double nextPlan;
    private int corner;
    private Vector3 lastPlace;
    private double lastProgress;
    private double lastStop = double.NegativeInfinity;
    private double wayRoundUntil;
    private Adventurer? friend;
    private bool isLed;
    private bool isComing;

    public Adventurer(TestGame game, PlayedDevice? device = null, string player = "Player 1")
    {
        this.game = game;
        self = $"Game/Players/{player}";
        this.device = device ?? new PlayedDevice(game);
        game.Run(0.5);
        Body = game.Get<playerController>($"{self}/Character");
        view = game.Get<playerCamera>($"{self}/Camera Rig").getCameraTransform()!;
        tutorials = game.Get<playerTutorialSystem>($"{self}/HUD");
        game.Scene.FindAll(guards);
    }

    public playerController Body { get; }

    public PlayedDevice Device => device;

    /// <summary>Stays where it is while the friend plays.</summary>
    public bool Waits { get; set; }

    public int Deaths { get; private set; }

    public double Passed { get; private set; }

    public bool Fights { get; set; }

    /// <summary>Who noticed the player, and where.</summary>
    public IEnumerable<string> Sightings => wasSeen.Values;

    public Vector3 Place => Body.Transform.Position;

    public bool HasWeapon => Body.Get<playerWeaponsManager>()!.isPlayerCarringWeapon();

    /// <summary>Guards who are still on their feet.</summary>
    public int Standing => guards.Count(IsStanding);

    /// <summary>From now on, each of them comes along while the other plays, and keeps a hand free for tutorials and deaths.</summary>
    public void PlayWith(Adventurer other) => (friend, other.friend) = (other, this);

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

    /// <summary>Right before a thing that wants to be used.</summary>
    public void StandAt(Vector3 place)
    {
        GoTo(place, near: 1f);
        GoStraightTo(place, near: 0.25f);
    }

    /// <summary>Where no plan leads, such as into a lift or along a wall.</summary>
    public void GoStraightTo(Vector3 place, float near = 0.4f, double atMost = 10)
    {
        for (double end = Passed + atMost; (place - Place).OnPlane(Body.currentNormal).Length() > near;)
        {
            if (Passed > end)
            {
                throw new XunitException($"After {atMost} s of walking straight to {place} the player is at {Place}.");
            }

            // The last bit in small steps, so as not to run past it. Fingers need a frame to begin one.
            bool isNear = (place - Place).OnPlane(Body.currentNormal).Length() < 1f;
            bool steps = !isNear || Passed % 0.3 < game.FrameLength * 2.5;
            if (Turn(view.Position + (place - Place).OnPlane(Body.currentNormal)) < 20f && steps)
            {
                device.Press(KeyCode.W);
            }
            else
            {
                device.Release(KeyCode.W);
            }

            Frame();
        }

        Stand();
    }

    /// <summary>Straight ahead, wherever that leads.</summary>
    public void WalkOnUntil(Func<bool> isThere, double atMost = 30)
    {
        for (double end = Passed + atMost; !isThere(); Frame())
        {
            if (Passed > end)
            {
                throw new XunitException($"After {atMost} s of walking on the player is at {Place}.");
            }

            device.Press(KeyCode.W);
        }
    }

    /// <summary>Crouches until the way is free.</summary>
    public void HideUntil(Func<bool> isFree, double atMost = 120)
    {
        Tap(KeyCode.C);
        for (double end = Passed + atMost; !isFree(); Pass(0.1))
        {
            if (Passed > end)
            {
                throw new XunitException($"The way from {Place} is never free.");
            }
        }

        Tap(KeyCode.C);
    }

    public void Tap(KeyCode key)
    {
        device.Tap(key);
        Pass(0.3);
    }

    /// <summary>Types a code at the terminal before which it stands.</summary>
    public void Enter(string terminal, string code)
    {
        Tap(KeyCode.E);
        Pass(1.5);
        foreach (char digit in code)
        {
            device.Choose(game[$"{terminal}/Screen/Keys/{digit}"]);
        }

        Pass(4);
    }

    /// <summary>Runs from here towards a place, and jumps off at once.</summary>
    public void LeapTo(Vector3 place)
    {
        for (double end = Passed + 3; Turn(place with { Y = view.Position.Y }) > 2f && Passed < end;)
        {
            Frame();
        }

        device.Press(KeyCode.W);
        Pass(0.12);
        device.Tap(KeyCode.Space);
        for (double end = Passed + 3; Distance(Place, place) > 0.8f && Passed < end; Frame())
        {
            Turn(place with { Y = view.Position.Y });
        }

        Stand();
        game.RunUntil(() => Body.playerOnGround, atMost: 2);
    }

    /// <summary>Aims and presses once.</summary>
    public void Shoot(Vector3 place)
    {
        for (double end = Passed + 3; Turn(place) > 0.5f && Passed < end;)
        {
            Frame();
        }

        Tap(KeyCode.Mouse0);
    }

    /// <summary>Turns there, and looks at it for a while.</summary>
    public void LookAt(Vector3 place, double seconds = 6)
    {
        for (double end = Passed + seconds; Passed < end; Frame())
        {
            Turn(place);
        }
    }

    public void Stand()
    {
        device.LetGo();
        Pass(0.1);
    }

    public void Pass(double seconds)
    {
        for (double end = Passed + seconds; Passed < end;)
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
        Read();
        if (friend is { } other && !isLed)
        {
            other.ComeAlong(this);
        }

        foreach (findObjectivesSystem guard in guards)
        {
            if (guard.IsAlive() && guard.onSpotted && !wasSeen.ContainsKey(guard.Object.Name))
            {
                wasSeen[guard.Object.Name] = $"{guard.Object.Name} at {guard.Transform.Position:0} saw {Place:0} after {Passed:0} s";
            }
        }
    }

    /// <summary>Does for a frame what somebody does who lets the other lead.</summary>
    private void ComeAlong(Adventurer leader)
    {
        isLed = true;
        Passed += game.FrameLength;
        Read();
        if (applyDamage.checkIfDead(Body.Object))
        {
            leader.device.LetGo();
            GoOnAfterDeath();
        }
        else if (!Waits && !Body.driving && !leader.Body.driving && Distance(Place, leader.Place) > Company)
        {
            isComing = true;
            Steer(leader.Place);
        }
        else if (isComing)
        {
            isComing = false;
            device.LetGo();
        }

        isLed = false;
    }

    /// <summary>Whoever has read a page goes on.</summary>
    private void Read()
    {
        if (!tutorials.tutorialOpened)
        {
            // Thumbs that came down on the page are lifted for what is below it.
            if (wasReading)
            {
                device.LetGo();
            }

            pageRead = Passed + 1.5;
        }
        else if (Passed > pageRead)
        {
            pageRead = Passed + 1.5;
            device.LetGo();
            device.Tap(KeyCode.E);
        }

        wasReading = tutorials.tutorialOpened;
    }

    private float Turn(Vector3 place) => device.Turn(view, place);

    private void StepTowards(Vector3 place)
    {
        Steer(place);
        Frame();
    }

    private void Steer(Vector3 place)
    {
        if (Passed >= nextPlan)
        {
            nextPlan = Passed + 1;
            corner = 1;
            game.Scene.Navigation.FindPath(Place, place, path);
        }

        // Whoever hangs on an edge goes exactly where the plan says.
        float reach = Passed < lastStop + 2 ? 0.25f : 0.7f;
        while (corner < path.Corners.Count - 1 && Distance(Place, path.Corners[corner]) < reach)
        {
            corner++;
        }

        Vector3 next = corner < path.Corners.Count ? path.Corners[corner] : place;
        if (Passed < wayRoundUntil)
        {
            next = Place + (Vector3.Cross(Body.currentNormal, next - Place).Normalized() * 5f);
        }

        float missing = Turn(next with { Y = view.Position.Y });
        if (missing < 50f)
        {
            device.Press(KeyCode.W);
        }
        else
        {
            device.Release(KeyCode.W);
        }

        if (Distance(Place, lastPlace) > 0.3f)
        {
            (lastPlace, lastProgress) = (Place, Passed);
        }
        else if (Passed > lastProgress + 1.5)
        {
            // No plan knows of a pile of crates that is too high to leap over.
            wayRoundUntil = Passed < lastStop + 4 ? Passed + 1 : 0;
            lastProgress = lastStop = Passed;
            nextPlan = 0;
            device.Tap(KeyCode.Space);
        }
    }

    /// <summary>Shoots at the nearest guard in sight. False when there is none.</summary>
    private bool Fight()
    {
        findObjectivesSystem? enemy = guards.Where(guard => IsStanding(guard) && IsInSight(guard))
            .MinBy(guard => Distance(guard.Transform.Position, Place));
        if (enemy != opponent)
        {
            (opponent, giveUp) = (enemy, Passed + 6);
        }

        // Something may be in the way of the bullets: then walk on for a while.
        if (enemy == null || (Passed > giveUp && Passed % 9 > 6) || !HasRounds())
        {
            device.Release(KeyCode.S);
            return false;
        }

        if (Distance(enemy.Transform.Position, Place) < 3f)
        {
            device.Press(KeyCode.S);
        }
        else
        {
            device.Release(KeyCode.S);
        }

        device.Release(KeyCode.W);
        if (Body.Get<playerWeaponsManager>()!.currentWeaponSystem is { } gun && gun.IsAlive() && gun.getWeaponClipSize() == 0)
        {
            Tap(KeyCode.R);
        }

        Vector3 chest = enemy.Transform.Position + (Vector3.UnitY * 1.25f);
        if (Turn(chest) < 3f)
        {
            device.Press(KeyCode.Mouse0);
            Frame();
            device.Release(KeyCode.Mouse0);
        }

        Frame();
        return true;
    }

    private bool HasRounds() => Body.Get<playerWeaponsManager>()!.currentWeaponSystem is { } gun && gun.IsAlive()
        && gun.getWeaponClipSize() + gun.weaponSettings.remainAmmo > 0;

    /// <summary>Neither his sight nor his weapon, which is at his right side, has anything before it.</summary>
    private bool IsInSight(findObjectivesSystem guard)
    {
        Vector3 chest = guard.Transform.Position + (Vector3.UnitY * 1.3f), eyes = Place + (Vector3.UnitY * 1.5f);
        return Vector3.Distance(chest, eyes) < ShootingRange && IsFree(eyes, chest) && IsFree(eyes + (view.Right * 0.5f), chest);
    }

    private bool IsFree(Vector3 from, Vector3 to) =>
        !game.Scene.Physics.RayCast(from, Vector3.Normalize(to - from), Vector3.Distance(from, to), LayerMask.Of(0));

    private bool GoOnAfterDeath()
    {
        if (!applyDamage.checkIfDead(Body.Object))
        {
            return false;
        }

        Deaths++;
        device.LetGo();
        menuPause hud = game.Get<menuPause>($"{self}/HUD");
        game.RunUntil(() => hud.dead, atMost: 15);
        Pass(0.5);
        device.Click($"{self}/HUD/Death Screen/Panel/Go On");
        game.RunUntil(() => !applyDamage.checkIfDead(Body.Object), atMost: 5);
        Pass(2);
        nextPlan = 0;
        return true;
    }
}
