namespace Tarnwick.Tests;

public class ClipTests
{
    private const float Frame = 1 / 30f;
    private static readonly ClipFile Clips = new();

    public static TheoryData<string> All => [.. Clips.Names];

    [Fact]
    public void TheIndexTellsOfEveryClip()
    {
        Assert.Equal(Clips.Names.Order(), Clips.Index.Select(c => c.Name).Order());
        Assert.All(Clips.Index, c => Assert.Equal(Clips.Length(c.Name), c.Length, 0.002f));
    }

    [Theory]
    [MemberData(nameof(All))]
    public void AFootOnTheGroundStaysWhereItIs(string name)
    {
        ClipFile.Entry clip = Clips.Index.Single(c => c.Name == name);
        foreach ((string bone, float[][] spans) in new[] { ("LeftToes", clip.Left), ("RightToes", clip.Right) })
        {
            foreach (float[] span in spans)
            {
                Vector2 min = new(float.MaxValue), max = new(float.MinValue);
                // Between the frames too, where the clip is only a blend of its neighbours.
                for (float time = span[0]; time <= span[1] + 0.0001f; time += Frame / 3)
                {
                    Vector3 place = Clips.Place(name, bone, time);
                    min = Vector2.Min(min, new(place.X, place.Z));
                    max = Vector2.Max(max, new(place.X, place.Z));
                }

                Assert.True((max - min).Length() < 0.02f, $"{bone} slides {(max - min).Length():0.000} m from {span[0]} to {span[1]}");
            }
        }
    }

    [Theory]
    [MemberData(nameof(All))]
    public void JointsBendTheWayTheyCan(string name)
    {
        for (float time = 0f; time <= Clips.Length(name); time += Frame)
        {
            foreach (string side in new[] { "Left", "Right" })
            {
                // The lower leg may only fold back, the forearm only forward, both seen in the frame of the bone above.
                var shin = Vector3.Transform(-Vector3.UnitY, Clips.Local(name, side + "LowerLeg", time));
                Assert.True(shin.Z < 0.035f, $"{side} knee bends forward at {time:0.00}: {shin}");
                Vector3 outward = side == "Left" ? Vector3.UnitX : -Vector3.UnitX;
                var forearm = Vector3.Transform(outward, Clips.Local(name, side + "LowerArm", time));
                Assert.True(forearm.Z > -0.035f, $"{side} elbow bends back at {time:0.00}: {forearm}");
            }
        }
    }

    [Theory]
    [MemberData(nameof(All))]
    public void LoopsCloseAndNothingJumps(string name)
    {
        string[] bones = ["Hips", "Chest", "Head", "LeftHand", "RightHand", "LeftFoot", "RightFoot"];
        ClipFile.Entry clip = Clips.Index.Single(c => c.Name == name);
        foreach (string bone in bones)
        {
            Vector3 Pose(float time) => Clips.Place(name, bone, time) - Clips.Place(name, "Root", time);
            Vector3 last = Pose(0);
            if (clip.Loop)
            {
                var turn = Quaternion.Conjugate(Clips.Local(name, "Root", clip.Length));
                Assert.True((Vector3.Transform(Pose(clip.Length), turn) - last).Length() < 0.002f, $"{bone} isn't back at its start");
            }

            for (float time = Frame; time <= clip.Length; time += Frame)
            {
                Vector3 now = Pose(time);
                // The hand of a sprinter is the fastest thing there is, at some 12 m/s. This also catches what isn't a number.
                Assert.True((now - last).Length() < 14 * Frame, $"{bone} jumps from {last} to {now} at {time:0.00}");
                last = now;
            }
        }
    }

    [Theory]
    [InlineData("hold-on-ledge")]
    [InlineData("hang")]
    [InlineData("climb-ledge")]
    public void AClimberStaysOutsideTheWall(string name)
    {
        // The wall begins 0.30 m ahead of where the clip starts and ends 2.08 m above.
        for (float time = 0f; time <= Clips.Length(name); time += Frame)
        {
            foreach (string bone in new[] { "LeftLowerLeg", "RightLowerLeg", "LeftToes",
                "RightToes", "Hips", "Head", "LeftLowerArm", "RightLowerArm" })
            {
                Vector3 place = Clips.Place(name, bone, time);
                Assert.True(place.Y > 2.03f || place.Z < 0.30f, $"{bone} is in the wall at {time:0.00}: {place}");
            }
        }
    }

    /// <summary>Who sits has the feet below the seat.</summary>
    public static TheoryData<string> OnTheGround => [.. Clips.Names.Where(static name => name != "sit")];

    [Theory]
    [MemberData(nameof(OnTheGround))]
    public void NoLimbSinksIntoTheGround(string name)
    {
        // Who sits has his feet below the seat.
        float ground = name == "sit" ? -0.25f : 0f;
        for (float time = 0f; time <= Clips.Length(name); time += Frame)
        {
            foreach (string side in new[] { "Left", "Right" })
            {
                // Half the thickness of the limb around each joint, less a little that cloth and flesh give way.
                foreach ((string bone, float thick) in new[] { ("Toes", 0.022f), ("Foot", 0.04f),
                    ("LowerLeg", 0.045f), ("Hand", 0.02f), ("LowerArm", 0.03f) })
                {
                    float height = Clips.Place(name, side + bone, time).Y - ground;
                    Assert.True(height > thick, $"{side}{bone} is only {height:0.000} m high at {time:0.00}");
                }
            }
        }
    }
}
