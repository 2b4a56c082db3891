namespace Tarnwick.Game;

/// <summary>Where the player stands when a saved game is loaded: one scene writes it down, the next one reads it.</summary>
[ActsOnce]
public sealed class savedPlace : ComponentPart<gameManager>
{
    /// <summary>The level that is to read what was left here.</summary>
    private const string Goal = "saveStationScene";

    /// <summary>See <see cref="savedProgress.isSameMoment"/>.</summary>
    internal const string SameMoment = "sameMoment";

    private const float BodyRadius = 0.35f;

    /// <summary>
    /// Metres over the ground, and how much above and below belongs to it: a fence stands there, and the eye looks over it.
    /// </summary>
    private const float Waist = 0.7f;
    private const float WaistWidth = 0.2f;

    /// <summary>Metres between two who start together, and between two in a lift.</summary>
    private static readonly float[] Distances = [1.2f, 0.75f];

    /// <summary>Metres.</summary>
    private const float HarmlessFall = 2f;
    private const float LongestFall = 30f;

    /// <summary>Metres over the ground: beside somebody who rides so high there is nothing to stand on but his machine.</summary>
    private const float High = 5f;

    private readonly List<RayHit> met = [];
    private readonly List<Collider> around = [];

    /// <summary>What the ray hits that puts a restored player on the ground.</summary>
    public LayerMask layer = LayerMask.Of(0);

    /// <summary>False for a level that was taken out of the game since, and the player reads so.</summary>
    internal bool finds(string level)
    {
        if (Scene.HasLevel(level))
        {
            return true;
        }

        Scene.Log.Error($"the saved game can't be loaded: there is no level `{level}` any more");
        Scene.Toasts.Show("The level of this saved game is no longer in the game", isLong: true);
        return false;
    }

    /// <summary>
    /// Leaves word for the next scene which save to restore, then loads that scene. An entry that leads nowhere is refused, and one that is
    /// too old begins its level anew.
    /// </summary>
    public void storeSaveHandOver(saveGameSystem.saveStationInfo entry) => handOver(entry, inSameMoment: !entry.isCheckpointSave);

    /// <inheritdoc cref="storeSaveHandOver"/>
    internal void handOver(saveGameSystem.saveStationInfo entry, bool inSameMoment)
    {
        IReadOnlyList<string> levels = Scene.Project.Levels;
        if (entry.saveStationScene >= 0 && !finds(entry.saveStationScene < levels.Count ? levels[entry.saveStationScene] : ""))
        {
            return;
        }

        if (entry.saveStationScene < 0 || !entry.hasPlaceInWorld())
        {
            Scene.Log.Error($"save {entry.saveNumber} can't be loaded: it names no known scene or place");
            Scene.Toasts.Show("This saved game is damaged", isLong: true);
            return;
        }

        playedTime.hand(Scene, entry.playTime, entry.isCheckpointSave ? entry.origin : entry.saveOrder);
        if (Owner.progress.find(entry.saveNumber) is { isTooOld: true })
        {
            Scene.LoadLevel(entry.saveStationScene);
            return;
        }

        StoredSettings settings = Scene.Settings;
        settings.Write("loadingGame", 1);
        settings.Write(SameMoment, inSameMoment ? 1 : 0);
        settings.Write(Goal, entry.saveStationScene);
        settings.Write("saveNumber", entry.saveNumber);
        settings.Write("currentSaveStationId", entry.id);
        settings.Write("saveStationPositionX", entry.saveStationPositionX);
        settings.Write("saveStationPositionY", entry.saveStationPositionY);
        settings.Write("saveStationPositionZ", entry.saveStationPositionZ);
        settings.Write("saveStationRotationX", entry.saveStationRotationX);
        settings.Write("saveStationRotationY", entry.saveStationRotationY);
        settings.Write("saveStationRotationZ", entry.saveStationRotationZ);
        settings.Write("usePlayerCameraOrientation", entry.usePlayerCameraOrientation ? 1 : 0);
        settings.Write("playerCameraRotationX", entry.playerCameraRotationX);
        settings.Write("playerCameraRotationY", entry.playerCameraRotationY);
        settings.Write("playerCameraRotationZ", entry.playerCameraRotationZ);
        settings.Write("playerCameraPivotRotationX", entry.playerCameraPivotRotationX);
        if (entry.useRaycastToPlacePlayer)
        {
            settings.Write("useRaycastToPlacePlayer", 1);
        }

        StartRoutine(takeBack());
        Scene.LoadLevel(entry.saveStationScene);
    }

