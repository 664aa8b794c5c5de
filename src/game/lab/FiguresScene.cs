/*
 * Fills one board with small tests that share a stage and its main camera: two heroes, four
 * effects, a coin, three picture plates and a merchant's store. Build makes the stage first,
 * because the camera clips are hung on the camera that it brings. Each helper then creates its
 * objects, and the test component on the stage gets them together with the button or field that
 * drives it. The store and the camera ways use the same length of time, so they can run side by
 * side.
 */
using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Game.Gallery;

namespace Orveline.Game.Lab;

/// <summary>Heroes, pictures on things, effects, and a store that the camera goes to.</summary>
internal static class FiguresScene
{
    // A picture that is seen only where its mask is light.
    private const string MaskedShader = """
        #pragma blend alpha
        #pragma sides both
        uniform sampler2D _MainTex;
        uniform sampler2D _zhezhao;

        #pragma fragment
        vec4 fragment()
        {
            vec4 mask = texture(_zhezhao, texturePoint);
            return texture(_MainTex, texturePoint) * vec4(1, 1, 1, mask.r * mask.a);
        }
        """;

    /// <summary>
    /// Shared by both camera ways and the opening of the store; changing it keeps the three equally
    /// long.
    /// </summary>
    private const float Seconds = 0.8f;

    /// <summary>
    /// The order counts: the hint of the scene offers the numbers 0 to 3, and the list given to
    /// TestPartical follows this array, with moonfall at index 2.
    /// </summary>
    private static readonly string[] Effects = ["firecracker", "hoarfrost", "moonfall", "star_up"];

    private static readonly Vector3 CameraPlace = new(3, 20, -32);
    private static readonly Vector3 CloserPlace = new(6.5f, 14.4f, -17.2f);

    public static TestScene Scene { get; } = new("figures", "Figures and things", "Open the store, turn the hero, or type the number of an effect from 0 to 3", Build);

    private static void Build(SceneFrame frame)
    {
        var stage = LabStage.Build(CameraPlace, aim: new Vector3(3, 0, -1));
        // Camera.Main has to exist by now; LabStage.Build has just made it.
        AddCameraWays(Camera.Main!.Object);
        var controls = frame.Controls;

        controls.Heading("The hero");
        var hero = AddHero(stage, "heroes/hero_bone_hunter.json", new Vector3(-6.25f, 0, -1.25f));
        hero.Add<TestAni>();
        controls.Button("ivory", "Turn round", stage.Add(new TestRoleRotate { role = hero.Transform }).rotateAction);
        AddHero(stage, "heroes/hero_dwarf_berserk.json", new Vector3(-1.25f, 0, -1.25f)).Add<TestRoleBindle>();

        controls.Heading("Effects");
        var effects = Effects.Select(name => AddEffect(stage, name)).ToList();
        stage.Add(new TestPartical { particals = effects, inputField = controls.Field("Number", "") });

        controls.Heading("Things");
        // Flattened to 0.08 of its height, the coin lies on the board like a disc.
        var coin = LabStage.AddModel(stage, "coin", new Vector3(-6.25f, 0, -6.25f), new Vector3(5, 0.08f, 5));
        stage.Add(new TestDoScale { cude = coin, button = controls.Button("ivory", "Swell").Object });
        AddPictures(stage);
        AddStore(stage, controls);
    }

    /// <summary>To the store and back; and a second camera, which only wipes the depth.</summary>
    private static void AddCameraWays(SceneObject camera)
    {
        // The two clips run the same way in opposite directions. They move only the position, so
        // the camera keeps the angle that LabStage gave it.
        camera.Add(new ClipPlayer { Clips = [Way("StoreStart_Cam", CameraPlace, CloserPlace), Way("StoreEnd_Cam", CloserPlace, CameraPlace)] });

        // As a child of the main camera it goes along on both ways. Its culling mask of 0 leaves
        // it no layer to draw.
        var above = new SceneObject("camera above", camera);
        above.Add(new Camera { FieldOfView = 25, Near = 2, Far = 150, CullingMask = 0 });
        above.Add(new CameraClearFlagsTest { selfCamDepth = 1 });
    }

