using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Turns a player's view with the mouse, as a hand does that corrects itself.</summary>
internal static class Gaze
{
    /// <summary>Roughly; the eye corrects the rest.</summary>
    private const float DegreesAPixel = 0.2f;

    /// <summary>Moves the mouse for a frame. Tells how many degrees were missing.</summary>
    public static float Turn(TestGame game, Transform view, Vector3 place)
    {
        Vector2 turn = Missing(view, place);
        Vector2 pixels = turn / DegreesAPixel * 0.35f;
        game.Scene.Input.MoveMouseBy(new Vector2(Maths.Clamp(pixels.X, -60f, 60f), Maths.Clamp(-pixels.Y, -30f, 30f)));
        return turn.Length();
    }

    /// <summary>Turns there, and looks at it for the rest of six seconds.</summary>
    public static void Rest(TestGame game, Transform view, Vector3 place)
    {
        for (int i = 0; i < 300; i++)
        {
            Turn(game, view, place);
            game.Frames(1);
        }
    }

    /// <summary>Degrees to the right and down until the view points there.</summary>
    public static Vector2 Missing(Transform view, Vector3 place)
    {
        // For whom down isn't down, in the eye's own directions.
        if (view.Up.Y < 0.2f || MathF.Abs(view.Right.Y) > 0.05f)
        {
            Vector3 own = Vector3.Transform(place - view.Position, Quaternion.Inverse(view.Rotation));
            return new Vector2(MathF.Atan2(own.X, own.Z), -MathF.Atan2(own.Y, new Vector2(own.X, own.Z).Length())) * (180f / MathF.PI);
        }

        Vector3 wanted = Rotation.Look(place - view.Position).ToEuler(), now = Rotation.Look(view.Forward).ToEuler();
        return new Vector2(MathF.IEEERemainder(wanted.Y - now.Y, 360f), MathF.IEEERemainder(wanted.X - now.X, 360f));
    }
}
