/*
 * Feeds the glitch shader anew for each picture. OnPicture passes the strengths on, then lets
 * shiftColours, flip and tear roll their random values. The first two roll when a timer runs out,
 * and the material keeps what they wrote until the next time; tear rolls in each picture. A
 * strength of 0 puts the colour radius and the flips back to rest at once.
 */
namespace Tarnwick.Game;

/// <summary>On a camera: its picture tears, flips and loses its colours, as strongly as told.</summary>
public sealed class GlitchEffect : ImageEffect
{
    public Texture? displacementMap;

    /// <summary>How often and how far the picture tears, flips, and shifts its colours: 0 is never, 1 is strong.</summary>
    public float intensity;
    public float flipIntensity;
    public float colorIntensity;

    private float scale = 1f;
    private timer flicker = new(0.5f);
    private timer glitchup = new(0.05f);
    private timer glitchdown = new(0.05f);

    protected override void OnCreate()
    {
        Material ??= new Material(Shader.Glitch);
        // At rest flip_down is 1, not 0. flip may write nothing until its timer first runs out, so
        // the value has to be there already.
        Material.SetFloat("flip_down", 1f);
    }

    protected override void OnPicture(Material material)
    {
        material.SetFloat("_Intensity", intensity);
        material.SetFloat("_ColorIntensity", colorIntensity);
        material.SetTexture("_DispTex", displacementMap);
        shiftColours(material);
        flip(material, ref glitchup, "flip_up", isUp: true);
        flip(material, ref glitchdown, "flip_down", isUp: false);
        tear(material);
    }

    private void shiftColours(Material material)
    {
        if (colorIntensity == 0f)
        {
            material.SetFloat("filterRadius", 0f);
        }
        else if (flicker.isOver(Time.Delta * colorIntensity))
        {
            flicker.start(Scene.Random.Range(0f, 1f));
            material.SetFloat("filterRadius", Scene.Random.Range(-3f, 3f) * colorIntensity);
            Quaternion turn = Rotation.AngleAxis(colorIntensity * Scene.Random.Range(0, 360), Vector3.UnitZ);
            material.SetVector("direction", new Vector4(turn.Rotate(Vector3.One), 0f));
        }
    }

    /// <summary>
    /// The timer is a struct and comes by ref, or the time it has counted would be lost with a
    /// copy. With flipIntensity 0.5, a roll flips in 5 of 100 cases; a part of 0.2 is then written
    /// as 0.2 for up and as 0.8 for down.
    /// </summary>
    private void flip(Material material, ref timer timer, string name, bool isUp)
    {
        float none = isUp ? 0f : 1f;
        if (flipIntensity == 0f)
        {
            material.SetFloat(name, none);
        }
        else if (timer.isOver(Time.Delta * flipIntensity))
        {
            timer.start(Scene.Random.Range(0f, 1f) * 0.1f);
            bool flips = Scene.Random.Range(0f, 1f) < flipIntensity * 0.1f;
            float part = flips ? Scene.Random.Range(0f, 1f) * flipIntensity : 0f;
            material.SetFloat(name, isUp ? part : 1f - part);
        }
    }

    private void tear(Material material)
    {
        bool tears = Scene.Random.Range(0f, 1f) < intensity * 0.05f;
        // A tear displaces one picture only, but its scale stays until the next tear.
        scale = tears ? 1f - (Scene.Random.Range(0f, 1f) * intensity) : scale;
        material.SetFloat("displace", tears ? Scene.Random.Range(0f, 1f) * intensity : 0f);
        material.SetFloat("scale", scale);
    }

    private struct timer(float limit)
    {
        private float limit = limit;
        private float passed;

        public bool isOver(float more) => (passed += more) > limit;

        public void start(float newLimit) => (limit, passed) = (newLimit, 0f);
    }
}
