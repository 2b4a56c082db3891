namespace Tarnwick.Game;

/// <summary>What the world sees and touches of the character.</summary>
public sealed class characterPresence : characterPart
{
    public SceneObject? characterMeshGameObject;
    public List<SceneObject> extraCharacterMeshGameObject = [];

    public SceneObject? getCharacterMeshGameObject() => characterMeshGameObject;

    public void setCharacterMeshGameObject(SceneObject? newMesh) => characterMeshGameObject = newMesh;

    /// <summary>For the camera, which hides a body that stands in its way.</summary>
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
    public void destroyCharacterAtOnce()
    {
        Scene.Destroy(Owner.playerManagersParentGameObject);
        Scene.Destroy(Owner.playerCameraGameObject);
        Scene.Destroy(Object);
    }
}
