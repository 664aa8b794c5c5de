/*
 * Checks how RoleBindler swaps, restores and adds to the materials of a model. The constructor
 * builds a small model whose renderer has two materials, and the tests then compare the shader
 * names of that renderer after each change. xUnit makes a new instance for each test case, so the
 * cases start from an unchanged model.
 */
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

public sealed class RoleBindlerTests
{
    private readonly HeadlessGame _game = new();
    private readonly RoleBindler _role;
    private readonly SkinnedRenderer _body;

    public RoleBindlerTests()
    {
        var model = new SceneObject("hero");
        // The renderer sits two levels below the object with the RoleBindler, so it has to be
        // found deeper than among the direct children.
        var part = new SceneObject("body", new SceneObject("body", model));
        _body = part.Add(new SkinnedRenderer { SharedMaterials = [new Material("figure", "body"), new Material("unlit", "extra")] });
        _role = model.Add<RoleBindler>();
    }

    /// <summary>
    /// Evaluated anew at each use, so the same expression shows the materials of that moment.
    /// </summary>
    private IEnumerable<string> Shown => _body.SharedMaterials.Select(material => material.Shader.Name);

    [Fact]
    public void EachLookTakesThePlaceOfTheLastAndTheOwnOneComesBack()
    {
        _body.Material!.SetColour("_TeamColor", Colour.Parse("DB3D34"));

        // One material takes the place of both, but the team colour of the first is carried over
        // to it.
        _role.changeGaryShader();
        Assert.Equal(["Custom/Effects/RimLighting"], Shown);
        Assert.Equal(_body.SharedMaterials[0].GetColour("_TeamColor"), Colour.Parse("DB3D34"));
        _role.changeNetherShader("Custom/Effects/Nether");
        Assert.Equal(["Custom/Effects/Nether"], Shown);
        _role.recoveryOriginShader();
        Assert.Equal(["figure", "unlit"], Shown);
        _game.Dispose();
    }

    [Fact]
    public void FrostComesWithinHalfASecond()
    {
        _role.changeIceShader("Custom/Effects/Ice");
        Assert.Equal(0, _body.SharedMaterials[0].GetFloat("_icevalue"));
        _game.Play(20);
        Assert.Equal(1, _body.SharedMaterials[0].GetFloat("_icevalue"));
        _game.Dispose();
    }

    [Theory]
    [InlineData("255,0,51,255", 0.1f, "FF0033", 0.1f)]
    [InlineData("255,0,51", 0.1f, "FFFFFF", 0.1f)] // warns, and takes white
    [InlineData(null, -1, "000000", 0.5f)] // as they were
    public void AnOutlineHasAColourAndAWidth(string? colour, float width, string expectedColour, float expectedWidth)
    {
        // Values to start from: the row with null and -1 expects just these, black and 0.5, after
        // the shader has changed. In the first row 255,0,51 becomes FF0033, and the fourth part is
        // required.
        _body.Material!.SetColour("_OutlineCol", Colour.Black);
        _body.Material.SetFloat("_OutlineFactor", 0.5f);

        _role.changeOutLineShader("Custom/CubeReflecFlowOutLine", colour, width);

        Assert.Equal(["Custom/CubeReflecFlowOutLine", "unlit"], Shown);
        Assert.Equal((Colour.Parse(expectedColour), expectedWidth), (_body.Material.GetColour("_OutlineCol"), _body.Material.GetFloat("_OutlineFactor")));
        _game.Dispose();
    }

    [Fact]
    public void AFurtherLayerLiesOverTheModelOnce()
    {
        _game.ExpectError("当前角色0身上没有增加对应效果never");
        var glow = new Material("Custom/Effects/RimLighting", "glow");

        _role.addMat("rage", glow);
        // The second call with a key already in use adds no further material.
        _role.addMat("rage", glow);
        Assert.Equal(["figure", "unlit", "Custom/Effects/RimLighting"], Shown);
        _role.removeMat("never");
        _role.removeMat("rage");
        Assert.Equal(["figure", "unlit"], Shown);
        _game.Dispose();
    }
}
