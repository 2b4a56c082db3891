namespace Tarnwick.Engine;

/// <summary>A picture that materials and widgets show: from a file, made by code, or drawn by a camera.</summary>
public sealed partial class Texture : IAsset
{
    /// <summary>An empty texture for a camera to draw into.</summary>
    public Texture(int width, int height)
    {
        Width = width;
        Height = height;
    }

    public Texture(Picture picture)
        : this(picture.Width, picture.Height) => Picture = picture;

    public string Name { get; set; } = "";

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>The pixels, or null when a camera draws them. Setting it shows the new ones from the next frame on.</summary>
    public Picture? Picture
    {
        get;
        set
        {
            field = value;
            Version++;
            if (value != null)
            {
                Width = value.Width;
                Height = value.Height;
            }
        }
    }

    /// <summary>Pixels stay square and sharp instead of being smoothed.</summary>
    public bool IsSharp { get; set; }

    /// <summary>The pixels change many times a second, as in a film: they reach the screen sooner, and look coarser from afar.</summary>
    public bool IsMoving { get; set; }

    /// <summary>Counts up when the pixels change.</summary>
    internal int Version { get; private set; }

    /// <summary>For what a camera draws: at least this size.</summary>
    internal void Grow(int width, int height) => (Width, Height) = (Math.Max(Width, width), Math.Max(Height, height));
}
