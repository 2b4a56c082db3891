namespace Tarnwick.Game;

/// <summary>
/// What is above the head. Where ground and ceiling meet, the character stops as at a wall; below something that comes down it ducks.
/// </summary>
public sealed class characterHeadroom : characterPart
{
    /// <summary>Metres that a head may reach into a ceiling unnoticed.</summary>
    private const float Margin = 0.1f;

    /// <summary>Metres that hair gives way: whoever ducks below something that came down can still walk out.</summary>
    private const float Brush = 0.03f;

    private readonly List<RayHit> above = [];

    /// <summary>He ducks because something came down, not because he was told to.</summary>
    private bool isDucking;

    /// <summary>The head barely doesn't fit: nothing presses it out, and no way leads on.</summary>
    internal bool isWedgedIn => findCeiling(Vector3.Zero, shape.Radius * 0.5f, shape.Height, out _)
        && !findCeiling(Vector3.Zero, shape.Radius * 0.5f, shape.Height - Margin, out _);

    /// <summary>Takes from a velocity what would lead to where the character doesn't fit between ground and ceiling.</summary>
    internal Vector3 stopUnderCeiling(Vector3 velocity)
    {
        Vector3 up = Transform.Up, walk = velocity.OnPlane(up);
        float speed = walk.Length();
        if (speed < 0.1f || !findCeiling(Vector3.Zero, shape.Radius, shape.Height + Owner.steps.highestStep, out _))
        {
            return velocity;
        }

        Vector3 way = walk * (stepTime + (0.05f / speed));
        float climb = Owner.steps.findHeight(way, out float height, out bool isSteep) && !isSteep ? height : 0f;
        float waist = shape.Radius * 0.5f;
        if (!findCeiling(way + (up * climb), waist, shape.Height - Brush, out RayHit ceiling)
            || findCeiling(Vector3.Zero, waist, shape.Height - Margin, out _))
        {
            return velocity;
        }

        // Along the wedge of a slope and a ceiling it slides on.
        Vector3 open = (ceiling.Normal + Owner.footing.groundNormal).OnPlane(up);
        if (open.Length() < 0.05f)
        {
            return velocity.Along(up);
        }

        open = open.Normalized();
        return velocity - (open * MathF.Min(0f, Vector3.Dot(velocity, open)));
    }

    /// <summary>Ducks below what comes down, and on what rises to a ceiling. Once it is gone, he stands up by himself.</summary>
    internal void yieldToPressure()
    {
        if (!Owner.posture.crouching)
        {
            isDucking = isPressed;
            if (isDucking)
            {
                Owner.posture.crouch();
            }
        }
        else if (isDucking && !findCeiling(Vector3.Zero, shape.Radius, Owner.posture.getCharacterHeight() + Margin, out _))
        {
            isDucking = !Owner.posture.standUp();
        }
    }

    /// <summary>Something that moves waits until there is room between floor and ceiling.</summary>
    private bool isPressed =>
        body.Pressure is var push && push != Vector3.Zero && MathF.Abs(Vector3.Dot(push, Transform.Up)) > push.Length() * 0.7f;

    /// <summary>The lowest firm thing over the feet that reaches below this height.</summary>
    private bool findCeiling(Vector3 offset, float radius, float height, out RayHit lowest)
    {
        Vector3 up = Transform.Up;
        float start = radius + shape.Radius;
        Physics.LookWideAll(Transform.Position + offset + (up * start), radius, up, above, height - start - radius, Owner.footing.layer);
        lowest = default;
        bool isFound = false;
        foreach (RayHit hit in above)
        {
            if (surfaceProbes.isFirm(hit.Collider) && Vector3.Dot(hit.Normal, up) < -0.5f && (!isFound || hit.Distance < lowest.Distance))
            {
                lowest = hit;
                isFound = true;
            }
        }

        return isFound;
    }
}
