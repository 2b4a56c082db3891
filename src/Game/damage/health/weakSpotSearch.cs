namespace Tarnwick.Game;

/// <summary>The weak spot nearest to a hit, and what it does to the hit.</summary>
public sealed class weakSpotSearch : ComponentPart<health>
{
    /// <summary>Metres into a body.</summary>
    private const float Depth = 0.6f;

    /// <summary>What lies deeper is sheltered by what is before it.</summary>
    private const float Shelter = 0.2f;

    /// <summary>Metres from the middle of a trunk to its front.</summary>
    private const float Skin = 0.12f;

    /// <summary>Metres from the middle of a trunk to its sides.</summary>
    private const float Girth = 0.3f;

    /// <summary>Of their length, by which hanging arms stand off.</summary>
    private const float ArmsOut = 0.2f;

    /// <summary>Metres before the body at which an arm is no longer beside it.</summary>
    private const float ArmsLead = 0.1f;

    /// <summary>
    /// Where each spot is on somebody who stands there with hanging arms, seen from him. Raised fists make no shot weaker or deadlier.
    /// </summary>
    private readonly Dictionary<health.weakSpot, Vector3> upright = [];

    /// <summary>Those whose own hit points somebody took.</summary>
    private readonly HashSet<health.weakSpot> worn = [];

    /// <summary>Named by whoever hurts it; nobody has to look for it.</summary>
    private health.weakSpot? meant;

    private health.advancedSettingsClass Settings => Owner.advancedSettings;

    private bool isOnGuard => Owner.Get<closeCombatSystem>() is { stance.isUp: true };

    /// <summary>-1 when there is none.</summary>
    public int getClosesWeakSpotIndex(Vector3 collisionPosition)
    {
        int closest = -1;
        float least = float.PositiveInfinity;
        for (int i = 0; i < Settings.weakSpots.Count; i++)
        {
            if (Settings.weakSpots[i].spotTransform is { } place && place.IsAlive()
                && Vector3.DistanceSquared(place.Position, collisionPosition) is var distance && distance < least)
            {
                closest = i;
                least = distance;
            }
        }

        return closest;
    }

    /// <summary>A hit on the spot of this number, if there is one.</summary>
    public void damageSpot(int elementIndex, float damageAmount)
    {
        if (elementIndex >= 0 && elementIndex < Settings.weakSpots.Count
            && Settings.weakSpots[elementIndex].spotTransform.OrNull() is { } spot)
        {
            meant = Settings.weakSpots[elementIndex];
            Owner.setDamage(
                damageAmount, Transform.Forward, spot.Position, Object, Object, damageConstant: false, searchClosestWeakSpot: true);
            meant = null;
        }
    }

    /// <summary>
    /// Blows with fists and feet count as meant: for the trunk, be the arms before it or the head low. Until <see cref="meanNothing"/>.
    /// </summary>
    internal void meanTrunk(Vector3 place, Vector3 fromDirection)
    {
        if (Settings.useWeakSpots && Object.GetInChildren<Animator>() is { IsHumanoid: true } body
            && body.Bone(HumanBone.Chest) is { } chest && body.Bone(HumanBone.Spine) is { } belly)
        {
            bool isHigh = Vector3.DistanceSquared(place, chest.Position) < Vector3.DistanceSquared(place, belly.Position);
            meant = findStruck((isHigh ? chest : belly).Position + (fromDirection * Skin), fromDirection);
        }
    }

    internal void meanNothing() => meant = null;

    public void addWeakSpot(Transform spotTransform, string spotName, float damageMultiplier, bool killedInOneShot) =>
        Settings.weakSpots.Add(new health.weakSpot
        {
            name = spotName,
            spotTransform = spotTransform,
            damageMultiplier = damageMultiplier,
            killedWithOneShoot = killedInOneShot,
        });

