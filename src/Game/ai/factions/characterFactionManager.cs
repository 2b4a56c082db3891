namespace Tarnwick.Game;

/// <summary>The faction of a character, and its way to ask how it treats others.</summary>
public sealed class characterFactionManager : Component, ISavedProgress
{
    /// <summary>Metres from the middle of a body: its own half, and a step.</summary>
    private const float LineWidth = 0.5f;
    private const float BodyHeight = 1.8f;

    [NameOf<factionSystem.factionInfo>] public string factionName = "";

    /// <summary>The place of the faction in the level's list; found by the name where the two disagree.</summary>
    public int factionIndex;

    /// <summary>The one of the level unless another is named.</summary>
    public factionSystem? factionManager;

    private bool changedSides;

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public List<SceneObject> currentDetectedEnemyList { get; } = [];

    public Transform characterTransform => Transform;

    public bool isCharacterFriendly(string name) => factionManager.IsAlive() && factionManager.isCharacterFriendly(factionIndex, name);

    public bool isCharacterEnemy(string name) => factionManager.IsAlive() && factionManager.isCharacterEnemy(factionIndex, name);

    public bool isCharacterNeutral(string name) => factionManager.IsAlive() && factionManager.isCharacterNeutral(factionIndex, name);

    public bool isAttackerEnemy(string name) => factionManager.IsAlive() && factionManager.isAttackerEnemy(factionIndex, name);

    public string getFactionName() => factionName;

    /// <summary>Changes sides without telling anybody.</summary>
    public void changeCharacterToFaction([NameOf<factionSystem.factionInfo>] string factionToChange)
    {
        int index = factionManager.IsAlive() ? factionManager.factionList.FindLastIndex(faction => faction.Name == factionToChange) : -1;
        if (index >= 0)
        {
            (factionName, factionIndex, changedSides) = (factionToChange, index, true);
        }
    }

    public bool checkIfCharacterBelongsToFaction(string name, SceneObject? character) =>
        factionManager.IsAlive() && factionManager.checkIfCharacterBelongsToFaction(name, character);

    /// <summary>Whether anybody at all is after this character.</summary>
    public bool isCharacterDetectedAsEnemyByOtherFaction(SceneObject? characterToCheck) =>
        factionManager.IsAlive() && factionManager.isCharacterDetectedAsEnemyByOtherFaction(characterToCheck);

    public void alertFactionOnSpotted(float alertCloseFactionRadius, SceneObject? target, Vector3 alertPosition) =>
        factionManager.OrNull()?.alertFactionOnSpotted(factionIndex, alertCloseFactionRadius, target, alertPosition);

    public void alertFaction(SceneObject? target) => Object.Send("enemyAlert", target);

    public void checkCharactersAround() => Object.Send("checkCharactersAroundAI");

    public void addDetectedEnemyFromFaction(SceneObject enemy)
    {
        if (!currentDetectedEnemyList.Contains(enemy))
        {
            currentDetectedEnemyList.Add(enemy);
        }
    }

    public void removeDetectedEnemyFromFaction(SceneObject enemy) => currentDetectedEnemyList.Remove(enemy);

    public void clearDetectedEnemyFromFaction() => currentDetectedEnemyList.Clear();

    /// <summary>
    /// The dead, the sleeping and a turret in a player's hands are after nobody, though they still know whom they were after.
    /// </summary>
    internal bool isAlert =>
        !applyDamage.checkIfDead(Object) && Get<health>() is not { sedateActive: true } && Get<manageAITarget>() is not { paused: true };

    /// <summary>Whether a shot along this line might hit a friend, who isn't quite where he was a moment ago.</summary>
    /// <param name="from">The shooter's eyes.</param>
    /// <param name="to">What he aims at.</param>
    /// <param name="size">How far that reaches to all sides: friends beside a car are in the line, too.</param>
    /// <param name="spread">Degrees by which his shots stray.</param>
    internal bool hasFriendInLine(Vector3 from, Vector3 to, float size, float spread)
    {
        if (!factionManager.IsAlive())
        {
            return false;
        }

        float length = Vector3.Distance(from, to) + size, slope = MathF.Tan(spread * Maths.DegreesToRadians);
        Vector3 way = (to - from).Normalized();
        foreach (characterFactionManager other in factionManager.characterFactionManagerList)
        {
            if (other != this && other.IsAlive() && other.Object.IsActive && isCharacterFriendly(other.factionName)
                && isNear(other.Transform, from, way, length, slope)
                && !applyDamage.checkIfDead(other.Object) && !applyDamage.letsShotPass(other.Object, Object))
            {
                return true;
            }
        }

        return false;
    }

    private static bool isNear(Transform body, Vector3 from, Vector3 way, float length, float slope)
    {
        float along = Vector3.Dot(body.Position - from, way);
        Vector3 aside = from + (way * along) - body.Position;
        aside -= body.Up * Maths.Clamp(Vector3.Dot(aside, body.Up), 0f, BodyHeight);
        return along > 0f && along < length && aside.Length() < LineWidth + (along * slope);
    }

    /// <summary>For the character's death: nobody asks or alerts it any more.</summary>
    public void removeCharacterDeadFromFaction()
    {
        clearDetectedEnemyFromFaction();
        factionManager.OrNull()?.removeCharacterToList(this);
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (changedSides)
        {
            kept.put("faction", factionName);
        }
    }

    void ISavedProgress.read(savedValues kept) => (factionName, changedSides) = (kept.text("faction"), true);

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!factionManager.IsAlive())
        {
            factionManager = Scene.Find<factionSystem>();
        }

        if (!factionManager.IsAlive())
        {
            return;
        }

        int index = factionManager.indexOf(factionName);
        if (index < 0)
        {
            Scene.Log.Error($"{Object.Path}: the level has no faction \"{factionName}\"");
        }
        else if (factionIndex < 0 || factionIndex >= factionManager.factionList.Count
            || factionManager.factionList[factionIndex].Name != factionName)
        {
            factionIndex = index;
        }

        factionManager.addCharacterToList(this);
    }

    protected override void OnDestroy() => removeCharacterDeadFromFaction();
}
