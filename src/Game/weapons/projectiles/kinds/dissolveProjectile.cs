/*
 * Fades a target away after a hit instead of damaging it on contact. checkObjectDetected accepts
 * or refuses the hit, and begin records the target and swaps its shaders; from then on OnFrame
 * raises the fade value until destroyObject ends the target. A player killed this way is not
 * removed: the projectile lives on, holding the old shaders, until the player is alive again and
 * restoreLooks has run. Target, kind and fade value are saved, and tellAgain resumes through the
 * same begin.
 */
namespace Tarnwick.Game;

/// <summary>Dissolves what it hits, until nothing is left. Players die of it, and are whole when they come back.</summary>
public sealed class dissolveProjectile : projectileKind, ISavedProgress
{
    private readonly List<Renderer> rendererParts = [];
    private readonly List<(Material Material, Shader Shader)> looks = [];
    /// <summary>
    /// Set once the player has been killed; from then on OnFrame no longer raises the fade and only
    /// waits for the player to live again.
    /// </summary>
    private bool awaitsReturn;

    /// <summary>What can be dissolved.</summary>
    public LayerMask layer;

    /// <summary>The usual one for dissolving, if none is named.</summary>
    public Shader? shaderToApply;
    public Texture? dissolveTexture;
    public Colour dissolveColor;
    public float dissolveColorAlpha;

    /// <summary>At this fade value it is gone.</summary>
    public float timeToDestroyObject = 0.9f;
    public string dissolveShaderFieldName = "_Amount";
    public string dissolveShaderTextureFieldName = "_DissolveTexture";
    public string dissolveShaderColorFieldName = "_DissolveColor";
    public string dissolveShaderAlphaColorFieldName = "_DissolveColorAlpha";

    /// <summary>Gained each second.</summary>
    public float dissolveSpeed = 4f;

    /// <summary>Where it begins: 0 shows all of it, 1 nothing.</summary>
    public float currentFadeValue = 1f;

    /// <summary>What is seen of the projectile.</summary>
    public SceneObject? projectileMesh;

    /// <summary>
    /// Stays true even if the target vanishes, so that OnFrame still runs the fade to its end and
    /// removes the projectile.
    /// </summary>
    public bool objectToDissolveFound { get; private set; }

    public SceneObject? objectToDissolve { get; private set; }

    public typeObjectFound currentTypeObjectFound { get; private set; }

    public enum typeObjectFound
    {
        vehicle = 0,
        regularObject = 1,
        npc = 2,
    }

    public void checkObjectDetected(Collider surface)
    {
        if (!meet(surface))
        {
            return;
        }

        SceneObject target = surface.Object;
        bool isCharacter = target.Get<characterDamageReceiver>() != null, isPart = applyDamage.getCharacterOrVehicle(target) != null;
        // The projectile is already spent by meet, so a refused target must end it here. A loose
        // thing needs a Rigidbody on the object hit; parts of characters and vehicles don't.
        if (!layer.Contains(target.Layer) || (!isPart && target.Get<Rigidbody>() == null))
        {
            launch.destroyProjectile();
            return;
        }

        // The receiver is looked for on the very object hit, so a part without one counts as a
        // vehicle.
        currentTypeObjectFound = !isPart ? typeObjectFound.regularObject : isCharacter ? typeObjectFound.npc : typeObjectFound.vehicle;
        begin(wholeOf(target));
        madeThings.keep(Object);
    }

    void ISavedProgress.write(savedValues kept)
    {
        // Kind and fade are written only if the target itself was put, since tellAgain reads them
        // only when it finds one.
        if (kept.put("dissolves", objectToDissolve))
        {
            kept.put("kind", (int)currentTypeObjectFound);
            kept.put("fade", currentFadeValue);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.thing("dissolves", Scene) is { } target)
        {
            currentTypeObjectFound = (typeObjectFound)kept.whole("kind");
            currentFadeValue = kept.number("fade");
            begin(target);
        }
    }

    private void begin(SceneObject target)
    {
        pause();
        objectToDissolveFound = true;
        objectToDissolve = target;
        target.Get<outlineObjectSystem>()?.disableOutlineAndRemoveUsers();
        storeRenderElements();
        (projectileMesh.OrNull() ?? launch.bulletMesh).OrNull()?.SetActive(false);
    }

    /// <summary>
    /// Notes each shader before replacing it, for restoreLooks to put back. Run it once per target:
    /// a second run would note the dissolving shader as the old one.
    /// </summary>
    public void storeRenderElements()
    {
        rendererParts.Clear();
        looks.Clear();
        objectToDissolve.OrNull()?.GetInChildren(rendererParts);
        foreach (Renderer part in rendererParts)
        {
            for (int i = 0; i < part.MaterialCount; i++)
            {
                Material material = part.MaterialAt(i);
                looks.Add((material, material.Shader));
                material.Shader = shaderToApply ?? Shader.Dissolve;
                material.SetTexture(dissolveShaderTextureFieldName, dissolveTexture);
                material.SetColour(dissolveShaderColorFieldName, dissolveColor);
                material.SetFloat(dissolveShaderAlphaColorFieldName, dissolveColorAlpha);
            }
        }
    }

    public void destroyObject()
    {
        // A player's projectile isn't destroyed here, because its list of old shaders is still
        // needed.
        if (objectToDissolve.OrNull()?.Get<playerController>() is { usedByAI: false })
        {
            harm.kill(objectToDissolve!);
            awaitsReturn = true;
            return;
        }

        if (objectToDissolve.IsAlive())
        {
            // A character without a playerController, or a vehicle without a vehicleHUDManager, is
            // destroyed like a regular object.
            if (currentTypeObjectFound == typeObjectFound.npc && objectToDissolve.Get<playerController>() is { } character)
            {
                character.destroyCharacterAtOnce();
            }
            else if (currentTypeObjectFound == typeObjectFound.vehicle && objectToDissolve.Get<vehicleHUDManager>() is { } vehicle)
            {
                vehicle.destroyVehicleAtOnce();
            }
            else
            {
                objectToDissolve.Destroy();
            }
        }

        launch.destroyProjectile();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnFrame()
    {
        if (!objectToDissolveFound)
        {
            base.OnFrame();
            return;
        }

        if (awaitsReturn)
        {
            if (!applyDamage.checkIfDead(objectToDissolve))
            {
                restoreLooks();
                launch.destroyProjectile();
            }

            return;
        }

        currentFadeValue += Time.Delta * dissolveSpeed;
        foreach (Renderer part in rendererParts)
        {
            for (int i = 0; part.IsAlive() && i < part.MaterialCount; i++)
            {
                part.MaterialAt(i).SetFloat(dissolveShaderFieldName, currentFadeValue);
            }
        }

        // The first test ends the fade at 1 even when timeToDestroyObject is set higher. From 0,
        // at speed 4 and with a limit of 0.9, it takes a little over 0.225 seconds.
        if (currentFadeValue >= 1f || currentFadeValue > timeToDestroyObject)
        {
            destroyObject();
        }
    }

    private void restoreLooks()
    {
        foreach ((Material material, Shader shader) in looks)
        {
            material.Shader = shader;
            material.SetFloat(dissolveShaderFieldName, 0f);
        }
    }
}