    /// <summary>
    /// Gets no further than its first line where the level comes. Where it has mistakes the present one stays, and whatever is begun
    /// from here must not inherit from that save.
    /// </summary>
    private IEnumerator<Wait> takeBack()
    {
        yield return Wait.NextFrame;
        Scene.Settings.EraseAll();
        Scene.Toasts.Show("This saved game can't be loaded", isLong: true);
    }

    /// <summary>
    /// In the frame in which a save was loaded somebody else went on to another level, and came here: this one begins as ever.
    /// </summary>
    internal void refuseForOthers()
    {
        StoredSettings settings = Scene.Settings;
        if (settings.Has(Goal) && settings.ReadInt(Goal) != Scene.ActiveLevelIndex)
        {
            int savesFirst = settings.ReadInt(gameManager.SavesFirst);
            string following = settings.ReadText(levelEnd.Following);
            Owner.played.begin();
            settings.EraseAll();
            Owner.played.keep();
            settings.Write(gameManager.SavesFirst, savesFirst);
            settings.Write(levelEnd.Following, following);
        }
    }

    internal void restore(StoredSettings settings)
    {
        Vector3 position = readVector(settings, "saveStationPosition");
        Vector3 angles = readVector(settings, "saveStationRotation");
        Vector3 cameraAngles = readVector(settings, "playerCameraRotation");
        float pitch = settings.ReadFloat("playerCameraPivotRotationX");
        if (!(position.Length() < savedValues.EndOfWorld) || !Maths.IsFinite(angles)
            || !Maths.IsFinite(cameraAngles) || !float.IsFinite(pitch))
        {
            Scene.Log.Error("The saved place of the player is damaged: the level starts from its beginning");
            return;
        }

        bool isDropped = settings.ReadInt("useRaycastToPlacePlayer") == 1;
        characterReturn? own = isDropped ? null : Owner.mainPlayerGameObject.OrNull()?.Get<playerController>()?.comeback;
        Quaternion turn = Rotation.Euler(angles);
        bool isSavedByFriend = own?.place is { } his && Vector3.Distance(his.place, position) > BodyRadius;
        if (isSavedByFriend)
        {
            (position, turn) = own!.place!.Value;
        }

        // Without ground anywhere he comes to where he would have been after his fall.
        if ((findStand(position, turn, own) ?? findHaven()) is not { } stand)
        {
            Scene.Log.Info("There is no ground where the game was saved: the level starts from its beginning");
            return;
        }

        Vector3 saved = position;
        (position, Quaternion rotation) = stand;
        if (Owner.mainPlayerGameObject.IsAlive())
        {
            put(Owner.mainPlayerGameObject, position, rotation);
        }

        (Quaternion, float)? view = isSavedByFriend ? own!.gaze
            : settings.ReadInt("usePlayerCameraOrientation") == 1 ? (Rotation.Euler(cameraAngles), pitch) : null;
        turnView(Owner.mainPlayerCameraGameObjec, position, rotation, view, saved);
        bringOthers(position, rotation, isHisOwn: !isDropped);
    }

    private static void put(SceneObject player, Vector3 place, Quaternion turn)
    {
        gravitySystem.place(player, place, turn);
        if (player.Get<playerController>() is { comeback: var own } && own.findLeap()?.Place == place)
        {
            own.leapOn();
        }
    }

    private (Vector3 Place, Quaternion Turn)? findHaven() =>
        Owner.mainPlayerGameObject.IsAlive() ? Scene.Find<checkpointSystem>()?.findPlace(Owner.mainPlayerGameObject) : null;

