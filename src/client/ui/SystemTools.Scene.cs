using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

// Objects of the scene, their pictures, and what lies under the pointer.
public static partial class SystemTools
{
    private static readonly Dictionary<string, Texture> _textures = [];
    private static bool _isPassing;

    static SystemTools() => Singletons.OnReset(_textures.Clear);

    // ---- Scene objects ----

    /// <summary>Puts an object into its parent, at the parent's place, size and layer.</summary>
    public static void addToParent(SceneObject child, SceneObject? parent)
    {
        child.Transform.SetParent(parent?.Transform, keepsWorldPose: false);
        child.Transform.LocalPosition = Vector3.Zero;
        child.Transform.LocalRotation = Quaternion.Identity;
        child.Transform.LocalScale = Vector3.One;
        if (parent != null) child.Layer = parent.Layer;
    }

    /// <summary>Lets an object fill the shared root of the interface.</summary>
    public static void addToUIRoot(SceneObject child)
    {
        addToParent(child, BindlerCommon.instance.uiRoot?.Object);
        (child.Transform as RectTransform)?.Fill();
    }

    public static string getFullPath(Transform transform) => "/" + transform.Object.Path;

    public static Vector3 getPointBetweenTwoPoint(Vector3 start, Vector3 end, float percent) =>
        start + (end - start) * percent;

    // Touches are locked by the scripts' own panels. These calls stay for scripts that still make them.

    public static void addCurrentTouchEnableObject(SceneObject? go)
    {
    }

    public static void addCurrentTouchEnableObjects(List<SceneObject>? objects)
    {
    }

    public static void removeCurrentTouchEnableObject(SceneObject? go)
    {
    }

    public static void removeCurrentTouchEnableObjects(List<SceneObject>? objects)
    {
    }

    public static void clearCurrentTouchEnableObjects()
    {
    }

    // ---- Pictures ----

    /// <summary>A sprite's part of its atlas as a texture of its own, made once for each sprite name.</summary>
    public static Texture? SpriteTotexture2D(Sprite? sprite)
    {
        if (sprite == null) return null;
        if (_textures.TryGetValue(sprite.Name, out var known)) return known;

        var (left, top) = ((int)sprite.Area.X, (int)sprite.Area.Y);
        var (width, height) = ((int)sprite.Area.Width, (int)sprite.Area.Height);
        var pixels = new byte[width * height * 4];
        for (var row = 0; row < height; row++)
        {
            var from = ((top + row) * sprite.Texture.Width + left) * 4;
            sprite.Texture.Pixels.AsSpan(from, width * 4).CopyTo(pixels.AsSpan(row * width * 4));
        }

        return _textures[sprite.Name] = new Texture(sprite.Name, width, height, pixels);
    }

    public static void clearBufferTexture()
    {
        foreach (var texture in _textures.Values) Assets.Unload(texture);
        _textures.Clear();
    }

    /// <summary>A picture of what the main camera sees, as large as the screen.</summary>
    public static Texture? cameraShot() => Camera.Main?.TakePicture();

    // ---- The pointer ----

    /// <summary>All that lies under the pointer, the topmost first; none when there is nothing.</summary>
    public static SceneObject[]? getUiRaycastObjects()
    {
        var hits = EventSystem.CastAll(Input.PointerPosition);
        return hits.Count == 0 ? null : [.. hits.Select(hit => hit.Object)];
    }

    public static List<PointerHit> passRaycastAllEvent(PointerEvent eventData) => EventSystem.CastAll(eventData.Position);

    /// <summary>Passes a click on to what lies below the object that got it.</summary>
    public static void passEvent() =>
        passEvent<IPointerClickHandler>(EventSystem.Pointer, (handler, pointer) => handler.OnPointerClick(pointer));

    /// <summary>
    /// Tells every object under the pointer of an event, but for the one that is being told already with all
    /// that belongs to it, down to <paramref name="stopObject"/>. Those below can't hand it on once more.
    /// </summary>
    public static void passEvent<T>(PointerEvent eventData, Action<T, PointerEvent> handler, SceneObject? stopObject = null)
        where T : class
    {
        if (_isPassing) return;
        _isPassing = true;
        try
        {
            var told = EventSystem.FindHandler<T>(eventData.Pointed) ?? eventData.Pointed;
            foreach (var hit in EventSystem.CastAll(eventData.Position))
            {
                if (told.Exists() && told.Holds(hit.Object)) continue;
                EventSystem.Deliver<T>(hit.Object, target => handler(target, eventData));
                if (stopObject != null && hit.Object == stopObject) return;
            }
        }
        finally
        {
            _isPassing = false;
        }
    }
}
