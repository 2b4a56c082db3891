namespace Tarnwick.Game;

/// <summary>
/// Whoever is up to his chest in water has his arms on it: he keeps his balance as he stands, rows as he walks, and where it is deeper he
/// lies down and swims.
/// </summary>
public sealed class wadingArms : ComponentPart<IKSystem>
{
    /// <summary>Metres of water over the feet.</summary>
    private const float Deep = 1f;

    /// <summary>The same for whoever swims.</summary>
    private const float Deeper = 1.15f;

    /// <summary>Degrees by which a swimmer's body lies, and by which he holds his head up.</summary>
    private const float Lying = 62f, HeadUp = 42f;

    /// <summary>Degrees by which his thighs point down behind him, and by which each kick moves them.</summary>
    private const float LegsDown = 24f, Kick = 14f;

    /// <summary>Degrees by which his knees are bent, and by which the water bends them in each kick.</summary>
    private const float KneesBent = 14f, KneesGive = 10f;

    /// <summary>Kicks of a leg for each round of an arm.</summary>
    private const float Kicks = 3f;

    /// <summary>The part of that from which on his feet hang in the water, and his strokes are heard in place of steps.</summary>
    private const float LiesWell = 0.5f;

    /// <summary>Metres from a swimmer's hips to the surface, and those by which his shoulders are ahead of them.</summary>
    private const float HipsBelow = 0.08f, ShouldersAhead = 0.4f;

    /// <summary>Metres over the feet.</summary>
    private const float HipsOnLegs = 0.95f;

    /// <summary>Parts of the way a second.</summary>
    private const float Haste = 2.5f;

    /// <summary>The same for whoever strikes.</summary>
    private const float HasteToStrike = 12f;

    private static readonly stroke Resting = new(new Vector2(0.42f, 0.26f), 1.2f, 0.08f, 1.8f, 35f);
    private static readonly stroke Rowing = new(new Vector2(0.46f, 0.3f), 1.42f, 0.15f, 3.6f, 25f);

    private float weight;
    private float effort;
    private float phase;
    private float lying;

    /// <summary>Of this frame.</summary>
    private float seconds;

    internal void write(savedValues kept)
    {
        if (weight > 0f)
        {
            kept.put("arms on water", weight);
            kept.put("rows", effort);
            kept.put("swims", lying);
        }
    }

    /// <summary>A loaded game shows him so until he knows what he wants.</summary>
    internal void goOn(savedValues kept) =>
        (weight, effort, lying) = (kept.number("arms on water"), kept.number("rows"), kept.number("swims"));

    internal void lead()
    {
        if (Owner.playerControllerManager is not { } character)
        {
            return;
        }

        float depth = character.wading.depth;
        seconds = Scene.Animation.IsSettling ? 0f : Time.Delta;
        bool areFree = depth > Deep && character.playerOnGround && !Owner.usingHands && !Owner.seat.driving;
        bool strikes = character.Get<closeCombatSystem>()?.isStriking == true;
        weight = Maths.MoveTowards(weight, areFree && !strikes ? 1f : 0f, seconds * (strikes ? HasteToStrike : Haste));
        lie(areFree && !strikes && depth > Deeper && character.heading.isMoving && Owner.isThirdPersonView, depth);
        if (weight <= 0f)
        {
            return;
        }

        effort = Maths.MoveTowards(effort, character.heading.isMoving ? 1f : 0f, seconds * Haste);
        bool wasRight = phase < MathF.PI;
        phase = Maths.Repeat(phase + (seconds * Maths.Lerp(Resting.Pace, Rowing.Pace, effort)), MathF.Tau);
        if (wasRight != phase < MathF.PI && lying > LiesWell)
        {
            character.Get<footStepManager>()?.stroke(wasRight);
        }

        float height = MathF.Min(MathF.Max(depth, Deep), Maths.Lerp(Resting.Highest, Rowing.Highest, effort));
        lay(IkGoal.LeftHand, -1f, height, phase);
        lay(IkGoal.RightHand, 1f, height, phase + MathF.PI);
    }

    private void lie(bool swims, float depth)
    {
        if (lying == 0f && !swims)
        {
            return;
        }

        lying = Maths.MoveTowards(lying, swims ? 1f : 0f, seconds * Haste);
        float part = Maths.Ease(lying);
        Owner.floating.lean(Rotation.Euler(Lying * part, 0f, 0f), 1f, (depth - HipsBelow - HipsOnLegs) * part);
        if (Owner.animator?.Bone(HumanBone.Head) is { } head)
        {
            head.TurnInWorld(Transform.Right, -HeadUp * part);
        }

        kick(HumanBone.LeftUpperLeg, HumanBone.LeftLowerLeg, HumanBone.LeftFoot, HumanBone.LeftToes, phase * Kicks, part);
        kick(HumanBone.RightUpperLeg, HumanBone.RightLowerLeg, HumanBone.RightFoot, HumanBone.RightToes, (phase * Kicks) + MathF.PI, part);
    }

    /// <summary>His legs trail behind him, whatever they would do on land.</summary>
    private void kick(HumanBone thigh, HumanBone shin, HumanBone foot, HumanBone toes, float turn, float part)
    {
        float down = LegsDown + (Kick * MathF.Sin(turn)), shinDown = down - KneesBent - (KneesGive * MathF.Cos(turn));
        trail(thigh, shin, down, part);
        trail(shin, foot, shinDown, part);
        trail(foot, toes, shinDown, part);
    }

    private void trail(HumanBone bone, HumanBone end, float down, float part)
    {
        if (Owner.animator is { } body && body.Bone(bone) is { } from && body.Bone(end) is { } to)
        {
            Vector3 way = Rotation.AngleAxis(-down, Transform.Right).Rotate(-Transform.Forward);
            from.Rotation = Rotation.Slerp(Quaternion.Identity, Rotation.FromTo(to.Position - from.Position, way), part) * from.Rotation;
        }
    }

    private void lay(IkGoal hand, float side, float height, float turn)
    {
        float way = Maths.Lerp(Resting.Way, Rowing.Way, effort), spread = Maths.Lerp(Resting.Spread, Rowing.Spread, effort);
        Vector2 place = Maths.Lerp(Resting.Middle, Rowing.Middle, effort) + (new Vector2(MathF.Cos(turn) * 0.5f, MathF.Sin(turn)) * way);
        place.Y += ShouldersAhead * lying;
        Owner.limbs.blend(hand, new Vector3(side * place.X, height, place.Y), Rotation.Euler(0f, side * spread, 0f), Maths.Ease(weight));
    }

    /// <param name="Middle">Metres beside the body and before it.</param>
    /// <param name="Highest">Metres over the feet to which the hands rise with the water.</param>
    /// <param name="Way">Metres to and fro.</param>
    /// <param name="Pace">Radians a second.</param>
    /// <param name="Spread">Degrees by which the fingers point outwards.</param>
    private readonly record struct stroke(Vector2 Middle, float Highest, float Way, float Pace, float Spread);
}