    /// <summary>
    /// Replaces all spots with those of a human body: the head kills, trunk and upper limbs count double, lower limbs half.
    /// </summary>
    public void setHumanoidWeaKSpots()
    {
        if (Object.GetInChildren<Animator>() is not { IsHumanoid: true } animator)
        {
            return;
        }

        Settings.weakSpots.Clear();
        add("Head", HumanBone.Head, 1f, kills: true);
        add("Upper Body", HumanBone.Chest, 2f);
        add("Lower Body", HumanBone.Spine, 2f);
        add("Upper Left Leg", HumanBone.LeftUpperLeg, 2f);
        add("Lower Left Leg", HumanBone.LeftLowerLeg, 0.5f);
        add("Upper Right Leg", HumanBone.RightUpperLeg, 2f);
        add("Lower Righ Leg", HumanBone.RightLowerLeg, 0.5f);
        add("Upper Left Arm", HumanBone.LeftUpperArm, 2f);
        add("Lower Left Arm", HumanBone.LeftLowerArm, 0.5f);
        add("Upper Right Arm", HumanBone.RightUpperArm, 2f);
        add("Lower Right Arm", HumanBone.RightLowerArm, 0.5f);

        void add(string name, HumanBone bone, float multiplier, bool kills = false)
        {
            if (animator.Bone(bone) is { } place)
            {
                addWeakSpot(place, name, multiplier, kills);
            }
        }
    }

    /// <summary>Humans whose level names no spots get the usual ones.</summary>
    internal void prepare()
    {
        if (Settings.useWeakSpots && Settings.weakSpots.Count == 0)
        {
            setHumanoidWeaKSpots();
        }

        if (Settings.useWeakSpots && Object.GetInChildren<Animator>() is { IsHumanoid: true } body)
        {
            Settings.weakSpots.ForEach(spot => rememberUpright(spot, body));
        }
    }

    /// <summary>Before the first picture the figure still stands as it was made, with its arms stretched out to the sides.</summary>
    private void rememberUpright(health.weakSpot spot, Animator body)
    {
        if (spot.spotTransform.OrNull() is { } place)
        {
            Transform? shoulder = isPartOf(spot, body.Bone(HumanBone.LeftUpperArm)) ? body.Bone(HumanBone.LeftUpperArm)
                : isPartOf(spot, body.Bone(HumanBone.RightUpperArm)) ? body.Bone(HumanBone.RightUpperArm) : null;
            Vector3 along = shoulder == null ? Vector3.Zero : place.Position - shoulder.Position;
            upright[spot] = Transform.ToLocalPoint(place.Position - (along * (1f - ArmsOut)) - (Transform.Up * along.Length()));
        }
    }

    private Vector3 placeOf(health.weakSpot spot, bool stands) =>
        stands && upright.TryGetValue(spot, out Vector3 place) ? Transform.ToWorldPoint(place) : spot.spotTransform!.Position;

    /// <summary>
    /// The spot that lies on the way of the hit, into the body: it is the outside that was struck, and there a shoulder may be nearer than
    /// the head that was aimed at.
    /// </summary>
    /// <param name="damagePos">Where it landed.</param>
    /// <param name="fromDirection">Towards where it came from; zero for what comes from no side.</param>
    internal health.weakSpot? findStruck(Vector3 damagePos, Vector3 fromDirection)
    {
        if (!Settings.useWeakSpots)
        {
            return null;
        }

        if (meant != null)
        {
            return meant;
        }

        Vector3 way = -fromDirection.Normalized();
        health.weakSpot? struck = null;
        float least = float.PositiveInfinity;
        bool stands = isOnGuard;
        foreach (health.weakSpot spot in Settings.weakSpots)
        {
            if (!spot.spotTransform.IsAlive())
            {
                continue;
            }

            Vector3 inside = placeOf(spot, stands) - damagePos;
            float depth = Maths.Clamp(Vector3.Dot(inside, way), 0f, Depth),
                distance = Vector3.Distance(inside, way * depth) + (depth * Shelter);
            if (distance < least)
            {
                (struck, least) = (spot, distance);
            }
        }

        return struck != null && Object.GetInChildren<Animator>() is { IsHumanoid: true } body && isArm(struck, body)
            ? findBehind(struck, damagePos, way, body, stands) ?? struck : struck;
    }

