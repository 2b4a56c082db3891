/*
 * Takes pictures with a camera, writes them as PNG files into the game's folder, and runs the menu
 * that lists, enlarges and deletes them. takeCapture only writes a file; a slot for it appears
 * when the gallery next opens and loadCaptures compares the folder with what was shown. Opening
 * and closing both go through openOrCloseCapturesGallery, which resets the pages and the choice
 * each time. Enlarging and deleting work on the slot that select has marked, so a photo must be
 * chosen first.
 */
namespace Tarnwick.Game;

/// <summary>Keeps photos as files, and shows them in a gallery in which they can be enlarged and deleted.</summary>
[ActsOnce]
public sealed class cameraCaptureSystem : Component
{
    private const string Letters = "abcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>
    /// One entry for each slot on display. loadCaptures sorts it into the order of the files, and
    /// currentCaptureIndex points into it, so whatever removes or moves entries must also renew the
    /// choice.
    /// </summary>
    private readonly List<captureSlot.captureButtonInfo> captureList = [];
    /// <summary>
    /// Paths as the folder last listed them, kept so that loadCaptures can tell whether anything
    /// has changed.
    /// </summary>
    private IReadOnlyList<string> shownFiles = [];
    /// <summary>
    /// Index into captureList, or -1 while no photo is chosen.
    /// </summary>
    private int currentCaptureIndex = -1;
    private bool canDelete;
    private bool canExpand;

    /// <summary>In pixels.</summary>
    public Vector2 captureResolution;

    /// <summary>The window of the gallery.</summary>
    public SceneObject? galleryMenu;
    public ScrollView? captureListScrollRect;
    public ScrollBar? scrollBar;

    /// <summary>Hidden; a copy of it beside it shows each photo.</summary>
    public SceneObject? captureSlotPrefab;

    /// <summary>Says so while there are no photos.</summary>
    public SceneObject? emptySign;

    /// <summary>The buttons for photos; without any photo they have nothing to do.</summary>
    public SceneObject? photoButtons;
    public SceneObject? expandedCaptureMenu;
    public RawImage? expandedCaptureImage;

    /// <summary>Asks before a photo is gone for good.</summary>
    public SceneObject? deleteQuestion;

    /// <summary>Tinted while there is something to do for them.</summary>
    public Image? expandButton;
    public Image? deleteButton;
    public Colour disableButtonsColor = Colour.White;
    public Colour originalColor = Colour.White;
    [Partner] public menuPause? menus { get => field.OrNull(); set; }

    public bool galleryOpened { get; private set; }

    private gameManager? manager => Scene.Find<gameManager>();

    public void takeCapture(Camera camera)
    {
        // Fractions are cut off and each side is at least 1 pixel, so a resolution of (0, 0) still
        // gives a picture of 1 by 1.
        Picture picture = camera.TakePicture(Math.Max(1, (int)captureResolution.X), Math.Max(1, (int)captureResolution.Y));
        if (manager is { } owner && getDataPath() is { } path)
        {
            string name;
            // Draws again until the name is free, so that no earlier photo is overwritten.
            do
            {
                name = $"{owner.saveCaptureFileName}_{draw()}.png";
            }
            while (owner.saves.gameFolder.Exists(path + name));

            owner.saves.gameFolder.Write(path + name, picture.ToPng());
        }
    }

    /// <summary>The folder of the photos, made if missing, with "/" at its end.</summary>
    public string? getDataPath()
    {
        // Without a manager there is no folder. Callers take a path that isn't null as proof that
        // manager can be used.
        if (manager is not { } owner)
        {
            return null;
        }

        owner.saves.gameFolder.CreateFolder(owner.saveCaptureFolder);
        return $"{owner.saves.gameFolder.Path}/{owner.saveCaptureFolder}/";
    }

