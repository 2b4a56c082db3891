namespace Tarnwick.Game;

/// <summary>What the world sees and touches of the character.</summary>
public sealed class characterPresence : characterPart
{
    public SceneObject? characterMeshGameObject;
    public List<SceneObject> extraCharacterMeshGameObject = [];

    private readonly List<Renderer> parts = [];

    /// <summary>What fills his own picture: the body around his eyes, and what hangs on it.</summary>
    private bool isBodyInTheWay;
    private bool areWeaponsInTheWay;

    /// <summary>He looks at something before which he stands.</summary>
    private bool isAside;

    public SceneObject? getCharacterMeshGameObject() => characterMeshGameObject;

    public void setCharacterMeshGameObject(SceneObject? newMesh) => characterMeshGameObject = newMesh;

    /// <summary>Whether anybody sees the body.</summary>
    public void setCharacterMeshGameObjectState(bool state) =>
        Owner.activity.occupations.request(nameof(setCharacterMeshGameObjectState), state ? claims.none : claims.appearance);

    /// <summary>Brings the body into the state that all who occupy the character ask for.</summary>
    internal void follow(claims changed)
    {
        if ((changed & claims.appearance) != 0)
        {
            show(Owner.activity.isFree(claims.appearance));

            // First person shows the weapon in the hands, but no body.
            if (!Owner.perspective.firstPersonActive)
            {
                Owner.weaponsManager?.showWeaponsOnBody(Owner.activity.isFree(claims.appearance));
            }
        }

        if ((changed & claims.touch) != 0)
        {
            setMainColliderState(Owner.activity.isFree(claims.touch));
        }

        if ((changed & claims.body) != 0)
        {
            hold(!Owner.activity.isFree(claims.body));
        }
    }

    /// <summary>His own eyes are in his head, or so near that it would fill their picture. Everybody else sees him as before.</summary>
    /// <param name="weapons">What hangs on the body is in their way, too.</param>
    internal void hideFromOwnEyes(bool body, bool weapons = false)
    {
        (isBodyInTheWay, areWeaponsInTheWay) = (body, weapons);
        hideFromOwnEyes();
    }

    /// <summary>His own eyes are in his head, and yet he sees his hands and his knees. Everybody else sees him as before.</summary>
    internal void hideHeadFromOwnEyes(bool state)
    {
        if (Owner.head is not { } head || !head.IsAlive() || !characterMeshGameObject.IsAlive())
        {
            return;
        }

        Camera? eyes = state ? Owner.playerCameraManager?.mainCamera.OrNull() : null;
        hide(head.Object, eyes);

        // Skin that leads up to the head would hang in the air beside his eyes.
        Transform neck = Owner.animator.OrNull()?.Bone(HumanBone.Neck) ?? head;
        parts.Clear();
        characterMeshGameObject.GetInChildren(parts, includeInactive: true);
        foreach (Renderer part in parts)
        {
            if (part is SkinnedRenderer figure)
            {
                (figure.BoneAroundEyes, figure.EyesInBone) = (eyes != null ? neck : null, eyes);
            }
        }
    }

    /// <summary>For as long as he looks at a device from close by. His friends see him stand before it.</summary>
    internal void stepAside(bool state)
    {
        isAside = state;
        hideFromOwnEyes();
    }

    private void hideFromOwnEyes()
    {
        Camera? eyes = Owner.playerCameraManager?.mainCamera.OrNull();
        Camera? hidden = isBodyInTheWay || isAside ? eyes : null;
        hide(characterMeshGameObject, hidden);
        foreach (SceneObject mesh in extraCharacterMeshGameObject)
        {
            hide(mesh, hidden);
        }

        // First person shows the weapon in the hands, but no body.
        bool hidesWeapons = areWeaponsInTheWay || (isAside && !Owner.perspective.firstPersonActive);
        foreach (IKWeaponSystem weapon in Owner.weaponsManager?.weaponsList ?? [])
        {
            // Wherever on the body it hangs.
            hide(weapon.OrNull()?.weaponTransform.Object, hidesWeapons ? eyes : null);
        }
    }

    private void hide(SceneObject? thing, Camera? eyes)
    {
        if (thing.IsAlive())
        {
            parts.Clear();
            thing.GetInChildren(parts, includeInactive: true);

            // He still sees his beams, and the sparks that fly off him.
            parts.ForEach(part => part.HiddenFrom = part is MeshRenderer or SkinnedRenderer ? eyes : null);
        }
    }

    private void hold(bool state)
    {
        if (Owner.mainCollider.IsAlive())
        {
            Owner.mainCollider.IsTrigger = state;
        }

        if (Owner.mainRigidbody.IsAlive())
        {
            Owner.mainRigidbody.IsKinematic = state;
        }
    }

    private void show(bool state)
    {
        characterMeshGameObject.OrNull()?.SetActive(state);
        foreach (SceneObject mesh in extraCharacterMeshGameObject)
        {
            mesh.OrNull()?.SetActive(state);
        }
    }

    /// <summary>Switches the animator itself; how the body moves stays as it is.</summary>
    public void setAnimatorState(bool state)
    {
        if (Owner.animator.IsAlive())
        {
            Owner.animator.Enabled = state;
        }
    }

    public void setMainColliderState(bool state)
    {
        if (Owner.mainCollider.IsAlive())
        {
            Owner.mainCollider.Enabled = state;
        }
    }

    /// <summary>Removes the character with its managers and its camera rig.</summary>
    [ActsOnce]
    public void destroyCharacterAtOnce()
    {
        Object.Get<health>()?.death.vanish();
        Scene.Destroy(Owner.playerManagersParentGameObject);
        Scene.Destroy(Owner.playerCameraGameObject);
        Scene.Destroy(Object);
    }
}
