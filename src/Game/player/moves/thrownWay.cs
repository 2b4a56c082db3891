namespace Tarnwick.Game;

/// <summary>Shows with the line on its object where the <see cref="jumpPlatform"/> above it throws, which may be backwards.</summary>
public sealed class thrownWay : Component
{
    private const float Step = 0.05f;
    private const float Longest = 8f;

    protected override void OnStart()
    {
        if (Object.GetInParents<jumpPlatform>() is { useParableLaunch: true } platform && platform.targetPosition.IsAlive()
            && Get<LineRenderer>() is { } line)
        {
            draw(line, platform.getParableSpeed(platform.Transform.Position, platform.targetPosition.Position) * platform.jumpForce);
        }
    }

    /// <summary>Up, and down again until something solid is there.</summary>
    private void draw(LineRenderer line, Vector3 velocity)
    {
        Vector3 gravity = Physics.Gravity, last = Transform.Position;
        line.UsesWorldSpace = true;
        line.PointCount = 1;
        line.SetPoint(0, last);
        for (float time = 0f; time < Longest; time += Step)
        {
            velocity += gravity * Step;
            Vector3 next = last + (velocity * Step);
            line.PointCount++;
            if (Vector3.Dot(velocity, gravity) > 0f && Physics.SegmentCast(last, next, out RayHit ground))
            {
                line.SetPoint(line.PointCount - 1, ground.Point);
                return;
            }

            line.SetPoint(line.PointCount - 1, next);
            last = next;
        }
    }
}
