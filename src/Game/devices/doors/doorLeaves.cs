namespace Tarnwick.Game;

/// <summary>What moves when a door opens.</summary>
public sealed class doorLeaves : ComponentPart<doorSystem>
{
    public List<singleDoorInfo> doorsInfo = [];
    public doorMovementType movementType;

    /// <summary>Metres a second; those that swing turn ten times as many degrees.</summary>
    public float openSpeed;

    /// <summary>The door swings away from whoever comes.</summary>
    public bool rotateInBothDirections;

    /// <summary>For doors that play a clip.</summary>
    public string animationName = "";

    /// <summary>A closing leaf pushes aside what is loose or dead, but nobody on their feet, and no car.</summary>
    internal const float ClosingStrength = Mover.Standing - 1f;

    private ClipPlayer? mainAnimation;
    private bool firstAnimationPlay = true;

    /// <summary>The door last swung away from somebody on its front.</summary>
    internal bool otherWay;

    public enum doorMovementType
    {
        translate = 0,
        rotate = 1,
        animation = 2,
    }

    public void playDoorAnimation(bool playForward)
    {
        if (mainAnimation.OrNull() is not { } moves)
        {
            return;
        }

        // One that turns back does so from where it is.
        if (!moves.IsPlaying(animationName))
        {
            moves.SetNormalizedTime(animationName, playForward ? 0f : 1f);
        }

        moves.SetSpeed(animationName, playForward ? 1f : -1f);
        if (firstAnimationPlay)
        {
            moves.Play(animationName);
        }
        else
        {
            moves.CrossFade(animationName);
        }

        firstAnimationPlay = false;
    }

    internal void rememberClosed()
    {
        if (movementType == doorMovementType.animation)
        {
            mainAnimation = Owner.Get<ClipPlayer>();
            return;
        }

        foreach (singleDoorInfo leaf in doorsInfo)
        {
            if (leaf.doorMesh.OrNull() is { } mesh)
            {
                leaf.mover = Mover.Of(mesh);
                leaf.mover.GoesThrough = true;
                leaf.place = leaf.originalPosition = leaf.currentTargetPosition = mesh.Transform.LocalPosition;
                leaf.turn = leaf.originalRotation = leaf.currentTargetRotation = mesh.Transform.LocalRotation;
            }
        }
    }

    /// <summary>The pose of a door that is open at the start, or in a loaded game.</summary>
    internal void standOpen()
    {
        if (movementType == doorMovementType.animation)
        {
            // Nobody sees it open, and it pushes nobody.
            Scene.Replay(() => playDoorAnimation(true));
            return;
        }

        foreach (singleDoorInfo leaf in doorsInfo)
        {
            if (leaf.mover.OrNull() is { } mover && (leaf.openedPosition.OrNull() ?? leaf.rotatedPosition.OrNull()) is { } open)
            {
                bool slides = movementType == doorMovementType.translate;
                leaf.place = leaf.currentTargetPosition = slides ? open.Transform.LocalPosition : leaf.place;
                leaf.turn = leaf.currentTargetRotation = slides ? leaf.turn
                    : otherWay && leaf.rotatedPosition.OrNull() is { } turned ? Rotation.Euler(-turned.Transform.LocalEulerAngles)
                    : open.Transform.LocalRotation;
                mover.JumpTo(leaf.place, leaf.turn);
            }
        }
    }

    /// <summary>Where they are on their way. One that plays a clip is at its end in a loaded game.</summary>
    internal void write(savedValues kept)
    {
        for (int i = 0; i < doorsInfo.Count; i++)
        {
            if (doorsInfo[i].mover.IsAlive())
            {
                kept.put($"leaf {i}", doorsInfo[i].place);
                kept.put($"leaf {i} turned", doorsInfo[i].turn);
            }
        }
    }

    /// <summary>False where all stood still.</summary>
    internal bool read(savedValues kept)
    {
        bool isUnderWay = false;
        for (int i = 0; i < doorsInfo.Count; i++)
        {
            if (doorsInfo[i] is { mover: { } mover } leaf && mover.IsAlive() && kept.hasPlace($"leaf {i}"))
            {
                isUnderWay = true;
                (leaf.place, leaf.turn) = (kept.vector($"leaf {i}"), kept.turn($"leaf {i} turned"));
                mover.JumpTo(leaf.place, leaf.turn);
            }
        }

        return isUnderWay;
    }

    internal void aim(bool opens)
    {
        if (movementType == doorMovementType.animation)
        {
            playDoorAnimation(opens);
            return;
        }

        // A door that turns back goes the way it came, not through whoever stopped it.
        if (opens && Owner.doorState == doorSystem.doorCurrentState.closed)
        {
            otherWay = rotateInBothDirections && Owner.currentPlayerTransform.OrNull() is { } visitor
                && Vector3.Dot(Transform.Forward, visitor.Position - Transform.Position) > 0f;
        }

        foreach (singleDoorInfo leaf in doorsInfo)
        {
            leaf.currentTargetPosition = opens && movementType == doorMovementType.translate && leaf.openedPosition.OrNull() is { } place
                ? place.Transform.LocalPosition : leaf.originalPosition;
            leaf.currentTargetRotation = opens && movementType == doorMovementType.rotate && leaf.rotatedPosition.OrNull() is { } turned
                ? otherWay ? Rotation.Euler(-turned.Transform.LocalEulerAngles) : turned.Transform.LocalRotation : leaf.originalRotation;
        }
    }

    internal doorProgress move(bool closes)
    {
        if (movementType == doorMovementType.animation)
        {
            return mainAnimation.OrNull()?.IsPlaying(animationName) == true ? doorProgress.underWay : doorProgress.arrived;
        }

        bool hasArrived = true, isHindered = false;
        foreach (singleDoorInfo leaf in doorsInfo)
        {
            if (leaf.mover.OrNull() is not { } mover)
            {
                continue;
            }

            Vector3 place = Maths.MoveTowards(leaf.place, leaf.currentTargetPosition, openSpeed * Time.Delta);
            Quaternion turn = Rotation.RotateTowards(leaf.turn, leaf.currentTargetRotation, openSpeed * 10f * Time.Delta);
            mover.Strength = closes ? ClosingStrength : float.PositiveInfinity;
            if (mover.MoveTo(place, turn))
            {
                (leaf.place, leaf.turn) = (place, turn);
            }
            else
            {
                isHindered |= closes ? !mover.IsClearing : mover.IsStuck;
            }

            hasArrived &= leaf.place == leaf.currentTargetPosition && Rotation.Angle(leaf.turn, leaf.currentTargetRotation) < 0.01f;
        }

        return isHindered ? doorProgress.hindered : hasArrived ? doorProgress.arrived : doorProgress.underWay;
    }

    /// <summary>One leaf. Its markers say where it stands when the door is open, as its own parent sees it.</summary>
    public sealed class singleDoorInfo
    {
        /// <summary>What moves.</summary>
        public SceneObject? doorMesh;

        /// <summary>For those that slide, and for all doors that are open at the start.</summary>
        public SceneObject? openedPosition;

        /// <summary>For those that swing.</summary>
        public SceneObject? rotatedPosition;

        [NotLevelData]
        public Vector3 originalPosition;

        [NotLevelData]
        public Quaternion originalRotation;

        [NotLevelData]
        public Vector3 currentTargetPosition;

        [NotLevelData]
        public Quaternion currentTargetRotation;

        internal Mover? mover;
        internal Vector3 place;
        internal Quaternion turn;
    }
}
