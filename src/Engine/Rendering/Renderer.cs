namespace Tarnwick.Engine;

/// <summary>
/// Something visible. Its materials are its own: what is written to one never shows on another renderer that was given the same.
/// </summary>
public abstract class Renderer : Component
{
    private protected static readonly Material Ribbon = new(Shader.UnlitTransparent);

    private static readonly Material Plain = new();

    private Material[] materials;

    private protected Renderer() => materials = [DefaultMaterial];

    /// <summary>Multiplies the materials' colour, so that equal objects in many colours need one material.</summary>
    public Colour Colour { get; set; } = Colour.White;

    public bool CastsShadow { get; set; } = true;

    /// <summary>
    /// 0..1: below 1 what lies behind shines through, whatever the materials. The shadow stays whole. Costs only while it is below 1.
    /// </summary>
    [NotLevelData]
    public float Opacity { get; set; } = 1f;

    /// <summary>What is left of that while it hides a player from his camera.</summary>
    [NotLevelData]
    [BeginsAnew("the camera looks past what is before it")] public float OpacityInTheWay { get; set; } = 1f;

    /// <summary>
    /// The only camera in whose picture <see cref="OpacityInTheWay"/> counts, or null for those of all players: on a shared screen, one
    /// sees past what the other looks at.
    /// </summary>
    [NotLevelData]
    public Camera? FadedFor { get; set; }

    /// <summary>Fades only round the <see cref="Camera.Subject"/> that it hides, and stays a thing beside him.</summary>
    [NotLevelData]
    [BeginsAnew("tells how it last gave way to a view")] public bool OpensRoundSubject { get; set; }

    /// <summary>
    /// The camera that doesn't see it, though its shadow: nobody has his own head before his eyes, and his friends see it.
    /// </summary>
    [NotLevelData]
    [BeginsAnew("hidden from whoever looks out of it")] public Camera? HiddenFrom { get; set; }

    /// <summary>
    /// The only camera that sees it, or null for all: what hangs before somebody's eyes is nothing for films and friends, nor throws it a
    /// shadow.
    /// </summary>
    [NotLevelData]
    [BeginsAnew("belongs to whoever looks out of it")] public Camera? SeenOnlyBy { get; set; }

    /// <summary>
    /// The cameras in whose pictures it has the line of its material's outline, or null for all: a friend isn't offered what one stands at.
    /// </summary>
    [NotLevelData]
    public IReadOnlySet<Camera>? OutlinedFor { get; set; }

    /// <summary>Shapes turn with this object to whoever looks at them, in each picture for itself. Null: they stand as they are.</summary>
    [NotLevelData]
    public Transform? Turntable { get; set; }

    /// <summary>The first material.</summary>
    [CopiedInCode]
    public Material Material
    {
        get => MaterialAt(0);
        set => SetMaterial(0, value);
    }

    /// <summary>One for each part of the mesh; write the list back to exchange them.</summary>
    [CopiedInCode]
    public Material[] Materials
    {
        get
        {
            for (int i = 0; i < materials.Length; i++)
            {
                MaterialAt(i);
            }

            return [.. materials];
        }

        set => materials = value.Length > 0 ? [.. value] : [DefaultMaterial];
    }

    public int MaterialCount => materials.Length;

    /// <summary>
    /// The <see cref="Material.Surface"/> of the first material. Those that come with models say it in the project's list of materials,
    /// under their name.
    /// </summary>
    public string Surface => materials[0].Surface is { Length: > 0 } own ? own : Material.Find(Scene, materials[0].Name)?.Surface ?? "";

    /// <summary>The box in the world that holds all it draws.</summary>
    [BeginsAnew("follows from its place")] public abstract Bounds Bounds { get; }

    /// <summary>What it shows until it is given another.</summary>
    private protected virtual Material DefaultMaterial => Plain;

    /// <summary>What the window keeps about this renderer.</summary>
    internal object? Drawn { get; set; }

    internal float OpacityIn(Camera picture) => HiddenFrom == picture || (SeenOnlyBy != null && SeenOnlyBy != picture) ? 0f
        : picture.LooksPastThings && (FadedFor == null || FadedFor == picture) ? Opacity * OpacityInTheWay : Opacity;

    internal bool ThrowsShadow => CastsShadow && SeenOnlyBy == null;

    internal bool HasOutlineIn(Camera picture) => OutlinedFor == null || OutlinedFor.Contains(picture);

    /// <summary>As they are, for drawing: not to be written to.</summary>
    internal ReadOnlySpan<Material> SharedMaterials => materials;

    public Material MaterialAt(int index)
    {
        Material material = materials[index];
        if (material.Owner != this)
        {
            materials[index] = material = material.CopyFor(this);
        }

        return material;
    }

    /// <summary>Whether one of its materials shines by itself; asking doesn't make that its own.</summary>
    public bool Glows(int index) => materials[index].Glow is { R: > 0f } or { G: > 0f } or { B: > 0f };

    /// <summary>Glass: whoever stands behind it is hardly harder to see. Asking doesn't make the material its own.</summary>
    public bool IsClear => materials[0] is { Shader.IsTransparent: true, Colour.A: < 0.5f };

    public void SetMaterial(int index, Material material) => materials[index] = material;

    /// <summary>Materials that the original has for itself don't show its later changes on the copy.</summary>
    internal override void OnCopied(Component original) => materials = Array.ConvertAll(
        ((Renderer)original).materials, material => material.Owner == null ? material : material.CopyFor(this));

    protected internal override void OnEnable() => Scene.Rendering.Add(this);

    protected internal override void OnDisable() => Scene.Rendering.Remove(this);
}
