namespace Tarnwick.Desktop;

/// <summary>A sound on its way to the loudspeakers.</summary>
internal sealed class Track(SampledSound sound)
{
    /// <summary>Change for each sample when a sound is held, let go or cut off: 6 thousandths of a second, which hides the click.</summary>
    private const float FadeStep = 1f / 256f;

    private double position;
    private double step;
    private float fade = 1f;
    private float left;
    private float right;
    private bool isFresh = true;

    /// <summary>0 holds the sound where it is.</summary>
    public float Pitch { get; set; }

    public float Left { get; set; }

    public float Right { get; set; }

    public bool Loops { get; set; }

    public bool HasEnded { get; private set; }

    public bool IsSilent => HasEnded || (Pitch <= 0f && fade <= 0f);

    public void Jump(float seconds)
    {
        position = seconds * sound.Rate;
        HasEnded = false;
    }

    /// <summary>Adds itself to pairs of left and right. Loudness glides over the whole stretch, since sudden steps click.</summary>
    public void AddTo(Span<float> output, int rate)
    {
        if (isFresh)
        {
            (left, right, isFresh) = (Left, Right, false);
        }

        int count = output.Length / 2;
        float leftStep = (Left - left) / count, rightStep = (Right - right) / count;
        step = Pitch > 0f ? Pitch * sound.Rate / (double)rate : step;
        PassEnd();
        for (int i = 0; i < count && !IsSilent; i++)
        {
            (float a, float b) = sound.At(position, Loops);
            fade = Math.Clamp(fade + (Pitch > 0f ? FadeStep : -FadeStep), 0f, 1f);
            left += leftStep;
            right += rightStep;
            output[i * 2] += a * left * fade;
            output[(i * 2) + 1] += b * right * fade;
            position += step;
            PassEnd();
        }

        (left, right) = (Left, Right);
    }

    /// <summary>Who jumps may land behind the last sample, too: files say only roughly how long they are.</summary>
    private void PassEnd()
    {
        if (position >= sound.Length)
        {
            position %= sound.Length;
            HasEnded = !Loops;
        }
    }
}
