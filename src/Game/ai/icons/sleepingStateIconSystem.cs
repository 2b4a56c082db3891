/*
 * Spawns copies of a letter template while a character sleeps, and moves, sways, enlarges and
 * finally destroys them. setSleepState switches this on and off; OnFrame then adds a letter when
 * one is due, drops the expired ones and moves the rest. The letters share one colour progress, so
 * old and new ones change colour together.
 */
namespace Tarnwick.Game;

/// <summary>Letters that rise from a sedated character, and change their colour until it wakes.</summary>
public sealed class sleepingStateIconSystem : Component
{
    /// <summary>One letter: a template with a <see cref="TextLabel"/>.</summary>
    public SceneObject? sleepIcon;

    /// <summary>How closely a letter follows its path.</summary>
    public float movementSpeed;
    public float lifeTime;
    public float increaseSizeSpeed;
    [Within(0, 100)] public int maxNumberOfIconsAtTime;

    /// <summary>Seconds between two letters.</summary>
    public float spawnRate;
    public float verticalSpeed;
    public float horizontalMovementAmount;
    public float horizontalMovementSpeed;
    /// <summary>
    /// Change it through setSleepState: cleared alone, it only stops OnFrame, and the letters stay
    /// where they are.
    /// </summary>
    public bool sleepStateActive;
    public Transform? spawnPosition;
    public float spawnPositionOffset;

    /// <summary>From the first colour at the beginning of the sleep to the second at its end.</summary>
    public bool changeTextColorToDuration;
    public Colour startColor = Colour.White;
    public Colour endColor = new(1f, 0f, 0f);
    [Partner] public health? healthManager { get => field.OrNull(); set; }

    /// <summary>The object moves there at its start. Left out, it is the head of the character.</summary>
    public Transform? parentToAttach;
    public Vector3 localOffset = new(0f, 0f, 0.13f);

    private readonly List<sleepIconInfo> sleepIconList = [];
    private double lastTimeSpawn;
    private float sleepDuration;
    private float transitionColor;

    public void setSleepState(bool state)
    {
        sleepStateActive = state;
        transitionColor = 0f;
        // Read once, so the sedation must have its length before this call. Without a duration it
        // is 0, and the letters keep their colour.
        sleepDuration = state ? healthManager?.currentSedateDuration ?? 0f : 0f;
        if (!state)
        {
            foreach (sleepIconInfo icon in sleepIconList)
            {
                icon.meshText.OrNull()?.Object.Destroy();
            }

            sleepIconList.Clear();
        }
    }

    protected override void OnStart()
    {
        if ((parentToAttach.OrNull() ?? Object.GetInParents<Animator>()?.Bone(HumanBone.Head)) is { } head)
        {
            Transform.SetParent(head, keepPose: false);
            // Counted from the new parent, hence set after attaching.
            Transform.LocalPosition = localOffset;
        }
    }

    protected override void OnFrame()
    {
        if (!sleepStateActive)
        {
            return;
        }

        if (healthManager.IsAlive() && healthManager.dead)
        {
            setSleepState(false);
            return;
        }

        // A full list delays the next letter until an old one is gone; a maximum of 0 allows none.
        if (Time.Now > lastTimeSpawn + spawnRate && sleepIconList.Count < maxNumberOfIconsAtTime
            && sleepIcon.IsAlive() && spawnPosition.IsAlive())
        {
            spawn(sleepIcon, spawnPosition);
        }

        bool isColoured = changeTextColorToDuration && sleepDuration > 0f;
        // Backwards, because RemoveAt shifts the entries behind the removed one.
        for (int i = sleepIconList.Count - 1; i >= 0; i--)
        {
            sleepIconInfo icon = sleepIconList[i];
            // A label destroyed elsewhere loses its entry here, too.
            if (!icon.meshText.IsAlive() || Time.Now > icon.spawnTime + lifeTime)
            {
                icon.meshText.OrNull()?.Object.Destroy();
                sleepIconList.RemoveAt(i);
                continue;
            }

            rise(icon.meshText.Transform);
            icon.meshText.Colour = isColoured ? Maths.Lerp(startColor, endColor, transitionColor) : icon.meshText.Colour;
        }

        // Adds up to 1 over the sleep: of 10 seconds, 5 give 0.5, halfway between the colours.
        transitionColor += isColoured ? Time.Delta / sleepDuration : 0f;
    }

    private void spawn(SceneObject template, Transform place)
    {
        lastTimeSpawn = Time.Now;
        SceneObject made = Scene.Copy(template, place.Position + (Physics.UpOf(Object) * spawnPositionOffset), Quaternion.Identity, place);
        TextLabel text = made.GetOrAdd<TextLabel>();
        text.Colour = startColor;
        sleepIconList.Add(new sleepIconInfo(text, Time.Now));
    }

    private void rise(Transform icon)
    {
        float sway = Time.Wave(horizontalMovementSpeed) * horizontalMovementAmount;
        Vector3 step = (icon.Right * sway) + (Physics.UpOf(Object) * verticalSpeed);
        // movementSpeed multiplies the speed: with verticalSpeed 0.5 and movementSpeed 2, a letter
        // rises 1 a second. The clamp keeps a long frame from moving it by more than one whole
        // step.
        icon.Position += step * Maths.Clamp01(Time.Delta * movementSpeed);
        // Added, not multiplied: 0.5 over 2 seconds makes each axis 1 larger.
        icon.LocalScale += new Vector3(increaseSizeSpeed * Time.Delta);
    }

    private readonly record struct sleepIconInfo(TextLabel meshText, double spawnTime);
}
