namespace Tarnwick.Game;

/// <summary>
/// A loaded game finds the character where it stood, hurt as it was, and asleep if it slept. When a player comes back from the dead, or to
/// a game that saved itself, whoever fought is at his post again.
/// </summary>
public sealed class aiReturn : ComponentPart<findObjectivesSystem>
{
    /// <summary>Metres. Further off, a ferry has taken his post elsewhere.</summary>
    private const float Still = 0.05f;

    /// <summary>Metres of air below the feet. More, and what it stood on is elsewhere now.</summary>
    private const float HarmlessFall = 1f;

    /// <summary>Metres to both sides: one of them may stand on an edge.</summary>
    private const float FeetApart = 0.3f;

    /// <summary>Nobody needs to be spared by his leaving.</summary>
    internal const string Stays = "there";

    private savedValues? loaded;
    private bool foughtBefore;

    /// <summary>On a ship it goes with that.</summary>
    private GroundPlace post;

    /// <summary>Where the level has it.</summary>
    private Vector3 home;

    internal Vector3 postPlace => post.Position;

    /// <summary>Now or before: where it stands is where the chase led it. Whoever minds nobody chases nobody.</summary>
    private bool hasFought => Owner.Enabled
        && (foughtBefore || Owner.alarm.onSpotted || Owner.alarm.lastTimeSpotted > 0f || Owner.known.hasBeenAttacked);

    /// <summary>The game was saved in this very moment of his.</summary>
    internal bool goesOn { get; private set; }

    private bool sleeps => Object.Get<health>() is { } body && (body.sedateActive || body.ragdollManager?.fall.isAsleep == true);

    /// <summary>
    /// Whoever is or was after somebody begins at its post again: a player who saved in need, or died behind a checkpoint, wouldn't live
    /// long with the same men around him, nor with one who stands where he lost him. A companion stays beside whom he helps, also in a
    /// fight.
    /// </summary>
    internal bool staysHere => Owner.company.partner.IsAlive() || (!Owner.alarm.onSpotted && (sleeps || !hasFought));

    internal void write(savedValues kept)
    {
        if (aiTarget.isDead(Object))
        {
            return;
        }

        if (Object.Get<health>() is { } body)
        {
            kept.put("damage", body.life.limit - body.life.amount);
            if (sleeps)
            {
                kept.put("sleepsUntilHit", body.sedateUntilReceiveDamageState);
                kept.put("sleep", body.ragdollManager?.fall.secondsAsleep ?? 0f);
            }
        }

        if (Vector3.Distance(post.Position, home) > Still)
        {
            kept.put("post", post.Position);
            kept.put("post turn", post.Rotation);
        }

        if (!Owner.playerControllerManager!.driving)
        {
            kept.put(Stays, staysHere);
            kept.put("place", Transform.Position);
            kept.put("turn", Transform.Rotation.ToEuler());
        }
    }

    /// <summary>One that is made later may bear the name of another, and must not take its place.</summary>
    internal void read(savedValues kept)
    {
        loaded = savedProgress.isOfLevel(Owner) ? kept : null;
        goesOn = loaded != null && savedProgress.isSameMoment(Scene);
        foughtBefore = goesOn && kept.has(Stays) && !kept.isTrue(Stays);
    }

    /// <summary>When there is ground to stand on. False for one who begins where the level has it.</summary>
    internal bool takePlace()
    {
        home = Transform.Position;
        if (loaded?.hasPlace("post") == true)
        {
            // The ferry on which the level has him is elsewhere.
            standAt(loaded.vector("post"), loaded.turn("post turn"));
        }

        post = new GroundPlace(Ground.Below(Transform, Transform.Position).Object, Transform.Position, Transform.Rotation);
        if (loaded is not { } kept)
        {
            return false;
        }

        loaded = null;
        bool isThere = (goesOn || kept.isTrue(Stays)) && kept.hasPlace("place")
            && (leapOn() || standAt(kept.vector("place"), Rotation.Euler(kept.vector("turn"))));
        if (isThere && Owner.AIPatrolManager is { patrolAssigned: true } patrol)
        {
            patrol.setFirstWayPoint();
        }

        if (Object.Get<health>() is { } body)
        {
            suffer(body, kept);
        }

        return isThere;
    }

    /// <summary>Whoever minds nobody never began, but was somewhere, too, and hurt.</summary>
    internal void takePlaceAsleep()
    {
        if (loaded != null && Owner.playerControllerManager.IsAlive() && !aiTarget.isDead(Object))
        {
            takePlace();
        }
    }

    private void suffer(health body, savedValues kept)
    {
        body.life.goOnWithout(MathF.Min(kept.number("damage"), body.life.limit - 1f));
        if (body.sedateActive || (!kept.isTrue("sleepsUntilHit") && kept.number("sleep") <= 0f))
        {
            return;
        }

        if (Scene.IsReplay)
        {
            // An event woke him that is only told again, in which nobody falls.
            StartRoutine(sleepSoon(body, kept));
        }
        else
        {
            sleep(body, kept);
        }
    }

    /// <summary>
    /// A player comes back from the dead, perhaps right here, and wouldn't live long with the same men around him: whoever was in a fight,
    /// and isn't in one with somebody else, begins anew, too. His companions don't fetch them back.
    /// </summary>
    internal void leaveFight(SceneObject risen)
    {
        if (Owner.company.partner.OrNull() == risen)
        {
            Owner.straying.leaveFight();
            return;
        }

        bool fightsOn = Owner.alarm.onSpotted && fightWatch.findPlayer(Owner.target.enemyToShoot) is { } prey
            && prey != risen && !aiTarget.isDead(prey);
        if (fightsOn || !hasFought || Owner.company.partner.IsAlive() || Owner.company.characterOnVehicle
            || aiTarget.isDead(Object) || Object.Get<health>() is { sedateActive: true })
        {
            return;
        }

        if (Object.Get<ragdollActivator>() is { currentState: not ragdollActivator.ragdollState.animated } lying)
        {
            lying.quickGetUp();
        }

        Owner.known.removeEnemies();
        Owner.known.calmDown();
        Owner.suspicion.resetCheckThreatValues();
        Owner.ears.giveUp();
        Owner.alarm.end();
        if (standAt(post.Position, post.Rotation) && Owner.AIPatrolManager is { patrolAssigned: true } patrol)
        {
            patrol.setClosestWayPoint();
        }
    }

    private bool leapOn()
    {
        characterReturn body = Owner.playerControllerManager!.comeback;
        if (body.findLeap() is not { } leap)
        {
            return false;
        }

        gravitySystem.place(Object, leap.Place, leap.Turn);
        body.leapOn();
        return true;
    }

    private static IEnumerator<Wait> sleepSoon(health body, savedValues kept)
    {
        yield return Wait.NextFrame;
        sleep(body, kept);
    }

    private static void sleep(health body, savedValues kept) =>
        body.sedateCharacter(body.Transform.Position, 0f, false, kept.isTrue("sleepsUntilHit"), kept.number("sleep"));

    private bool standAt(Vector3 place, Quaternion turn)
    {
        Vector3 up = turn.Rotate(Vector3.UnitY);
        LayerMask ground = Owner.playerControllerManager!.layer;
        if (!Physics.LookPast(Transform, place + up, -up, out _, 1f + HarmlessFall, ground)
            && !Physics.LookWide(place + up, FeetApart, -up, out _, 1f + HarmlessFall, ground))
        {
            return false;
        }

        gravitySystem.place(Object, place, turn);
        return true;
    }
}
