using Orveline.Content.Models.Scenery;
using SharpGLTF.Schema2;

namespace Orveline.Content.Tests.Models;

public sealed class SceneryTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("scenery-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("board", "frame tile felt brass")]
    [InlineData("table", "table brass glossy paper flame")]
    [InlineData("table_match", "table brass glossy flame")]
    [InlineData("pedestal", "felt brass glossy")]
    [InlineData("bid_stage", "table frame tile felt brass glossy paper")]
    [InlineData("coin", "brass")]
    [InlineData("arrow", "glossy paper")]
    [InlineData("orb", "flame")]
    [InlineData("shard_ice", "glossy")]
    [InlineData("shard_rock", "paper")]
    public void EachFileNamesItsSurfaces(string name, string surfaces)
    {
        BoardMaker.Make(_folder);
        TableMaker.Make(_folder);
        StageMaker.Make(_folder);
        EffectModels.Make(_folder);

        var model = ModelRoot.Load(Path.Combine(_folder, name + ".glb"));

        Assert.Equal(surfaces.Split(' '), model.LogicalNodes.Single(node => node.Mesh != null).Mesh.Primitives.Select(part => part.Material.Name));
    }
}
