/*
 * Turns the value that an event hands over into text, and back again by the type that the reader
 * asks for. The text holds no type, so `read` must be given the one that was written. Things in
 * the scene go by the name that `thingNames` has for them, and numbers are written and read in the
 * invariant culture, whatever the player's language.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Values that events hand over, as texts.</summary>
internal static class savedArgument
{
    /// <summary>Not a bullet, which no loaded game would find again.</summary>
    public static bool canBeKept(object? value, thingNames names) =>
        value is null or string or bool or int or float or Enum or Vector3 or Colour
        || (value is SceneItem && write(value, names) != null);

    /// <summary>Null for a thing that is gone.</summary>
    public static string? write(object? value, thingNames names) => value switch
    {
        null => "",
        SceneItem item => item.IsAlive() ? names.nameOf(item as SceneObject ?? ((Component)item).Object) : null,
        AudioClip sound => sound.Name,
        LayerMask mask => mask.Bits.ToString(CultureInfo.InvariantCulture),
        Vector3 vector => join(vector.X, vector.Y, vector.Z),
        Colour colour => join(colour.R, colour.G, colour.B, colour.A),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// <summary>Null for what is damaged, or of another kind than it was.</summary>
    public static object? read(Type type, string text, thingNames names)
    {
        if (typeof(SceneItem).IsAssignableFrom(type))
        {
            SceneObject? item = names.find(text);
            // A component was written under the name of its object, so the first one there that
            // fits the type comes back.
            return type == typeof(SceneObject) ? item : item?.Components.FirstOrDefault(type.IsInstanceOfType);
        }

        if (type == typeof(string))
        {
            return text;
        }

        if (type == typeof(AudioClip))
        {
            return AudioClip.Find(Scene.Current, text);
        }

        if (type == typeof(LayerMask))
        {
            return uint.TryParse(text, CultureInfo.InvariantCulture, out uint bits) ? new LayerMask(bits) : null;
        }

        if (type == typeof(bool))
        {
            return bool.TryParse(text, out bool state) ? state : null;
        }

        if (type.IsEnum)
        {
            return Enum.TryParse(type, text, out object? choice) ? choice : null;
        }

        // A part that is no number becomes NaN, so that the check below refuses the whole text: "1
        // x 3" gives null.
        float[] parts = Array.ConvertAll(text.Split(' '), static part =>
            float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : float.NaN);
        // The count of parts must fit the type, too: "1 2 3" is a Vector3, but null for a Colour.
        return !parts.All(float.IsFinite) ? null
            : type == typeof(float) && parts is [var number] ? number
            : type == typeof(int) && parts is [var whole] ? (int)whole
            : type == typeof(Vector3) && parts is [var x, var y, var z] ? new Vector3(x, y, z)
            : type == typeof(Colour) && parts is [var r, var g, var b, var a] ? new Colour(r, g, b, a)
            : null;
    }

    /// <summary>
    /// "R" keeps enough digits to read the same float again, and `read` splits at this space.
    /// </summary>
    private static string join(params float[] parts) =>
        string.Join(' ', parts.Select(static part => part.ToString("R", CultureInfo.InvariantCulture)));
}
