/*
 * Stages an endless fight between two factions and keeps score of it. The constructor sends guards
 * in pairs to opposite ends, and each gets a Fighter that runs every frame. A Fighter adds to the
 * counters of the Battle they share: health lost, deaths, and time stuck. When he has lain dead
 * for a second he has Battle.Send put a successor at his own home, so the sides keep their
 * numbers.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two sides of guards among walls who fight without end: for whoever falls another one comes.</summary>
internal sealed class Battle
{
    private readonly Scene scene;
    private readonly string template;

    public Battle(Scene scene, int oneSide, string template)
    {
        this.scene = scene;
        this.template = template;
        for (int i = 0; i < oneSide * 2; i++)
        {
            // Even numbers are enemies at z -17, odd ones friends at z 17. With oneSide 10, i = 4
            // and i = 5 both get x = 2 * 2.5 - 12.5 = -7.5, so they face each other.
            Send(i % 2 == 0 ? "Enemy" : "Friend", new Vector3((i / 2 * 2.5f) - (oneSide * 1.25f), 0f, i % 2 == 0 ? -17f : 17f));
        }
    }

    public int Deaths { get; private set; }

    /// <summary>How often anybody was hurt.</summary>
    public int Hits { get; private set; }

    /// <summary>The longest time in which anybody wanted to go somewhere and got nowhere.</summary>
    public float LongestStandstill { get; private set; }

    private void Send(string side, Vector3 home)
    {
        SceneObject guard = scene.Copy(scene.Templates.Find(template)!, home, Quaternion.Identity);
        guard.Get<characterFactionManager>()!.factionName = side;
        guard.Add<Fighter>(fighter => (fighter.Battle, fighter.Home) = (this, home));
    }

    /// <summary>Fists for a guard, and the field behind the enemy as his goal.</summary>
    private sealed class Fighter : Component
    {
        private Transform? front;
        private Vector3 place;
        private double placeSince;
        private double nextStrike;
        private double fellAt;
        private float strength;

        public Battle Battle { get; set; } = null!;

        public Vector3 Home { get; set; }

        private findObjectivesSystem Brain => field ??= Get<findObjectivesSystem>()!;

        private AINavMesh Navigation => field ??= Get<AINavMesh>()!;

        /// <summary>
        /// One blow takes a flat 20 health, and the next must wait 0.7 seconds however often this
        /// is called.
        /// </summary>
        public void AIMeleeAttack()
        {
            if (Time.Now >= nextStrike && Brain.enemyToShoot is { } enemy && enemy.IsAlive())
            {
                nextStrike = Time.Now + 0.7f;
                applyDamage.checkHealth(
                    Object, enemy, 20f, Transform.Forward, enemy.Transform.Position,
                    Object, damageConstant: true, searchClosestWeakSpot: false);
            }
        }

        protected internal override void OnFrame()
        {
            float left = applyDamage.getCurrentHealthAmount(Object);
            // Strength starts at 0, so the first frame counts no hit. Several blows within one
            // frame count as one, and the killing blow counts because this runs before the check
            // for death.
            Battle.Hits += left < strength ? 1 : 0;
            strength = left;
            if (Get<health>()!.dead)
            {
                Fall();
                return;
            }

            if (!Brain.onSpotted && !Navigation.currentTarget.IsAlive())
            {
                front ??= Scene.Create("Front").Transform;
                // The goal lies across the middle from where he stands now: at z -17 he is sent to
                // z 16, in the column of his home.
                front.Position = Home with { Z = -MathF.Sign(Transform.Position.Z) * 16f };
                Navigation.setTarget(front);
                Navigation.setTargetType(isFriendly: false, isObject: true);
            }

            Watch();
        }

        private void Fall()
        {
            // Zero means that he hasn't fallen yet, so a death is counted once although this runs
            // on every frame afterwards.
            if (fellAt == 0.0)
            {
                Battle.Deaths++;
                fellAt = Time.Now;
            }
            else if (Time.Now > fellAt + 1f)
            {
                Battle.Send(Get<characterFactionManager>()!.factionName, Home);
                Object.Destroy();
            }
        }

        private void Watch()
        {
            // The clock starts anew when he wants to stand or has moved more than 0.4 from the
            // remembered place. Jostling on the spot therefore still counts as standing still.
            if (Navigation.agent!.WantedVelocity == Vector3.Zero || Vector3.Distance(place, Transform.Position) > 0.4f)
            {
                (place, placeSince) = (Transform.Position, Time.Now);
            }

            Battle.LongestStandstill = MathF.Max(Battle.LongestStandstill, Time.Since(placeSince));
        }
    }
}
