namespace Tarnwick.Game;

/// <summary>Part of a player's HUD that fades while somebody who wonders about him, or is after him, stands behind it.</summary>
public sealed class clearsForGuards : Component
{
    /// <summary>Seconds until it is gone or back, and for which nobody was behind it before it comes back.</summary>
    private const float FadeSeconds = 0.25f;
    private const float Patience = 0.8f;

    /// <summary>Metres from the feet of a guard to the sign over his head, and to his sides.</summary>
    private const float Height = 2.8f;
    private const float HalfWidth = 0.5f;

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }

    private double lastCovered = double.NegativeInfinity;

    protected override void OnFrame()
    {
        if (Get<Element>() is not { } element || playerControllerManager is not { } player)
        {
            return;
        }

        if (playerCameraManager?.mainCamera.OrNull() is { } eye && element.Canvas is { } canvas)
        {
            Rectangle own = screenPlaces.areaOf(element);
            foreach ((SceneObject character, Transform guard) in fightWatch.Of(Scene).watchers)
            {
                if (character == player.Object && guard.IsAlive() && covers(own, guard, eye, canvas.Size))
                {
                    lastCovered = Time.Now;
                }
            }
        }

        float wanted = Time.Now < lastCovered + Patience ? 0f : 1f;
        element.Opacity = Maths.MoveTowards(element.Opacity, wanted, Time.RealDelta / FadeSeconds);
    }

    private static bool covers(in Rectangle area, Transform guard, Camera eye, Vector2 canvas)
    {
        overlayPoint feet = overlayPoint.Of(guard.Position, eye, canvas);
        overlayPoint sign = overlayPoint.Of(guard.Position + (guard.Up * Height), eye, canvas);
        if (!feet.IsInFront || !sign.IsInFront)
        {
            return false;
        }

        Vector2 low = Vector2.Min(feet.Offset, sign.Offset), high = Vector2.Max(feet.Offset, sign.Offset);
        float aside = (high.Y - low.Y) * HalfWidth / Height;
        return high.X + aside > area.X && low.X - aside < area.X + area.Width && high.Y > area.Y && low.Y < area.Y + area.Height;
    }
}
