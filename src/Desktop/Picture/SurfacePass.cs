using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Readies shader, textures and values for each surface of a view.</summary>
/// <param name="holes">What dissolving things are eaten away along, unless they say otherwise.</param>
internal sealed class SurfacePass(
    RenderingWorld world, TextureStore textures, Sunlight light, Lamps lamps, Skins skins, Texture? holes) : IDisposable
{
    private const int DissolveSlot = 3;

    /// <summary>How plain to see a thing that opens has to be to hide what stands in it.</summary>
    private const float LeastToHide = 0.5f;

    private readonly WaterBed bed = new();
    private SurfacePrograms? programs;
    private SunShadow? shadow;
    private View view;

    private SurfacePrograms Programs => programs ??= new SurfacePrograms(DescribeView);

    public void BeginView(in View seen, SunShadow cast)
    {
        view = seen;
        shadow = cast;
        Programs.BeginView();
        cast.Bind();
    }

    public void Use(in DrawQueue.Item item) => Use(item, SurfaceFeatures.None);

    /// <summary>What somebody is looked at through.</summary>
    public void UseFaded(in DrawQueue.Item item) => UseFaded(item, 0f);

    /// <summary>Only where it hides what stands behind it: a trunk in a crown that is nearly gone is still there.</summary>
    public void UseDepthOfFaded(in DrawQueue.Item item) => UseFaded(item, LeastToHide);

    private void UseFaded(in DrawQueue.Item item, float leastPlain)
    {
        if (item.IsOpening && view.Camera.Subject is { } subject)
        {
            ShaderProgram program = Use(item, SurfaceFeatures.Opening);
            program.Set("uSubject", new Vector4(subject.Middle - view.Eye, subject.Reach));
            program.Set("uLeastPlain", leastPlain);
        }
        else
        {
            Use(item);
        }
    }

    private ShaderProgram Use(in DrawQueue.Item item, SurfaceFeatures more)
    {
        MaterialLook look = item.Look;
        bool isWater = (look.Features & SurfaceFeatures.Water) != 0;
        uint shores = isWater ? bed.TextureFor(world.Grounds) : 0;
        more |= shores != 0 ? SurfaceFeatures.Shores : SurfaceFeatures.None;
        SetSides(look.IsTwoSided);
        if (look.IsTransparent)
        {
            // Comes before the shader: the library ends its own drawing here, and forgets what was in use.
            Rlgl.SetBlendMode((look.Features & SurfaceFeatures.Additive) != 0 ? BlendMode.AlphaPremultiply : BlendMode.Alpha);
        }

        UInt128 reaching = (look.Features & SurfaceFeatures.Lit) != 0 ? item.Lamps : 0;
        SurfaceFeatures sunken = item.WaterLevel == null ? SurfaceFeatures.None : SurfaceFeatures.Sunken;
        ShaderProgram program = UseProgram(look.Features | lamps.FeaturesFor(reaching) | sunken | more, item.IsSkinned);
        if (reaching != 0)
        {
            lamps.Describe(program, reaching);
        }

        if (item.WaterLevel is { } level)
        {
            program.Set("uWaterLevel", level - view.Eye.Y);
        }

        program.Set("uTextureArea", shores != 0 ? bed.Area : look.TextureArea);
        program.Set("uGlow", look.Glow);
        program.Set("uRoughness", look.Roughness);
        Rlgl.EnableTexture(shores != 0 ? shores : textures.Get(look.Texture));
        if (isWater)
        {
            program.Set("uSkyColour", light.Sky);
            program.Set("uTime", light.Time);
        }

        if ((look.Features & SurfaceFeatures.Ways) != 0)
        {
            program.Set("uWayColour", look.WayColour);
        }

        if ((look.Features & SurfaceFeatures.Dissolve) != 0)
        {
            program.Set("uDissolveAmount", look.DissolveAmount);
            program.Set("uDissolveColour", look.DissolveColour);
            program.SetSlot("uDissolveTexture", DissolveSlot);
            Rlgl.ActiveTextureSlot(DissolveSlot);
            Rlgl.EnableTexture(textures.Get(look.DissolveTexture ?? holes));
            Rlgl.ActiveTextureSlot(0);
        }

        return program;
    }

    /// <summary>The line around a thing instead of the thing itself. The floor would hide its lower part, so it comes nearer.</summary>
    public void UseLine(in DrawQueue.Item item) => UseLine(item, 3f);

    /// <summary>Where the line is in truth.</summary>
    public void UseDepthOfLine(in DrawQueue.Item item) => UseLine(item, 0f);

    /// <summary>So far behind what one looks through that only the line round the whole is left, and none across it.</summary>
    public void UseLineOfFaded(in DrawQueue.Item item) => UseLine(item, -20f);

    private void UseLine(in DrawQueue.Item item, float nearer)
    {
        SetSides(both: false);
        ShaderProgram program = UseProgram(SurfaceFeatures.Outline, item.IsSkinned);
        program.Set("uOutlineWidth", item.Look.OutlineWidth);
        program.Set("uOutlineNearer", nearer);
        program.Set("uOutlineColour", item.Look.OutlineColour);
    }

    public void Dispose()
    {
        programs?.Dispose();
        bed.Dispose();
    }

    private static void SetSides(bool both)
    {
        if (both)
        {
            Rlgl.DisableBackfaceCulling();
        }
        else
        {
            Rlgl.EnableBackfaceCulling();
        }
    }

    private ShaderProgram UseProgram(SurfaceFeatures features, bool isSkinned) =>
        Programs.Use(isSkinned ? features | SurfaceFeatures.Skinned : features);

    private void DescribeView(ShaderProgram program)
    {
        light.DescribeAir(program, view);
        program.Set("uViewProjection", view.FromEye);
        shadow!.Describe(program);
        program.Set("uSkyLight", light.SkyLight);
        program.Set("uGroundLight", light.GroundLight);
        program.SetSlot("uTexture", 0);
        skins.Bind(program);
    }
}