    /// <summary>Shows what lies in the folder now.</summary>
    public void loadCaptures()
    {
        IReadOnlyList<string> found = getDataPath() is { } path ? manager!.saves.gameFolder.Files(path) : [];
        // Same paths in the same order: the slots stay as they are, and so does the scroll
        // position.
        if (found.SequenceEqual(shownFiles))
        {
            return;
        }

        // To read one takes a moment, and there may be hundreds: those that were shown before stay.
        string[] names = [.. found.Select(static file => Path.GetFileName(file))];
        // Backwards, because destroyCaptureSlot closes the gap: going forwards would skip the
        // entry after each removed one.
        for (int i = captureList.Count - 1; i >= 0; i--)
        {
            if (!names.Contains(captureList[i].fileName))
            {
                destroyCaptureSlot(i);
            }
        }

        shownFiles = found;
        for (int i = 0; i < names.Length; i++)
        {
            if (!captureList.Exists(slot => slot.fileName == names[i]))
            {
                addCaptureSlot(i, names[i]);
            }
        }

        // New slots were appended, so the order has to be restored: with files a, b, c and slots
        // a, c, adding b gives a, c, b, and sorting gives a, b, c.
        captureList.Sort((one, other) => Array.IndexOf(names, one.fileName).CompareTo(Array.IndexOf(names, other.fileName)));
        for (int i = 0; i < captureList.Count; i++)
        {
            if (captureList[i].slotGameObject.OrNull() is { } shown)
            {
                shown.Name = slotName(i);
                // Each in turn becomes the last child, which leaves the children in the order of
                // the list.
                shown.Transform.SetAsLast();
            }
        }

        scrollBack();
    }

    public void openCaptureGallery() => openOrCloseCapturesGallery(true);

    public void closeCaptureGallery() => openOrCloseCapturesGallery(false);

    /// <summary>By the player's key.</summary>
    public void inputOpenOrCloseGallery() => changeCaptureGalleryState();

    public void changeCaptureGalleryState() => openOrCloseCapturesGallery(!galleryOpened);

    public void openOrCloseCapturesGallery(bool state)
    {
        // Only opening has conditions. An open gallery can be closed even when this component no
        // longer runs, which OnDisable relies on. Without menus nothing forbids opening.
        if (state == galleryOpened || (state && (!IsRunning || menus?.canOpenMenu() == false)))
        {
            return;
        }

        galleryOpened = state;
        closePages();
        if (state)
        {
            galleryMenu.OrNull()?.SetActive();
            // The displays at the edges would lie over a large photo.
            menus?.hold(this, claims.fullScreenMenu | claims.hud, galleryMenu, close: closeCaptureGallery);
            loadCaptures();
            // Needed here even when loadCaptures returns early, as it does for a folder that is
            // empty from the start.
            tellIfEmpty();
        }
        else
        {
            menus?.letGo(this);
            galleryMenu.OrNull()?.SetActive(false);
        }
    }

    /// <summary>
    /// A button that belongs to no slot gives -1, which clears the choice.
    /// </summary>
    public void getSaveButtonSelected(Button button) => select(captureList.FindIndex(slot => slot.button == button));

    public void expandCapture()
    {
        if (canExpand && currentCaptureIndex >= 0)
        {
            // The texture must be fetched before select(-1) below forgets which photo it was. From
            // then on canDelete is false, so nothing can be deleted from the large view.
            expandedCaptureImage.OrNull()?.Texture = captureList[currentCaptureIndex].capture.OrNull()?.Texture;
            open(expandedCaptureMenu, closeExpandCaptureMenu);
            select(-1);
        }
    }

    public void closeExpandCaptureMenu() => closePages();

    public void askToDelete()
    {
        if (canDelete && currentCaptureIndex >= 0)
        {
            // The choice is kept while the question is open, since deleteCapture needs it;
            // keepCapture leaves it as well.
            open(deleteQuestion, keepCapture);
        }
    }

    public void keepCapture() => close(deleteQuestion);

    public void deleteCapture()
    {
        if (canDelete && currentCaptureIndex >= 0 && getDataPath() is { } path)
        {
            // The file goes first, because its name is read from the slot that the next line
            // removes.
            manager!.saves.gameFolder.Delete(path + captureList[currentCaptureIndex].fileName);
            destroyCaptureSlot(currentCaptureIndex);
            // Listed anew so that the next opening finds no difference and keeps the slots.
            shownFiles = manager!.saves.gameFolder.Files(path);
            // Also resets currentCaptureIndex, which by now points at the following photo or past
            // the end.
            closePages();
            scrollBack();
            tellIfEmpty();
        }
    }