    /// <summary>Where somebody goes on who was saved there.</summary>
    /// <param name="own">What he did then; null where the place is another than his.</param>
    private (Vector3 Place, Quaternion Turn)? findStand(Vector3 position, Quaternion saved, characterReturn? own)
    {
        if (own?.findLeap() is { } leap)
        {
            return leap;
        }

        if (own is { floated: true } or { isHeld: true } || (own is { stood: true } && hasFooting(position, saved.Rotate(Vector3.UnitY))))
        {
            return (position, saved);
        }

        if (!findGround(position, saved, out Quaternion rotation, out Vector3 ground))
        {
            return null;
        }

        // Whoever flew, jumped or stood on something that moves has nothing below the feet now.
        return (own == null || Vector3.Distance(position, ground) > HarmlessFall ? ground : position, rotation);
    }

    /// <summary>
    /// Who was saved on a wall, in a jump from it, or on his way from there to a ceiling comes to where he would have fallen. Where nothing
    /// catches him, it is the ground below, or else the nearest.
    /// </summary>
    private bool findGround(Vector3 position, Quaternion saved, out Quaternion rotation, out Vector3 ground)
    {
        rotation = saved;
        if (findBelow(position, saved.Rotate(Vector3.UnitY), LongestFall, out ground))
        {
            return true;
        }

        rotation = upright.stand(saved, Physics.UsualUp);
        if (findBelow(position, Physics.UsualUp, float.PositiveInfinity, out ground))
        {
            return true;
        }

        Scene.Navigation.WaitUntilReady();
        return Scene.Navigation.FindNearest(position, LongestFall, out ground);
    }

    /// <summary>His feet are as wide as he is: a beam, an edge or the foot of a lamp bears them.</summary>
    private bool hasFooting(Vector3 position, Vector3 up) =>
        Physics.LookWide(position + up, BodyRadius, -up, out _, 1f + HarmlessFall - BodyRadius, layer);

    /// <summary>Whoever falls here comes down on something, and it does him no harm.</summary>
    internal bool canLand(Vector3 position, Quaternion turn) =>
        (findBelow(position, turn.Rotate(Vector3.UnitY), LongestFall, out Vector3 ground)
            || findBelow(position, Physics.UsualUp, float.PositiveInfinity, out ground)) && !isDangerous(ground);

    /// <summary>So does whoever leapt from here, or was thrown.</summary>
    internal bool comesDown(playerController who, Vector3 place, Vector3 motion, Vector3 pull) =>
        leapPath.findEnd(who.Transform, place, motion, pull, layer, out RayHit ground) && !isDangerous(ground.Point);

    private bool isDangerous(Vector3 ground)
    {
        Physics.OverlapSphere(ground, BodyRadius, around);
        return around.Exists(static zone => zone.IsTrigger
            && (zone.Object.GetInParents<damageOrHealTrigger>() is { removeAmountEnabled: true, canHeal: true, useWithPlayer: true }
                || zone.Object.GetInParents<wayBack>() is { onlyTag.Length: 0 }));
    }

    private bool findBelow(Vector3 position, Vector3 up, float reach, out Vector3 ground)
    {
        bool isFound = Physics.Look(position + up, -up, out RayHit hit, reach, layer);
        ground = hit.Point;
        return isFound && (float.IsInfinity(reach) || Maths.Angle(up, hit.Normal) < upright.Slope);
    }

    /// <summary>
    /// Whoever plays along is where he was, on another island or upstairs, and can go to his friend (<see cref="wayToFriend"/>). At a
    /// checkpoint with a place of its own, or in a game that was saved without him, he stands beside the first player.
    /// </summary>
    private void bringOthers(Vector3 position, Quaternion rotation, bool isHisOwn)
    {
        List<playerCharactersManager.playerInfo> players = Owner.charactersManager.OrNull()?.playerList ?? [];
        bool isHigh = isHisOwn && ridesHigh(position);
        for (int i = 0; i < players.Count; i++)
        {
            if (players[i].playerControllerGameObject.OrNull() is { } character && character != Owner.mainPlayerGameObject)
            {
                (Vector3 Place, Quaternion Turn)? own = isHisOwn ? findOwnStand(character) : null;
                characterReturn? comeback = isHisOwn ? character.Get<playerController>()?.comeback : null;

                if (own == null && isHigh)
                {
                    // Once his friend has landed he can go to him.
                    own = Scene.Find<checkpointSystem>()?.findPlace(character);
                    if (own == null)
                    {
                        continue;
                    }
                }

                // Two who were dead both rise at the checkpoint.
                (Vector3 place, Quaternion turn) = own is { } stand && Vector3.Distance(stand.Place, position) > BodyRadius
                    ? stand : (findPlaceBeside(position, rotation), rotation);
                put(character, place, turn);
                turnView(players[i].playerCameraGameObject, place, turn, comeback?.gaze, comeback?.place?.place ?? place);
            }
        }
    }

