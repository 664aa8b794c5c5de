using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

// The interface, scene objects and the cameras.
public sealed partial class LuaCallCS
{
    // From the slowest machines to the best: how many points are drawn for a pixel, and whether edges are softened.
    private static readonly (float RenderScale, bool SmoothsEdges)[] _qualities = [(0.7f, false), (1, false), (1, true)];

    // ---- Places of the interface ----

    /// <summary>A layer for panels: 2 ordinary ones, 3 tips, 4 behind all, 5 above all.</summary>
    public static SceneObject? getUIRootByType(int type) => BindlerCommon.instance.uiRoot?.GetUIRoot(type);

    public static SceneObject? getMessagePanelObject() => FrameworkCommon.messagePanel;

    public static Transform? getLoadingCanvasTransform() => BindlerCommon.instance.uiRoot?.LoadingCanvas;

    public static Canvas? getMainCanvas() => BindlerCommon.instance.uiRoot?.mainCanvas;

    public static Canvas? getMoveCanvas() => BindlerCommon.instance.uiRoot?.moveCanvas;

    public static void openOrCloseVersionLabel(bool isShown) =>
        BindlerCommon.instance.uiRoot?.versionLable?.Object.SetActive(isShown);

    public static void openOrCloseFPS(bool isDrawn) => DrawFps.isDraw = isDrawn;

    // ---- What the pointer meets ----

    public static SceneObject[]? getUiRaycastObjects() => SystemTools.getUiRaycastObjects();

    public static void PassEvent() => SystemTools.passEvent();

    /// <summary>Whether something of this name lies under the pointer on the main canvas; true without a name.</summary>
    public static bool RayCheck(string? name, float x, float y, float z)
    {
        if (string.IsNullOrEmpty(name)) return true;
        return getMainCanvas() is { } canvas && EventSystem.Cast(canvas, Input.PointerPosition).Exists(hit => hit.Object.Name == name);
    }

    public static void addCurrentTouchEnableObject(SceneObject? go) => SystemTools.addCurrentTouchEnableObject(go);

    public static void removeCurrentTouchEnableObject(SceneObject? go) => SystemTools.removeCurrentTouchEnableObject(go);

    public static void clearCurrentTouchEnableObjects() => SystemTools.clearCurrentTouchEnableObjects();

    // ---- Pictures and fading ----

    public static Texture? SpriteToTexture2D(object? sprite) => SystemTools.SpriteTotexture2D(sprite as Sprite);

    public static Texture? CameraShot() => SystemTools.cameraShot();

    public static void ImageDOFade(Image image, float alpha, float seconds) => fade(image, alpha, seconds);

    public static void TextDOFade(Text text, float alpha, float seconds) => fade(text, alpha, seconds);

    // ---- Cameras ----

    /// <summary>Lets a camera see the listed layers and no other.</summary>
    public static void setCameraCullMask(LuaTable layers, Camera camera) =>
        camera.CullingMask = (SystemTools.toIntArray(layers, null) ?? []).Aggregate(0, (mask, layer) => mask | 1 << layer);

    public static void setCameraCullingMask(Camera camera, int layer, int clearFlags, float depth)
    {
        camera.CullingMask = 1 << layer;
        camera.ClearFlags = (ClearFlags)clearFlags;
        camera.Depth = depth;
    }

    public static void setCameraFov(Camera camera, float fieldOfView) => camera.FieldOfView = fieldOfView;

    /// <summary>0 for the slowest machines, 2 for the best picture.</summary>
    public static void setGameQuality(int level) =>
        (DrawingQuality.RenderScale, DrawingQuality.SmoothsEdges) = _qualities[Math.Clamp(level, 0, _qualities.Length - 1)];

    private static void fade(Graphic graphic, float alpha, float seconds) =>
        Tweens.Value(graphic, graphic.Colour.A, alpha, seconds, a => graphic.Colour = graphic.Colour.WithAlpha(a));
}