    /// <summary>
    /// The index must be valid. Later entries move down by one, and neither the choice nor
    /// shownFiles is adjusted; that is left to the caller.
    /// </summary>
    public void destroyCaptureSlot(int index)
    {
        captureList[index].slotGameObject.OrNull()?.Destroy();
        captureList.RemoveAt(index);
    }

    /// <summary>
    /// Sets more than colours: expandCapture, askToDelete and deleteCapture refuse to act while
    /// their flag is false.
    /// </summary>
    public void changeButtonsColor(bool delete, bool expand)
    {
        (canDelete, canExpand) = (delete, expand);
        show(deleteButton, delete);
        show(expandButton, expand);
    }

    /// <summary>
    /// The index only gives the slot its name; the entry goes to the end of captureList until
    /// loadCaptures sorts it.
    /// </summary>
    public void addCaptureSlot(int index, string fileName)
    {
        if (!captureSlotPrefab.IsAlive() || captureSlotPrefab.Transform.Parent is not { } list)
        {
            return;
        }

        SceneObject made = Scene.Copy(captureSlotPrefab, list);
        made.Name = slotName(index);
        // OnStart has hidden the template, so its copy has to be switched on.
        made.SetActive();
        if (made.Get<captureSlot>()?.captureInfo is { } slot)
        {
            slot.slotGameObject = made;
            slot.fileName = fileName;
            captureList.Add(slot);

            // What isn't a photo has an empty slot.
            byte[]? content = manager!.saves.gameFolder.Read(getDataPath() + fileName);
            // A file that can't be read counts as a failed decoding, so both cases end without a
            // texture.
            Result<Picture> picture = content != null ? PngFile.Decode(new MemoryStream(content)) : Result<Picture>.Failed("");
            slot.capture.OrNull()?.Texture = picture.Ok ? new Texture(picture.Value) { Name = fileName } : null;
        }
    }

    protected override void OnStart()
    {
        captureSlotPrefab.OrNull()?.SetActive(false);
        closePages();
    }

    protected override void OnDisable() => closeCaptureGallery();

    /// <summary>
    /// Counts from 1: index 0 is "Capture Slot 1".
    /// </summary>
    private static string slotName(int index) => $"Capture Slot {index + 1}";

    /// <summary>A button that has nothing to do looks so.</summary>
    private void show(Image? light, bool isUsable)
    {
        light.OrNull()?.Colour = isUsable ? originalColor : disableButtonsColor;
        light.OrNull()?.Object.GetInParents<Button>()?.IsInteractable = isUsable;
    }

    private void open(SceneObject? page, Action close)
    {
        page.OrNull()?.SetActive();
        menus?.openOver(this, page, close);
    }

    /// <summary>
    /// closePages calls this for pages that may not be open, so it has to do no harm then.
    /// </summary>
    private void close(SceneObject? page)
    {
        menus?.closeOver(page);
        page.OrNull()?.SetActive(false);
    }

    /// <summary>Only the album is left, and nothing in it is chosen.</summary>
    private void closePages()
    {
        close(expandedCaptureMenu);
        close(deleteQuestion);
        select(-1);
    }

    /// <summary>
    /// With -1 no index matches: all marks go out and both buttons are disabled.
    /// </summary>
    private void select(int index)
    {
        for (int i = 0; i < captureList.Count; i++)
        {
            captureList[i].selectedMark.OrNull()?.SetActive(i == index);
        }

        currentCaptureIndex = index;
        changeButtonsColor(index >= 0, index >= 0);
    }

    private void tellIfEmpty()
    {
        emptySign.OrNull()?.SetActive(captureList.Count == 0);
        photoButtons.OrNull()?.SetActive(captureList.Count > 0);
    }

    private void scrollBack()
    {
        captureListScrollRect.OrNull()?.ScrollPosition = new Vector2(0f, 1f);
        scrollBar.OrNull()?.Value = 1f;
    }

    /// <summary>10 to 19 letters and digits.</summary>
    private string draw()
    {
        // The upper bound is left out, here and below: 36 letters and digits give indices 0 to 35.
        char[] name = new char[Scene.Random.Range(10, 20)];
        for (int i = 0; i < name.Length; i++)
        {
            name[i] = Letters[Scene.Random.Range(0, Letters.Length)];
        }

        return new string(name);
    }
}
