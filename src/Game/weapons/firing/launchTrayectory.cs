/*
 * Draws a throw's arc while it is switched on: OnFrame looks from the aiming eye for the place to
 * reach, and drawTo shows or hides the line, lays its points and moves its texture. Code that
 * already knows the end can call drawTo itself, which doesn't ask parableEnabled. The points come
 * from throwArc, so the line matches a throw started with its FindVelocity only for the same ends
 * and gravity and without damping.
 */
namespace Tarnwick.Game;

/// <summary>Draws the arc of a throw, from the launch point to what the middle of the picture shows.</summary>
[BeginsAnew("whoever aims shows where it would fly")]
public sealed class launchTrayectory : Component
{
    private LineRenderer? lineRenderer;
    private float currentAnimationOffset;

    public LayerMask layer;
    public Transform? shootPosition;
    public float width = 0.05f;
    [Within(2, 1000)] public float numberOfPoints = 20f;
    public float animationSpeed;
    public float tillingOffset = 1f;
    public bool animateTexture;
    public Colour textureColor = Colour.White;

    /// <summary>The throw falls as this does.</summary>
    public SceneObject? character;
    public SceneObject? characterCamera;

    public bool parableEnabled { get; private set; }

    public void changeParableState(bool state)
    {
        parableEnabled = state;
        lineRenderer.OrNull()?.Enabled = state;
    }

    /// <param name="part">0 is the start, 1 the end.</param>
    public Vector3 getParablePoint(Vector3 start, Vector3 end, float part) =>
        throwArc.FindPoint(start, end, Physics.GravityOf(character.OrNull() ?? Object), part);

    protected override void OnStart()
    {
        lineRenderer = Get<LineRenderer>();
        // A state set before the renderer was found only reached the flag; this applies it to the
        // line.
        changeParableState(parableEnabled);
    }

    protected override void OnFrame()
    {
        if (!parableEnabled || !lineRenderer.IsAlive() || !shootPosition.IsAlive()
            || characterCamera.OrNull()?.Get<playerCamera>() is not { } rig || rig.aiming.eye is not { } eye)
        {
            return;
        }

        drawTo(findEnd(eye, shootPosition.Position, out RayHit hit) ? hit.Point : null, rig);
    }

    /// <summary>For those who know where the throw will end; null if it ends nowhere.</summary>
    internal void drawTo(Vector3? end, playerCamera? thrower)
    {
        if (lineRenderer.IsAlive() && shootPosition.IsAlive())
        {
            lineRenderer.SeenOnlyBy = thrower.OrNull()?.mainCamera.OrNull();
            // Without an end the line is hidden but parableEnabled stays, so the next frame that
            // finds an end shows it again.
            lineRenderer.Enabled = end != null;
            if (end is { } place)
            {
                draw(lineRenderer, shootPosition.Position, place);
                animate(lineRenderer, Vector3.Distance(shootPosition.Position, place));
            }
        }
    }

    private bool findEnd(Transform eye, Vector3 start, out RayHit hit)
    {
        Vector3 from = eye.Position;
        while (Physics.Look(from, eye.Forward, out hit, float.PositiveInfinity, layer))
        {
            // A hit counts only if it lies ahead of the launch point along the look: with the eye
            // 3 behind that point, a hit at 2 gives -1 and is passed, as is the character's own
            // body.
            if (Vector3.Dot(hit.Point - start, eye.Forward) > 0f
                && !(character.IsAlive() && hit.Collider.Transform.IsAtOrBelow(character.Transform)))
            {
                return true;
            }

            // Starts beyond the passed hit, or the next look could meet the same place again.
            from = hit.Point + (eye.Forward * 0.2f);
        }

        return false;
    }

    private void draw(LineRenderer line, Vector3 start, Vector3 end)
    {
        // 20 gives 20 pieces and 21 points, both ends included; at least one piece keeps the
        // division below from being by zero.
        int pieces = Math.Max((int)numberOfPoints, 1);
        line.PointCount = pieces + 1;
        for (int i = 0; i <= pieces; i++)
        {
            line.SetPoint(i, getParablePoint(start, end, (float)i / pieces));
        }

        line.StartWidth = line.EndWidth = width;
    }

    private void animate(LineRenderer line, float distance)
    {
        if (animateTexture)
        {
            // Over a distance of 10 with a speed of 1, the offset falls by 0.5 a second; it runs
            // on between throws.
            currentAnimationOffset -= animationSpeed * Time.Delta * distance * 0.05f;
            line.Material.TextureScale = new Vector2(tillingOffset * distance * 0.2f, 1f);
            line.Material.TextureOffset = new Vector2(currentAnimationOffset, line.Material.TextureOffset.Y);
            line.Material.Colour = textureColor;
        }
    }
}
