namespace Tarnwick.Game;

/// <summary>
/// Friends who play on one machine find each other: each is marked on the maps and compasses of the others, and on their screens while he
/// is far away or hidden.
/// </summary>
public sealed class friendsMarks : Component
{
    /// <summary>Above the feet, so that the sign hangs over the head.</summary>
    private const float Height = 2.3f;

    private markRegister? marks;
    private screenObjectivesSystem? signs;

    [Partner] public playerCharactersManager? charactersManager { get => field.OrNull(); set; }

    /// <summary>Of icons on maps and on screens: one for each player, in their order.</summary>
    public List<string> kinds = [];

    /// <summary>What maps say of whoever is chosen there.</summary>
    public string nameOnMap = "";

    protected override void OnStart()
    {
        marks = markRegister.Of(Scene);
        signs = Scene.Find<screenObjectivesSystem>();
    }

    /// <summary>Friends come and go while a level runs.</summary>
    protected override void OnFrame()
    {
        if (charactersManager is not { playerList: { Count: > 1 } players })
        {
            return;
        }

        for (int i = 0; i < players.Count && i < kinds.Count; i++)
        {
            if (players[i].playerControllerGameObject is { } character && character.IsAlive() && marks!.find(character) == null)
            {
                show(character, kinds[i]);
            }
        }
    }

    private void show(SceneObject character, string kind)
    {
        marks!.put(character, new mapMark
        {
            typeName = kind,
            name = nameOnMap,
            visibleInAllBuildings = true,
            visibleInAllFloors = true,
            followCameraRotation = true,
        });
        signs.OrNull()?.addElementToScreenObjectiveList(
            character, useCloseDistance: false, radiusDistance: 0f, showOffScreen: true, showDistanceInfo: true, kind,
            useCustomObjectiveColor: false, Colour.White, removeCustomObjectiveColor: true, Height);
    }
}
