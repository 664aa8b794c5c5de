/*
 * Checks whose values a material has and what replaces a shader that can't be used. Errors are
 * announced with ExpectError before the call that logs them, since an unexpected one would fail
 * the test.
 */
using Orveline.Testing;

namespace Orveline.Engine.Tests.Drawing;

public sealed class MaterialTests
{
    [Fact]
    public void ARenderersOwnMaterialsChangeAloneAndTheOldOnesComeBack()
    {
        using var game = new HeadlessGame();
        var original = new Material("figure", "body");
        var first = new SceneObject("first").Add(new ModelRenderer { SharedMaterials = [original] });
        var second = new SceneObject("second").Add(new ModelRenderer { SharedMaterials = [original] });

        // Reading Material gives the renderer an instance of its own, so this value doesn't reach
        // the original that both share.
        first.Material!.SetFloat("_Own", 2);
        var recorded = first.Materials;
        first.SharedMaterials = [new Material("unlit")];
        Assert.Equal("unlit", first.Material!.Shader.Name);
        // Materials given back this way are used as they are. A fresh copy would be another
        // object, and the check for the same one below would fail.
        first.SharedMaterials = recorded;

        Assert.Equal(("body (Instance)", 2f), (first.Material!.Name, first.Material.GetFloat("_Own")));
        Assert.Same(recorded[0], first.Material);
        Assert.Equal(("body", 0f), (second.SharedMaterials[0].Name, second.SharedMaterials[0].GetFloat("_Own")));
    }

    [Fact]
    public void ValuesThatArentSetAreTheShadersOwn()
    {
        using var game = new HeadlessGame();
        var material = new Material(Shader.Register("test values", """
            uniform vec4 _Tint = vec4(0.5, 1, 0.25, 1);
            uniform float _Power = 3;
            #pragma fragment
            vec4 fragment() { return _Tint * _Power; }
            """));

        // Nothing is set yet, so both values come from the defaults in the shader's text.
        Assert.Equal((new Colour(0.5f, 1, 0.25f), 3f), (material.GetColour("_Tint"), material.GetFloat("_Power")));
        material.SetFloat("_Power", 5);
        // A copy takes over what was set: 5, and not the shader's 3.
        Assert.Equal(5, new Material(material).GetFloat("_Power"));
    }

    [Theory]
    [InlineData("vec4 fragment() { return vec4(1); }", "\"test wrong\": no \"vec4 fragment()\"")]
    [InlineData("#pragma blend sideways", "not understood: #pragma blend sideways")]
    [InlineData("#include \"nowhere\"", "not understood: #include \"nowhere\"")]
    public void ABrokenShaderIsReportedAndReplaced(string text, string error)
    {
        using var game = new HeadlessGame();
        game.ExpectError(error);
        // Register still returns a shader, the placeholder, so whoever asked for it can go on.
        Assert.Same(Shader.Placeholder, Shader.Register("test wrong", text));
    }

    [Fact]
    public void AMissingShaderIsReportedAndReplaced()
    {
        using var game = new HeadlessGame();
        game.ExpectError("shader \"Custom/Nothing\": there is none");
        // The name is looked up while the material is made, so the error has to be expected before
        // this.
        Assert.Same(Shader.Placeholder, new Material("Custom/Nothing").Shader);
    }
}
