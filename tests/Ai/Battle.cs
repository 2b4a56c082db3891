using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two sides of guards among walls who fight without end: whoever falls begins anew at home.</summary>
internal sealed class Battle
{
    private readonly List<Fighter> fighters = [];

    public Battle(Scene scene, int oneSide)
    {
        for (int i = 0; i < oneSide * 2; i++)
        {
            var home = new Vector3((i / 2 * 2.5f) - (oneSide * 1.25f), 0f, i % 2 == 0 ? -17f : 17f);
            SceneObject guard = scene.Copy(scene.Templates.Find("guard")!, home, Quaternion.Identity);
            guard.Get<characterFactionManager>()!.factionName = i % 2 == 0 ? "Enemy" : "Friend";
            guard.Get<findObjectivesSystem>()!.followPartnerOnTrigger = false;
            fighters.Add(guard.Add<Fighter>(fighter => fighter.Home = home));
        }
    }

    public int Deaths => fighters.Sum(fighter => fighter.Deaths);

    /// <summary>The longest time in which anybody wanted to go somewhere and got nowhere.</summary>
    public float LongestStandstill => fighters.Max(fighter => fighter.LongestStandstill);

    /// <summary>Fists for a guard, and the field behind the enemy as his goal.</summary>
    private sealed class Fighter : Component
    {
        private Transform? front;
        private Vector3 place;
        private float placeSince;
        private float nextStrike;
        private float fellAt;

        public Vector3 Home { get; set; }

        public int Deaths { get; private set; }

        public float LongestStandstill { get; private set; }

        private findObjectivesSystem Brain => field ??= Get<findObjectivesSystem>()!;

        private AINavMesh Navigation => field ??= Get<AINavMesh>()!;

        private health Health => field ??= Get<health>()!;

        public void AIMeleeAttack()
        {
            if (Time.Now >= nextStrike && Brain.enemyToShoot is { } enemy && enemy.IsAlive())
            {
                nextStrike = Time.Now + 0.7f;
                applyDamage.checkHealth(Object, enemy, 20f, Transform.Forward, enemy.Transform.Position, Object, damageConstant: true, searchClosestWeakSpot: false);
            }
        }

        protected internal override void OnFrame()
        {
            if (Health.isDead())
            {
                Fall();
                return;
            }

            if (!Brain.onSpotted && !Navigation.currentTarget.IsAlive())
            {
                front ??= Scene.Create("Front").Transform;
                front.Position = Home with { Z = -MathF.Sign(Transform.Position.Z) * 16f };
                Navigation.setTarget(front);
                Navigation.setTargetType(isFriendly: false, isObject: true);
            }

            Watch();
        }

        private void Fall()
        {
            if (fellAt == 0f)
            {
                Deaths++;
                fellAt = Time.Now;
            }
            else if (Time.Now > fellAt + 1f)
            {
                fellAt = 0f;
                Transform.Position = Home;
                Health.resurrect();
                Get<characterFactionManager>()!.factionManager!.addCharacterToList(Get<characterFactionManager>()!);
                Navigation.pauseAI(false);
                Brain.pauseAction(false);
                Brain.searchEnemiesAround();
                (place, placeSince) = (Home, Time.Now);
            }
        }

        private void Watch()
        {
            if (Navigation.agent!.WantedVelocity == Vector3.Zero || Vector3.Distance(place, Transform.Position) > 0.4f)
            {
                (place, placeSince) = (Transform.Position, Time.Now);
            }

            LongestStandstill = MathF.Max(LongestStandstill, Time.Now - placeSince);
        }
    }
}
