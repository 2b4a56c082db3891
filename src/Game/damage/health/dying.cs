namespace Tarnwick.Game;

/// <summary>Death, what it sets off, and coming back.</summary>
public sealed class dying : ComponentPart<health>
{
    private const float ScorchReach = 200f;
    private const float ScorchHeight = 0.03f;

    /// <summary>Metres. Right from the ground on which somebody stands, nobody sees it.</summary>
    private const float AboveFeet = 0.2f;

    /// <summary>A child that lies hidden until death, and then on the ground.</summary>
    public SceneObject? scorchMarkPrefab;
    public SceneEvent deadFuncionCall = new();

    /// <summary>
    /// The message that lets the body fall: a character's template says "die" here, which is how <see cref="dyingBody.die"/> is called and
    /// the only way to it. Empty, and nobody falls.
    /// </summary>
    public string deadFuncion = "";
    public bool useExtraDeadFunctions;
    public float delayInExtraDeadFunctions;
    [SwitchedBy(nameof(useExtraDeadFunctions))] public SceneEvent extraDeadFunctionCall = new();
    public SceneEvent resurrectFunctionCall = new();

    public bool dead { get; private set; }

    /// <summary>Who or what took the last of this life.</summary>
    internal SceneObject? killer { get; private set; }

    public bool isDead() => dead;

    public void callExtraDeadFunctions() => due.after(Owner, delayInExtraDeadFunctions, nameof(extraDeadFunctionCall));

    public void resurrect()
    {
        dead = false;
        Owner.life.fill();
        Owner.bar.comeBack();
        resurrectFunctionCall.Raise();
    }

    /// <summary>Nothing is left of him that could fall.</summary>
    internal void vanish()
    {
        if (!dead)
        {
            dead = true;
            deadFuncionCall.Raise();
            if (useExtraDeadFunctions)
            {
                extraDeadFunctionCall.Raise();
            }

            List<dropPickUpSystem> gifts = [];
            Object.GetInChildren(gifts);
            gifts.ForEach(static gift => gift.dropAtOnce());
        }
    }

    /// <summary>Somebody gave a guard a last deed, and took away how his template ends his life.</summary>
    internal (string Field, string Text)? findOversight() =>
        Object.Get<AINavMesh>() == null
        || deadFuncionCall.Listeners.Any(wire => wire.Operation == nameof(AINavMesh.setAIStateToDead)) ? null
            : (nameof(deadFuncionCall), "leaves out what the template does at a death: to add to that, write { \"+\": … }");

    /// <summary>A wave has as many points as its enemies take at their deaths: with more it never ends, with fewer too soon.</summary>
    internal string? findMiscount(NameScope level)
    {
        float points = Owner.points.healthAmount;
        float taken = Object.Get<Collider>() == null ? level.FindAll<health>().Sum(enemy => enemy.death.countTaken(Owner)) : 0f;
        return taken == 0f || taken == points || (taken < points && level.FindAll<vendingMachine>().Exists(makesEnemies)) ? null
            : $"has a `healthAmount` of {points}, but the deaths that call its `{nameof(health.takeConstantDamage)}` take {taken}";

        bool makesEnemies(vendingMachine machine) => machine.objectToSpawn.OrNull()?.Get<health>()?.death.countTaken(Owner) > 0f;
    }

    internal void prepare() => scorchMarkPrefab.OrNull()?.SetActive(false);

    internal void die(Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker)
    {
        // What a hit sets off may have killed already.
        if (dead)
        {
            return;
        }

        dead = true;
        killer = attacker;
        savedDeeds.count(Owner);
        Owner.bar.removeHealthSlider();
        if (useExtraDeadFunctions)
        {
            // First, since his death may save the game.
            callExtraDeadFunctions();
        }

        deadFuncionCall.Raise();
        if (deadFuncion.Length > 0)
        {
            Object.Send("deathDirection", -fromDirection);
            Object.Send(deadFuncion, damagePos);
        }

        if (Object.Tag != "Player")
        {
            // Nobody needs to be led to the dead.
            Scene.Find<markRegister>()?.remove(Object);
        }

        if (scorchMarkPrefab.IsAlive())
        {
            layScorchMark(scorchMarkPrefab);
        }
    }

    private float countTaken(health wave) => deadFuncionCall.Listeners
        .Where(wire => wire.Operation == nameof(health.takeConstantDamage) && (wire.Target == wave || wire.Target == wave.Object))
        .Sum(static wire => wire.Argument is float points ? points : 0f);

    private void layScorchMark(SceneObject mark)
    {
        mark.SetActive(true);
        mark.Transform.SetParent(null, keepPose: true);
        if (Physics.Look(Transform.Position + (Transform.Up * AboveFeet), -Transform.Up, out RayHit hit, ScorchReach, Owner.settings.layer))
        {
            mark.Transform.Position = hit.Point + (hit.Normal * ScorchHeight);
        }
    }
}
