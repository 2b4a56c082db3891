namespace Tarnwick.Game;

/// <summary>What a step sounds like on the ground below, and what else it leaves there.</summary>
public sealed class stepSurfaces : ComponentPart<footStepManager>
{
    private const string Water = "Water";

    public string defaultSurfaceName = "Concrete";
    public List<footStepsLayer> footSteps = [];

    /// <summary>For each step that somebody could see or hear, whatever the ground is.</summary>
    public SceneEvent eventOnStep = new();

    /// <summary>The layers of those who listen.</summary>
    public LayerMask noiseDetectionLayer;
    public bool showNoiseDetectionGizmo;

    /// <summary>A step: leaves prints, particles and noise, and tells what is heard. Null on a surface that nobody described.</summary>
    public AudioClip? getSound(Vector3 position, SceneObject ground, footStep.footType footSide)
    {
        Landscape? terrain = Landscape.Of(ground);
        int texture = terrain == null ? -1 : decalManager.GetMainTexture(position, terrain);
        float? waterLevel = shallows.FindOver(Scene, position, out RayHit water) ? water.Point.Y : null;
        string name = waterLevel != null ? Water : terrain != null ? "" : surfaceNames.Find(ground) ?? defaultSurfaceName;
        footStepsLayer? found = null;
        AudioClip? sound = null;
        foreach (footStepsLayer layer in footSteps)
        {
            if (terrain != null && waterLevel == null
                ? layer.checkTerrain && layer.terrainTextureIndex == texture : layer.checkSurfaceSystem && layer.Name == name)
            {
                found = layer;
                sound = layer.next(Scene.Random);
            }
        }

        if (found != null)
        {
            Owner.prints.leave(footSide, found);
            Owner.particles.raise(footSide, found, waterLevel);
            makeNoise(position);
        }

        eventOnStep.Raise();
        return sound;
    }

    private void makeNoise(Vector3 position)
    {
        if (Owner.states.current is not { useNoise: true } state || !Owner.states.useFootStepStateList)
        {
            return;
        }

        applyDamage.makeNoise(
            state.noiseRadius, position, state.useNoiseDetection ? noiseDetectionLayer : null, state.noiseExpandSpeed,
            showNoiseDetectionGizmo: showNoiseDetectionGizmo);
    }

    /// <summary>One kind of ground.</summary>
    public sealed class footStepsLayer
    {
        private int poolIndex;

        public string Name = "";
        public List<AudioClip> poolSounds = [];

        /// <summary>Found by the name in <see cref="footStepSurfaceSystem"/>.</summary>
        public bool checkSurfaceSystem = true;

        /// <summary>Found by the kind of ground of a landscape.</summary>
        public bool checkTerrain;

        /// <summary>The number of that <see cref="GroundKind"/>.</summary>
        public int terrainTextureIndex;

        /// <summary>By chance, but never the same twice in a row; else one after the other.</summary>
        public bool randomPool;
        public bool useFootPrints;

        /// <summary>Templates with <see cref="Marks"/>; their scale is the print's size in metres.</summary>
        public SceneObject? rightFootPrint;
        public SceneObject? leftFootPrint;
        public bool useFootParticles;
        public SceneObject? footParticles;

        internal AudioClip? next(RandomSource random)
        {
            if (poolSounds.Count == 0)
            {
                return null;
            }

            poolIndex = randomPool ? variedChoice.Next(random, poolSounds.Count, poolIndex) : (poolIndex + 1) % poolSounds.Count;
            return poolSounds[poolIndex];
        }
    }
}
