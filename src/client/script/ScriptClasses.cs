using System.Numerics;
using System.Reflection;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// The classes that scripts see. The client's own carry <see cref="ScriptVisibleAttribute"/>; those of the
/// engine and of .NET are listed here. Whatever is neither can't be reached by a script, so think of what
/// a script from outside could do with a class before it comes onto this list.
/// </summary>
internal static class ScriptClasses
{
    private static readonly Type[] _engine =
    [
        // Objects, time and movement.
        typeof(SceneObject), typeof(Component), typeof(Transform), typeof(RectTransform), typeof(Time),
        typeof(Tweens), typeof(Tween), typeof(Ease), typeof(LoopType), typeof(ClipPlayer), typeof(ClipState),

        // What is seen and heard.
        typeof(Camera), typeof(ClearFlags), typeof(Light), typeof(Renderer), typeof(ModelRenderer), typeof(SkinnedRenderer),
        typeof(LineRenderer), typeof(ParticleSystem), typeof(VideoPlayer), typeof(AudioSource),
        typeof(Texture), typeof(Sprite), typeof(Colour), typeof(RectArea),

        // The interface.
        typeof(Canvas), typeof(CanvasGroup), typeof(Graphic), typeof(Text), typeof(RichText), typeof(TextAlignment),
        typeof(Image), typeof(ImageKind), typeof(FillMethod), typeof(CircleImage), typeof(RawImage), typeof(RectMask),
        typeof(Selectable), typeof(Button), typeof(Toggle), typeof(ToggleGroup), typeof(Slider), typeof(Scrollbar),
        typeof(ScrollView), typeof(LoopList), typeof(InputField), typeof(Dropdown),
        typeof(LayoutElement), typeof(LayoutGroup), typeof(GridLayoutGroup), typeof(LineLayoutGroup),
        typeof(HorizontalLayoutGroup), typeof(VerticalLayoutGroup), typeof(ContentSizeFitter),
        typeof(MeshEffect), typeof(Outline), typeof(Shadow),
        typeof(PointerEvent), typeof(Input), typeof(Key),
    ];

    static ScriptClasses()
    {
        foreach (var type in _engine) ScriptClass.Show(type);
        ScriptClass.Show(typeof(Window), nameof(Window.FrameRate), nameof(Window.IsFullScreen));
        ScriptClass.Show(typeof(Template), nameof(Template.Name), nameof(Template.Create));
        ScriptClass.Show(typeof(Model), nameof(Model.CreateObject));
        ScriptClass.Show(typeof(Material), nameof(Material.SetColour), nameof(Material.SetFloat));
        ScriptClass.Show(typeof(Curve), nameof(Curve.Parse), nameof(Curve.At));
        ScriptClass.Show(typeof(Gradient), nameof(Gradient.Parse), nameof(Gradient.At));
        ScriptClass.Show(typeof(Vector2), nameof(Vector2.X), nameof(Vector2.Y), nameof(Vector2.Length), nameof(Vector2.Distance));
        ScriptClass.Show(typeof(Vector3), nameof(Vector3.X), nameof(Vector3.Y), nameof(Vector3.Z), nameof(Vector3.Length), nameof(Vector3.Distance));
        ScriptClass.Show(typeof(Vector4), nameof(Vector4.X), nameof(Vector4.Y), nameof(Vector4.Z), nameof(Vector4.W));
    }

    public static void Bind(LuaRuntime lua)
    {
        foreach (var type in _engine) lua.Bind(type);
        lua.Bind(typeof(Window));
        lua.Bind(typeof(Curve));
        lua.Bind(typeof(Gradient));
        lua.Bind(typeof(Vector2));
        lua.Bind(typeof(Vector3));
        lua.Bind(typeof(Vector4));
        lua.Bind(Assembly.GetExecutingAssembly(), withoutHeirsOf: typeof(PanelBindle));
    }
}
