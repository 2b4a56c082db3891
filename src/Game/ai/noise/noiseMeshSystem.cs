namespace Tarnwick.Game;

/// <summary>Shows how far noises carry: a sphere grows from each.</summary>
public sealed class noiseMeshSystem : Component
{
    /// <summary>A sphere of radius 1.</summary>
    public SceneObject? noiseMeshPrefab;

    /// <summary>The object below which they are kept; made if the level has none.</summary>
    public string noiseMeshParentName = "Noise Mesh Parent";

    [BeginsAnew("a noise fades", Reach = AnewReach.All), NotLevelData] public Transform? noiseMeshesParent { get; private set; }

    /// <summary>The one of the scene, without a search: each step and shot asks.</summary>
    public static noiseMeshSystem? Of(Scene scene) =>
        scene.Single<present>().system.OrNull() is { Object.IsActive: true } system ? system : null;

    public void addNoiseMesh(float scaleMultiplier, Vector3 noisePosition, float noiseExpandSpeed)
    {
        // What doesn't grow would stay for ever.
        if (!noiseMeshPrefab.IsAlive() || scaleMultiplier <= 0f || noiseExpandSpeed <= 0f)
        {
            return;
        }

        noiseMeshesParent = noiseMeshesParent.OrNull() ?? commonPlaces.Find(Scene, noiseMeshParentName);
        SceneObject sphere = Scene.Copy(noiseMeshPrefab, noisePosition, Quaternion.Identity, noiseMeshesParent);
        StartRoutine(grow(sphere, new Vector3(scaleMultiplier), noiseExpandSpeed));
    }

    protected override void OnCreate() => Scene.Single<present>().system = this;

    private IEnumerator<Wait> grow(SceneObject sphere, Vector3 size, float speed)
    {
        while (sphere.IsAlive() && sphere.Transform.LocalScale.Length() < size.Length())
        {
            sphere.Transform.LocalScale = Maths.MoveTowards(sphere.Transform.LocalScale, size, Time.Delta * speed);
            yield return Wait.NextFrame;
        }

        sphere.OrNull()?.Destroy();
    }

    private sealed class present
    {
        public noiseMeshSystem? system;
    }
}
