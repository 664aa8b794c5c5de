/*
 * Loads models of the board, tables, stage and effects and checks which materials each has, and in
 * which order. MadeScenery runs the four makers once into a temporary folder that all cases read,
 * and deletes it at the end.
 */
using Orveline.Content.Models.Scenery;
using SharpGLTF.Schema2;

namespace Orveline.Content.Tests.Models;

public sealed class SceneryTests(SceneryTests.MadeScenery scenery) : IClassFixture<SceneryTests.MadeScenery>
{
    [Theory]
    [InlineData("board", "frame tile felt brass")]
    [InlineData("table", "table brass glossy paper flame")]
    [InlineData("table_match", "table brass glossy paper flame")]
    [InlineData("pedestal", "felt brass glossy")]
    [InlineData("bid_stage", "table frame tile felt brass glossy paper")]
    [InlineData("coin", "brass")]
    [InlineData("arrow", "glossy paper")]
    [InlineData("orb", "flame")]
    [InlineData("shard_ice", "glossy")]
    [InlineData("shard_rock", "paper")]
    public void EachFileNamesItsSurfaces(string name, string surfaces)
    {
        var model = ModelRoot.Load(Path.Combine(scenery.Folder, name + ".glb"));

        // Single also demands that just one node has a mesh, and the sequences must match in
        // order, not only in content.
        Assert.Equal(surfaces.Split(' '), model.LogicalNodes.Single(node => node.Mesh != null).Mesh.Primitives.Select(part => part.Material.Name));
    }

    /// <summary>The files, made once for all tests.</summary>
    public sealed class MadeScenery : IDisposable
    {
        public MadeScenery()
        {
            // All makers write to the same folder, so their file names must differ.
            BoardMaker.Make(Folder);
            TableMaker.Make(Folder);
            StageMaker.Make(Folder);
            EffectModels.Make(Folder);
        }

        public string Folder { get; } = Directory.CreateTempSubdirectory("scenery-").FullName;

        public void Dispose() => Directory.Delete(Folder, recursive: true);
    }
}