    private bool ridesHigh(Vector3 position)
    {
        if (Owner.mainPlayerGameObject.OrNull()?.Get<playerController>()?.comeback.isHeld != true)
        {
            return false;
        }

        Physics.RayCastAll(position + Physics.UsualUp, -Physics.UsualUp, met, High + 1f, layer);
        return !met.Exists(static hit => hit.Body is not { IsKinematic: false });
    }

    /// <summary>
    /// As he looked when the game was saved, if he stands as he did then; else ahead. Whoever fell looked down at the ground on which he
    /// stands now.
    /// </summary>
    private static void turnView(
        SceneObject? rig, Vector3 place, Quaternion stand, (Quaternion Turn, float Pitch)? saved, Vector3 savedAt)
    {
        if (!rig.IsAlive())
        {
            return;
        }

        rig.Transform.SetPose(place, stand);
        if (saved is { } view && Maths.Angle(view.Turn.Rotate(Vector3.UnitY), stand.Rotate(Vector3.UnitY)) < upright.Slope
            && rig.Get<playerCamera>() is { } camera)
        {
            turnView(camera, (view.Turn, Vector3.Distance(savedAt, place) > HarmlessFall ? 0f : view.Pitch));
        }
    }

    internal static void turnView(playerCamera camera, (Quaternion Turn, float Pitch) view)
    {
        camera.Transform.Rotation = view.Turn;
        camera.setLookAngleValue(new Vector2(0f, view.Pitch > 180f ? view.Pitch - 360f : view.Pitch));
        camera.pivotCameraTransform.OrNull()?.LocalEulerAngles = new Vector3(view.Pitch, 0f, 0f);
    }

    private (Vector3, Quaternion)? findOwnStand(SceneObject character) =>
        character.Get<playerController>()?.comeback is { place: { } own } comeback
            ? findStand(own.place, own.turn, comeback) : null;

    /// <summary>Where a way leads that is neither walled off nor ends in the air; else the same place.</summary>
    /// <param name="wished">Metres away, if there is room for it.</param>
    internal Vector3 findPlaceBeside(Vector3 position, Quaternion rotation, float wished = 1.2f)
    {
        Vector3 up = rotation.Rotate(Vector3.UnitY), chest = position + up, waist = position + (up * Waist);

        // Glass, which eyes look through.
        LayerMask walls = layer | LayerMask.Of(Scene.Project.FindLayer("Ignore Rays") ?? 0)
            | LayerMask.Of(Scene.Project.FindLayer("Glass") ?? 0);
        foreach (float distance in (float[])[wished, .. Distances])
        {
            foreach (Vector3 direction in new[] { Vector3.Right, Vector3.Left, Vector3.Back, Vector3.Forward })
            {
                Vector3 aside = rotation.Rotate(direction);
                if (!Physics.Look(chest, aside, out _, distance + BodyRadius, walls)
                    && !isFenced(waist, up, aside, distance + BodyRadius, walls)
                    && Physics.Look(chest + (aside * distance), -up, out RayHit ground, 2f, layer))
                {
                    return ground.Point;
                }
            }
        }

        return position;
    }

    /// <summary>A hillside is no fence, and neither are his own legs, the first thing beside him.</summary>
    private bool isFenced(Vector3 waist, Vector3 up, Vector3 aside, float distance, LayerMask walls)
    {
        Physics.LookWideAll(waist, WaistWidth, aside, met, distance, walls);
        return met.Exists(
            hit => Maths.Angle(up, hit.Normal) > upright.Slope && hit.Collider.Object.GetInParents<playerController>() == null);
    }

    private static Vector3 readVector(StoredSettings settings, string name) =>
        new(settings.ReadFloat(name + "X"), settings.ReadFloat(name + "Y"), settings.ReadFloat(name + "Z"));
}
