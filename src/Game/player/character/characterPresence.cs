namespace Tarnwick.Game;

/// <summary>What the world sees and touches of the character.</summary>
public sealed class characterPresence : characterPart
{
    public SceneObject? characterMeshGameObject;
    public List<SceneObject> extraCharacterMeshGameObject = [];

    public SceneObject? getCharacterMeshGameObject() => characterMeshGameObject;

    public void setCharacterMeshGameObject(SceneObject? newMesh) => characterMeshGameObject = newMesh;

    public void setCharacterMeshGameObjectState(bool state)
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
