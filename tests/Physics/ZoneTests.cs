/*
 * Puts crates into zones of a running scene and checks whom the zone reports as entering, leaving
 * and still inside. Fill gives many of the tests the same start: a guestBook on a zone, one crate
 * in it and two frames gone by, so their text begins with "+Crate". The guestBook writes each
 * callback of Zone as a word, and the words are compared as one string, so order and repetition
 * count too. Where physics has to notice a change the tests run frames first; where switching must
 * act at once they compare without one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Zones know who stands in them, however they came and went.</summary>
public sealed class ZoneTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    /// <summary>
    /// Only the first way moves the crate. The other three end its presence where it stands, so a
    /// zone that looked at movement alone would keep it.
    /// </summary>
    public static TheoryData<string, Action<Rigidbody>> WaysOut => new()
    {
        { "walks out", static crate => crate.Transform.Position = new Vector3(50f, 0f, 0f) },
        { "destroyed", static crate => crate.Object.Destroy() },
        { "switched off", static crate => crate.Object.SetActive(false) },
        { "collider off", static crate => crate.Get<Collider>()!.Enabled = false },
    };

    [Theory]
    [MemberData(nameof(WaysOut))]
    public void WhoeverIsGoneHasLeft(string way, Action<Rigidbody> goOut)
    {
        (guestBook book, Rigidbody first) = Fill();
        // At x = 1 the second crate shares the zone with the first, so the first leave must not
        // empty it.
        Rigidbody second = Scene.Crate(new Vector3(1f, 0f, 0f), name: "Second");
        second.UseGravity = false;
        game.Frames(2);
        goOut(first);
        game.Frames(2);
        goOut(second);
        game.Frames(2);
        // The minus signs carry no name because the one who left may be destroyed. "empty" comes
        // once, after the second leave, as Second was still inside at the first.
        Assert.Equal("+Crate +Second - - empty", string.Join(' ', book.Lines));
        Assert.True(book.Inside.IsEmpty, way);
    }

    /// <summary>The ground hears of each step that somebody walks on it.</summary>
    [Fact]
    public void ComingAndGoingAllocatesNothing()
    {
        TriggerEvents zone = Scene.Zone(Vector3.Zero, new Vector3(6f)).Object.Add<TriggerEvents>();
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        // Holds the smallest amount that any round allocated. The loop stops at the first round
        // that costs nothing, so one-time costs of early rounds are forgiven, while a cost that
        // comes back in each of the 200 rounds keeps this above 0 and fails the test.
        long least = long.MaxValue;
        for (int i = 0; i < 200 && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            crate.Transform.Position = new Vector3(50f, 0f, 0f);
            game.Frames(2);
            // Read while the crate is away, but asserted only after the measurement, since the
            // assertion may allocate memory itself.
            int left = zone.Inside.Length;
            crate.Transform.Position = Vector3.Zero;
            game.Frames(2);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
            Assert.Equal((0, 1), (left, zone.Inside.Length));
        }

        Assert.Equal(0, least);
    }

    /// <summary>It goes through its list while that changes.</summary>
    [Fact]
    public void AZoneMissesNobodyOfThoseWhoVanishTogether()
    {
        (guestBook book, Rigidbody first) = Fill();
        // With the crate from Fill at x = 0 the new ones at 1, 2 and -1 make four, all within the
        // zone, so all four leaves fall due together.
        Rigidbody[] crates = [first, .. new[] { 1f, 2f, -1f }.Select(x => Scene.Crate(new Vector3(x, 0f, 0f), name: $"{x}"))];
        Array.ForEach(crates, static crate => crate.UseGravity = false);
        // The crates are switched on again at the end of a round, and the count of 4 at the start
        // of the next round proves that they were found again.
        for (int round = 0; round < 3; round++)
        {
            game.Frames(2);
            Assert.Equal(4, book.Inside.Length);
            Array.ForEach(crates, static crate => crate.Object.SetActive(false));
            game.Frames(2);
            Assert.Equal(0, book.Inside.Length);
            Array.ForEach(crates, static crate => crate.Object.SetActive(true));
        }
    }

    [Fact]
    public void AZoneThatIsSwitchedOffLetsEverybodyGoAndFindsThemAgain()
    {
        (guestBook book, Rigidbody crate) = Fill();
        book.Enabled = false;
        // No frame runs between the switch and this check: disabling the zone must itself report
        // the leave and the emptying. Enabling it must likewise find the crate again at once.
        Assert.Equal("+Crate - empty", book.Text);
        book.Enabled = true;
        Assert.Equal("+Crate - empty +Crate", book.Text);
        book.Object.SetActive(false);
        Assert.Equal("+Crate - empty +Crate - empty", book.Text);
        // The crate goes while the zone's object is inactive. Afterwards only the number inside is
        // checked, not the text, so it does not matter here whether the zone reports anything on
        // the way.
        crate.Transform.Position = new Vector3(50f, 0f, 0f);
        book.Object.SetActive(true);
        game.Frames(2);
        Assert.True(book.Inside.IsEmpty);
    }

    /// <summary>A door that is locked at first, with somebody before it.</summary>
    [Fact]
    public void AZoneThatIsSwitchedOnLaterStartsBeforeItHearsWhoIsThere()
    {
        guestBook book = Scene.Zone(Vector3.Zero, new Vector3(6f)).Object.Add<guestBook>(static book => book.Enabled = false);
        Scene.Crate(Vector3.Zero).UseGravity = false;
        game.Frames(2);
        // Set only after two frames have passed. That "start" still appears in the text shows that
        // OnStart had not run while the book was disabled.
        book.Started = () => book.Lines.Add("start");
        book.Enabled = true;
        game.Frames(2);
        Assert.Equal("start +Crate", book.Text);
    }

    [Fact]
    public void AZoneThatClosesWhenSomebodyLeavesTellsOfEachLeaveOnce()
    {
        (guestBook book, Rigidbody crate) = Fill();
        Rigidbody second = Scene.Crate(new Vector3(1f, 0f, 0f), name: "Second");
        second.UseGravity = false;
        game.Frames(2);
        // Disables the zone from within its own leave callback, so the second crate is let go
        // while the first leave is still being reported. Both paths could report it, yet the text
        // may hold just two minus signs and one "empty".
        book.Left = () => book.Enabled = false;
        // No frame runs between the two calls, so the zone has both losses to deal with in the
        // same step.
        crate.Object.Destroy();
        second.Object.Destroy();
        game.Frames(2);
        Assert.Equal("+Crate +Second - - empty", book.Text);
    }

    /// <summary>A runner takes hands and feet out of a station in one step, and it puts out its button behind him.</summary>
    [Theory]
    [InlineData("him")]
    [InlineData("him for a moment")]
    [InlineData("the other zone")]
    public void WhoLeavesIsGoneWhateverIsSwitchedOffInTheSameStep(string what)
    {
        (guestBook first, Rigidbody crate) = Fill();
        guestBook second = Scene.Zone(Vector3.Zero, new Vector3(5f)).Object.Add<guestBook>();
        game.Frames(2);
        // Each zone disturbs the other when it is left. Whichever hears of the leave first, the
        // other one has its collider or its visitor changed before its own turn, so the test does
        // not depend on their order.
        first.Left = () => SwitchOff(second);
        second.Left = () => SwitchOff(first);
        crate.Transform.Position = new Vector3(50f, 0f, 0f);
        game.Frames(2);
        Assert.Equal("+Crate - empty", first.Text);
        Assert.Equal("+Crate - empty", second.Text);

        void SwitchOff(guestBook other)
        {
            Collider collider = (what == "the other zone" ? other.Get<Collider>() : crate.Get<Collider>())!;
            collider.Enabled = false;
            // True only for "him for a moment", where the crate's collider goes off and on within
            // the callback. In the other two cases it stays off.
            collider.Enabled = what == "him for a moment";
        }
    }

    [Fact]
    public void WhoHasManyCollidersIsOneVisitor()
    {
        (guestBook book, Rigidbody crate) = Fill();
        BoxCollider arm = Scene.Wall(new Vector3(0f, 1f, 0f), Vector3.One, "Arm");
        // As a child of the crate the arm adds a second collider to the same body. Neither its
        // arrival nor its destruction may add a line while the crate's own collider stays inside.
        arm.Transform.Parent = crate.Transform;
        game.Frames(2);
        arm.Object.Destroy();
        game.Frames(2);
        Assert.Equal("+Crate", book.Text);

        // Switched off and on between two steps it has not been away.
        crate.Get<Collider>()!.Enabled = false;
        crate.Get<Collider>()!.Enabled = true;
        game.Frames(2);
        Assert.Equal("+Crate", book.Text);
    }

    [Fact]
    public void TheMoonGardenLetsGoWhenItIsSwitchedOff()
    {
        using var room = TestGame.Load("things-to-use");
        playerController player = room.Get<playerController>("Game/Players/Player 1/Character");
        float usual = player.gravityMultiplier;
        player.Transform.Position = room["Ring"].Transform.Position;
        room.Run(0.5);
        Assert.NotEqual(usual, player.gravityMultiplier);
        // No frame runs before the last check, so switching the zone off must itself put the old
        // multiplier back.
        room.Scene.Find<lowGravityZone>()!.Object.SetActive(false);
        Assert.Equal(usual, player.gravityMultiplier);
    }

    /// <summary>Whoever teleports or rides a zipline comes in as a trigger, and is there as soon as he is himself again.</summary>
    [Fact]
    public void WhoComesInAsATriggerIsAVisitorOnceHeIsSolid()
    {
        (guestBook book, Rigidbody crate) = Fill();
        book.Object.Add<doorman>();
        Rigidbody ghost = Scene.Crate(new Vector3(20f, 0f, 0f), name: "Ghost");
        ghost.UseGravity = false;
        Collider body = ghost.Get<Collider>()!;
        body.IsTrigger = true;
        game.Frames(2);
        ghost.Transform.Position = new Vector3(1f, 1f, 0f);
        game.Frames(2);
        Assert.Equal("+Crate", book.Text);
        // The ghost already stands inside and does not move. Becoming solid is all that happens,
        // and that must count as coming in.
        body.IsTrigger = false;
        game.Frames(2);
        Assert.Equal("+Crate +Ghost", book.Text);

        // Back again and out as a trigger: he stays a visitor until he is gone.
        body.IsTrigger = true;
        crate.Transform.Position = new Vector3(50f, 0f, 0f);
        game.Frames(2);
        // Three units above the place to which the crate went, so the two are not put into each
        // other.
        ghost.Transform.Position = new Vector3(50f, 3f, 0f);
        game.Frames(2);
        Assert.Equal("+Crate +Ghost - - empty", book.Text);
    }

    /// <summary>
    /// Gravity is off so that the crate stays where it is put. The two frames let the zone notice
    /// it, so the book that comes back already holds "+Crate".
    /// </summary>
    private (guestBook Book, Rigidbody Crate) Fill()
    {
        guestBook book = Scene.Zone(Vector3.Zero, new Vector3(6f)).Object.Add<guestBook>();
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        game.Frames(2);
        return (book, crate);
    }

    /// <summary>Wants to know of everything that comes.</summary>
    private sealed class doorman : Component
    {
        /// <summary>
        /// Does nothing with the call. It only makes the zone's object have a listener for trigger
        /// entries beside the book, and even then the book must not count the ghost.
        /// </summary>
        protected internal override void OnTriggerEnter(Collider other) { }
    }

    /// <summary>Who came and who left; a name is only asked of the living.</summary>
    private sealed class guestBook : Zone<Rigidbody>
    {
        public List<string> Lines { get; } = [];

        /// <summary>
        /// Runs inside OnLeft after the "-" is written, so a test can change the scene in the
        /// middle of a leave, and whatever that causes stands later in the text.
        /// </summary>
        public Action? Left { get; set; }

        public Action? Started { get; set; }

        public string Text => string.Join(' ', Lines);

        protected internal override void OnStart() => Started?.Invoke();

        protected override void OnEntered(Rigidbody who) => Lines.Add($"+{who.Name}");

        protected override void OnLeft(Rigidbody who)
        {
            Lines.Add("-");
            Left?.Invoke();
        }

        protected override void OnEmptied() => Lines.Add("empty");
    }
}