    /// <summary>
    /// Whoever aims holds his arms before his chest. They are no shield: what is hit is the trunk behind them. Nobody dies of it at once.
    /// </summary>
    private health.weakSpot? findBehind(health.weakSpot arm, Vector3 damagePos, Vector3 way, Animator body, bool stands)
    {
        float ahead = Vector3.Dot(placeOf(arm, stands), way) + ArmsLead;
        health.weakSpot? behind = null;
        float least = Girth;
        foreach (health.weakSpot spot in Settings.weakSpots)
        {
            if (!spot.killedWithOneShoot && spot.spotTransform.IsAlive() && Vector3.Dot(placeOf(spot, stands), way) > ahead
                && (placeOf(spot, stands) - damagePos).OnPlane(way).Length() is var aside && aside < least && !isArm(spot, body))
            {
                (behind, least) = (spot, aside);
            }
        }

        return behind;
    }

    private static bool isArm(health.weakSpot spot, Animator body) =>
        isPartOf(spot, body.Bone(HumanBone.LeftUpperArm)) || isPartOf(spot, body.Bone(HumanBone.RightUpperArm));

    private static bool isPartOf(health.weakSpot spot, Transform? limb) => limb != null && spot.spotTransform!.IsAtOrBelow(limb);

    /// <summary>What the hit takes at this spot. A hit that kills anyway isn't weighed.</summary>
    internal float weigh(health.weakSpot? spot, float amount)
    {
        if (spot == null || (amount >= Owner.points.healthAmount && !Owner.death.dead))
        {
            return amount;
        }

        if (spot.killedWithOneShoot)
        {
            amount = spot.needMinValueToBeKilled && amount <= spot.minValueToBeKilled ? amount : Owner.points.healthAmount;
        }
        else if (!Settings.notHuman)
        {
            amount *= spot.damageMultiplier;
        }

        return Settings.useHealthAmountOnSpotEnabled && spot.useHealthAmountOnSpot && !spot.healthAmountOnSpotEmtpy
            ? wear(spot, amount) : amount;
    }

    internal void tell(health.weakSpot? spot)
    {
        if (spot != null && (spot.sendFunctionWhenDamage || (spot.sendFunctionWhenDie && Owner.death.dead)))
        {
            spot.damageFunction.Raise();
        }
    }

    /// <summary>Those that have hit points of their own.</summary>
    internal void write(savedValues kept)
    {
        for (int i = 0; i < Settings.weakSpots.Count; i++)
        {
            if (worn.Contains(Settings.weakSpots[i]))
            {
                kept.put($"spot {i}", Settings.weakSpots[i].healhtAmountOnSpot);
            }
        }
    }

    internal void tellAgain(savedValues kept)
    {
        for (int i = 0; i < Settings.weakSpots.Count; i++)
        {
            if (kept.has($"spot {i}"))
            {
                health.weakSpot spot = Settings.weakSpots[i];
                worn.Add(spot);
                spot.healhtAmountOnSpot = kept.number($"spot {i}");
                if (spot.healhtAmountOnSpot <= 0f)
                {
                    spot.healthAmountOnSpotEmtpy = true;
                    spot.eventOnEmtpyHealthAmountOnSpot.Raise();
                }
            }
        }
    }

    private float wear(health.weakSpot spot, float amount)
    {
        worn.Add(spot);
        spot.healhtAmountOnSpot -= amount;
        if (spot.healhtAmountOnSpot > 0f)
        {
            return amount;
        }

        spot.healthAmountOnSpotEmtpy = true;
        savedDeeds.count(Owner);
        spot.eventOnEmtpyHealthAmountOnSpot.Raise();
        return spot.killCharacterOnEmtpyHealthAmountOnSpot ? Owner.points.healthAmount : amount;
    }
}
