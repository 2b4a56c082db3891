/*
 * Checks that the steps and the way a figure goes fit together: its speed matches the clip, a
 * planted foot doesn't slide, and changes of posture keep the toes above the ground. The figure
 * moves by root motion alone, so its position and its bones are what the animator made of the
 * parameters. A first run lets the blending settle before anything is measured.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class LocomotionTests
{
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(0.5f, 1.5f)]
    [InlineData(1f, 4f)]
    [InlineData(2f, 6.5f)]
    public void TheFigureCoversTheGroundAsFastAsItsClip(float forward, float speed)
    {
        using var figure = new Figure();
        figure.Animator.SetFloat("Forward", forward);
        figure.Game.Run(1);
        Vector3 start = figure.Position;
        figure.Game.Run(4);
        // The average over four seconds may be off by 2 percent, which is 0.03 at 1.5; the tiny
        // rest is for the case of speed 0.
        Assert.Equal(speed, (figure.Position - start).Length() / 4f, (0.02f * speed) + 1e-6f);
    }

    /// <summary>Also between the places of the clips, where walk and run are mixed, on a figure of another build, and on giants.</summary>
    [Theory]
    [InlineData("explorer", 0.2f, 0f)]
    [InlineData("explorer", 0.5f, 0f)]
    [InlineData("explorer", 0.7f, 0f)]
    [InlineData("explorer", 1f, 0f)]
    [InlineData("explorer", 1.5f, 0f)]
    [InlineData("explorer", 0.6f, 0.5f)]
    [InlineData("guard", 0.5f, 0f)]
    [InlineData("guard", 0.8f, 0f)]
    [InlineData("explorer", 1f, 0f, 2f)]
    public void APlantedFootStaysWhereItIs(string model, float forward, float turn, float scale = 1f)
    {
        using var figure = new Figure(model);
        figure.Object.Transform.LocalScale = new Vector3(scale);
        figure.Animator.SetFloat("Forward", forward);
        figure.Animator.SetFloat("Turn", turn);
        figure.Game.Run(1);

        // The left foot bears from the start of each round on, as long as it does in all the clips that are mixed.
        List<HumanClip> clips = [];
        figure.Animator.GetClips(0, clips);
        // The smallest share among the mixed gaits: clips whose foot bears for 0.6 of 1 second and
        // 0.3 of 0.6 seconds give 0.5. Later in the round one of them already lifts the foot.
        float bears = clips.Where(clip => clip.IsGait).Min(clip => clip.LeftFoot[0].To / clip.Length);
        var stands = new List<Vector3>();
        int steps = 0;
        for (int i = 0; i < 200; i++)
        {
            // The time counts rounds as well; the remainder is the place within the present one,
            // so 3.25 becomes 0.25.
            float shown = figure.Animator.NormalizedTime() % 1f;
            figure.Game.Frames(1);
            if (shown < bears)
            {
                stands.Add(figure.Place(HumanBone.LeftToes) with { Y = 0f });
            }
            else if (stands.Count > 0)
            {
                // The largest distance between any two places of one stand, so a slow drift is
                // found as well as a jerk. The limit grows with the figure.
                float slide = stands.Max(a => stands.Max(b => Vector3.Distance(a, b)));
                Assert.True(slide < 0.02f * scale, $"the foot slides {slide * 1000f:0} mm");
                steps++;
                stands.Clear();
            }
        }

        // Without this the test would pass for a figure that never finished a step.
        Assert.InRange(steps, 3, 10);
    }

    [Fact]
    public void NoChangeOfPosturePushesTheFeetIntoTheGround()
    {
        using var figure = new Figure("guard");
        figure.Game.Run(0.5);
        // The height of the toes while standing at ease serves as the ground, since the toe bone
        // lies at a height that depends on the model.
        float ground = figure.Place(HumanBone.LeftToes).Y;
        for (int i = 0; i < 200; i++)
        {
            // Changes every 25 frames, in the first half on the spot and in the second while
            // walking.
            figure.Animator.SetBool("Crouch", i % 50 < 25);
            figure.Animator.SetFloat("Forward", i < 100 ? 0f : 1f, 0.1f, 0.02f);
            figure.Game.Frames(1);
            // Only sinking is limited; the toes may rise as far as a step takes them.
            Assert.True(figure.Place(HumanBone.LeftToes).Y > ground - 0.01f, $"{figure.Place(HumanBone.LeftToes).Y - ground} m");
            Assert.True(figure.Place(HumanBone.RightToes).Y > ground - 0.01f, $"{figure.Place(HumanBone.RightToes).Y - ground} m");
        }
    }
}