    /// <summary>
    /// Two keys, at 0 and at 0.8 seconds, give the start and the end of the way.
    /// </summary>
    private static Clip Way(string name, Vector3 from, Vector3 to) =>
        new(name, Seconds, [new ClipTrack("", ClipProperty.Position, [0, Seconds], [new Vector4(from, 0), new Vector4(to, 0)])]);

    private static SceneObject AddHero(SceneObject stage, string template, Vector3 place)
    {
        var hero = Assets.Load<Template>(template).Create(stage);
        hero.Transform.Position = place;
        return hero;
    }

    private static SceneObject AddEffect(SceneObject stage, string name)
    {
        var effect = Assets.Load<Template>($"effect/{name}.json").Create(stage);
        effect.Transform.Position = new Vector3(-1.25f, 0, -1.25f);
        // Effects wait switched off, all four at the same place, so they would cover one another
        // if they were all left on.
        effect.SetActive(false);
        return effect;
    }

    /// <summary>Two halves of one picture, and a picture behind a mask.</summary>
    private static void AddPictures(SceneObject stage)
    {
        var whole = WidgetMaker.PictureOf("card-back-4").Texture;
        var half = whole.Width / 2;
        // Both sprites cut from one texture and differ only in where they begin: of a width of 200
        // the left takes 0 to 100, the right 100 to 200.
        stage.Add(new TestChangeTex
        {
            a = new Sprite("left half", whole, new RectArea(0, 0, half, whole.Height)), A = AddPlate(stage, -2.5f, "unlit"),
            b = new Sprite("right half", whole, new RectArea(half, 0, half, whole.Height)), B = AddPlate(stage, 0, "unlit"),
        });

        // Registered before the plate is made, since AddPlate looks the shader up by this name
        // when it creates the material.
        Shader.Register("masked", MaskedShader);
        var plate = AddPlate(stage, 2.5f, "masked");
        // The picture goes in as the main texture here; the star is handed to the test as a
        // sprite.
        plate.Get<Renderer>()!.Material!.MainTexture = WidgetMaker.PictureOf("fill-felt").Texture;
        stage.Add(new TestMatChaneImage { target = plate, sprite = WidgetMaker.PictureOf("fx-star") });
    }

    private static SceneObject AddPlate(SceneObject stage, float x, string shader)
    {
        var plate = new SceneObject("plate", stage);
        // The shift of 1.25 puts the plates at -3.75, -1.25 and 1.25. Each is 2 wide, which leaves
        // gaps of 0.5, and they lie 0.05 above the board.
        plate.Transform.Position = new Vector3(x - 1.25f, 0.05f, -6.25f);
        plate.Add(new ModelRenderer { Mesh = BasicMeshes.Box("plate", new Vector3(-1, 0, -1), new Vector3(1, 0.001f, 1)), SharedMaterials = [new Material(shader)] });
        return plate;
    }

    /// <summary>A merchant who grows out of the board.</summary>
    private static void AddStore(SceneObject stage, SceneControls controls)
    {
        controls.Heading("The store");
        var ground = new SceneObject("low ground", stage);
        // Its top is at -0.05, just below the board.
        ground.Add(new BoxCollider { Center = new Vector3(0, -0.1f, 0), Size = new Vector3(20, 0.1f, 20) });

        var store = new SceneObject("store", stage);
        store.Transform.Position = new Vector3(5, 0, 1.25f);
        LabStage.AddModel(store, "merchant", store.Transform.Position, new Vector3(2));
        // Only now, after the merchant has been placed: AddModel sets a world position, and under
        // a parent of scale zero that can't be turned into a local one.
        store.Transform.LocalScale = Vector3.Zero;
        store.Add(new BoxCollider { Center = new Vector3(0, 1.5f, 0), Size = new Vector3(2, 3, 2) });
        // Grows the whole store, merchant included, from nothing to full size, since the model is
        // a child of the scaled object.
        store.Add(new ClipPlayer { Clips = [new Clip("open", Seconds, [new ClipTrack("", ClipProperty.Scale, [0, Seconds], [Vector4.Zero, Vector4.One])])] });
        var panel = store.Add(new TestStorePanel { text = controls.Line(14) });
        stage.Add(new TestStoreAniMain { storePanel = panel, button = controls.Button("blue", "Open or close").Object });
    }
}
