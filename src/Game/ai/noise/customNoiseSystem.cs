namespace Tarnwick.Game;

/// <summary>Noises with names, for others to make: a siren, a door that creaks.</summary>
public sealed class customNoiseSystem : Component
{
    public List<noiseStateInfo> noiseStateInfoList = [];

    /// <summary>Where they sound; the object itself unless set.</summary>
    public Transform? noiseOriginTransform;

    private noiseStateInfo? currentNoiseState;

    /// <summary>Makes every noise of this name.</summary>
    [ActsOnce]
    public void setNoiseState(string stateName)
    {
        foreach (noiseStateInfo state in noiseStateInfoList)
        {
            if (state.stateEnabled && state.Name == stateName)
            {
                currentNoiseState = state;
                activateNoise();
            }
        }
    }

    [ActsOnce]
    public void activateNoise()
    {
        if (currentNoiseState is not { stateEnabled: true, useNoise: true } state)
        {
            return;
        }

        Vector3 origin = (noiseOriginTransform.OrNull() ?? Transform).Position;
        applyDamage.makeNoise(
            state.noiseRadius, origin, state.useNoiseDetection ? state.noiseDetectionLayer : null, state.noiseExpandSpeed,
            showNoiseDetectionGizmo: state.showNoiseDetectionGizmo);
        if (state.useNoiseEvent)
        {
            state.noiseEvent.Raise();
        }
    }

    public sealed class noiseStateInfo
    {
        public string Name = "";
        public bool stateEnabled = true;
        public bool useNoise;
        public float noiseRadius;
        public float noiseExpandSpeed;

        /// <summary>Guards on the layers below hear it.</summary>
        public bool useNoiseDetection;
        public LayerMask noiseDetectionLayer;
        public bool showNoiseDetectionGizmo;
        public bool useNoiseEvent;
        public SceneEvent noiseEvent = new();
    }
}
