namespace Tarnwick.Game;

/// <summary>The factions of a level, how each treats the others, and who belongs to them.</summary>
public sealed partial class factionSystem : Component, ISavedProgress
{
    public List<factionInfo> factionList = [];

    /// <summary>Since the game began, by the names of both factions.</summary>
    private readonly Dictionary<(string Own, string Other), relationType> changes = [];

    public List<characterFactionManager> characterFactionManagerList { get; } = [];

    public bool isCharacterFriendly(int factionIndex, string factionName) =>
        factionAt(factionIndex) is { } own && (own.Name == factionName || own.relationWith(factionName)?.relation == relationType.friend);

    /// <summary>Strangers count as enemies, too.</summary>
    public bool isCharacterEnemy(int factionIndex, string factionName) =>
        factionAt(factionIndex) is { } own && own.Name != factionName
        && own.relationWith(factionName) is null or { relation: relationType.enemy };

    public bool isCharacterNeutral(int factionIndex, string factionName) =>
        factionAt(factionIndex) is { } own && own.Name != factionName
        && own.relationWith(factionName) is null or { relation: relationType.neutral };

    /// <summary>Whether somebody who strikes a member counts as hostile from now on. The whole faction may take offence.</summary>
    public bool isAttackerEnemy(int factionIndex, string factionName)
    {
        if (factionAt(factionIndex) is not { } own)
        {
            return false;
        }

        if (own.Name == factionName)
        {
            return own.friendlyFireTurnIntoEnemies;
        }

        if (own.relationWith(factionName) is null or { relation: relationType.enemy })
        {
            return true;
        }

        if (own is { turnToEnemyIfAttack: true, turnFactionToEnemy: true })
        {
            changeFactionRelation(factionIndex, factionName, relationType.enemy);
        }

        return own.turnToEnemyIfAttack;
    }

    /// <summary>Changes how one faction treats another, not the other way round. Its members look anew at whom they have met.</summary>
    public void changeFactionRelation(int factionIndex, string factionName, relationType relation)
    {
        if (factionAt(factionIndex) is not { } own)
        {
            return;
        }

        change(own, factionName, relation);

        for (int i = members(own.Name, characterFactionManagerList.Count); i >= 0; i = members(own.Name, i))
        {
            characterFactionManagerList[i].checkCharactersAround();
        }
    }

    public bool checkIfCharacterBelongsToFaction(string factionName, SceneObject? character) =>
        character.IsAlive() && character.Get<characterFactionManager>()?.factionName == factionName;

    public bool isCharacterDetectedAsEnemyByOtherFaction(SceneObject? character)
    {
        foreach (characterFactionManager member in characterFactionManagerList)
        {
            if (member.IsAlive() && character.IsAlive() && member.currentDetectedEnemyList.Contains(character) && member.isAlert)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Tells all members near a place of a target.</summary>
    public void alertFactionOnSpotted(int factionIndex, float alertCloseFactionRadius, SceneObject? target, Vector3 alertPosition)
    {
        if (factionAt(factionIndex) is not { } own)
        {
            return;
        }

        for (int i = members(own.Name, characterFactionManagerList.Count); i >= 0; i = members(own.Name, i))
        {
            characterFactionManager member = characterFactionManagerList[i];
            if (Vector3.Distance(member.Transform.Position, alertPosition) <= alertCloseFactionRadius)
            {
                member.alertFaction(target);
            }
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        foreach (((string own, string other), relationType relation) in changes)
        {
            kept.put($"{own}\n{other}", (int)relation);
        }
    }

    /// <summary>Nobody forgives because a game was loaded.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        foreach (string pair in kept.all.Keys)
        {
            if (pair.Split('\n') is [string name, string other] && factionAt(indexOf(name)) is { } own)
            {
                change(own, other, (relationType)kept.whole(pair));
            }
        }
    }

    public void addCharacterToList(characterFactionManager manager) => characterFactionManagerList.Add(manager);

    public bool removeCharacterToList(characterFactionManager manager) => characterFactionManagerList.Remove(manager);

    public int indexOf(string factionName) => factionList.FindIndex(faction => faction.Name == factionName);

    protected override void OnCreate() => savedProgress.restore(this);

    private void change(factionInfo own, string factionName, relationType relation)
    {
        foreach (relationInfo entry in own.relationWithFactions)
        {
            if (entry.factionName == factionName && factionName != own.Name)
            {
                entry.relation = relation;
                changes[(own.Name, factionName)] = relation;
            }
        }
    }

    private factionInfo? factionAt(int index) => index >= 0 && index < factionList.Count ? factionList[index] : null;

    /// <summary>
    /// The last member before this place of the list. From the end, since those who are told may leave it; who is gone is dropped.
    /// </summary>
    private int members(string factionName, int before)
    {
        for (int i = Math.Min(before, characterFactionManagerList.Count) - 1; i >= 0; i--)
        {
            if (!characterFactionManagerList[i].IsAlive())
            {
                characterFactionManagerList.RemoveAt(i);
            }
            else if (characterFactionManagerList[i].factionName == factionName)
            {
                return i;
            }
        }

        return -1;
    }
}
