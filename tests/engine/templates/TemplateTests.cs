/*
 * Builds scene objects from JSON templates and checks the members set, the references between
 * nodes, the reports for mistakes, includes and copies. Parse or Load makes a Template, Create
 * turns it into a tree and CreateScene into several roots. Keys such as "Goods" name component
 * types, which are found because the constructor registers this assembly first. Files that a
 * template mentions by name are written into the game's folder, which AddFolder makes known to
 * Assets. Mistakes are logged and not thrown, so tests announce them with ExpectError.
 */
using System.Numerics;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Templates;

public sealed class TemplateTests
{
    public TemplateTests() => Engine.Templates.AddAssembly(typeof(TemplateTests).Assembly);

    [Fact]
    public void BuildsNodesWithAllMembersSetBeforeTheFirstStep()
    {
        using var game = new HeadlessGame();
        // The template names this file in "Bag", so it has to exist before the objects are
        // created.
        File.WriteAllText(Path.Combine(game.Folder, "bag.json"), "{}");
        Assets.AddFolder(game.Folder);
        var template = Template.Parse("ui/shop.json", """
            {
              // A comment, and a comma too many.
              "layer": 5, "tag": "shop", "at": "top left", "size": [200, 100],
              "Goods": {
                "Number": -3, "price": 1.5, "Label": "剑", "IsOpen": true, "Quality": "Rare", "_stored": 7,
                "Tint": "FF000080", "Place": [1, 2, 3], "Counts": [1, 2], "Bag": "bag.json",
                "Item": "list/item", "Other": "list/item", "All": ["list/item", "."],
                "Offer": { "Name": "axe", "Node": "list" },
              },
              "children": [
                { "name": "list", "fill": [10, 20, 30, 40], "children": [
                  { "name": "item", "active": false, "Goods": { "Item": "..", "Other": "/" } } ] },
              ],
            }
            """);

        var shop = template.Create();
        var goods = shop.Get<Goods>()!;
        var item = shop.Child("list/item")!;

        // The name comes from the template's path without folder and ending, as the root sets none
        // itself.
        Assert.Equal("shop(Clone)", shop.Name);
        // The item has no layer of its own and takes 5 from the root.
        Assert.Equal((5, "shop", 5, false), (shop.Layer, shop.Tag, item.Layer, item.IsActive));
        Assert.Equal((-3, 1.5f, "剑", true, Quality.Rare, 7),
            (goods.Number, goods.price, goods.Label, goods.IsOpen, goods.Quality, goods.StoredValue));
        // The last two digits of FF000080 are the opacity: hexadecimal 80 is 128 of 255.
        Assert.Equal((new Vector3(1, 2, 3), 128 / 255f), (goods.Place, goods.Tint.A));
        Assert.Equal([1, 2], goods.Counts);
        // A template is loaded once by name, so a second Load gives the very object that the
        // member holds.
        Assert.Same(Template.Load("bag.json"), goods.Bag);
        Assert.Same(item, goods.Item);
        // The same path gives a node or a component, depending on the type of the member it is set
        // on.
        Assert.Same(item.Get<Goods>(), goods.Other);
        // "." is the node that carries the component.
        Assert.Equal([item, shop], goods.All);
        // A path inside the nested object also starts at the node of the component around it.
        Assert.Equal(("axe", item.Parent), (goods.Offer!.Name, goods.Offer.Node));
        // ".." leads to the parent and "/" to the root of the template.
        Assert.Equal((item.Parent, goods), (item.Get<Goods>()!.Item, item.Get<Goods>()!.Other));
        Assert.Equal("剑", goods.LabelWhenCreated);
        // Filled into 200 by 100 with its margins: 200 - 10 - 30 and 100 - 20 - 40.
        Assert.Equal(new Vector2(160, 40), item.Parent!.Rect.Size);
        // Each creation needs an array of its own, or a change to one shop would show in the
        // others.
        Assert.NotSame(goods.Counts, template.Create().Get<Goods>()!.Counts);
    }

    [Theory]
    [InlineData("""{ "Goods": { "Lable": "x", "Number": 4 } }""", "Goods.Lable: Goods has no \"Lable\"; did you mean \"Label\"?")]
    [InlineData("""{ "Goods": { "Number": 2.5 } }""", "Goods.Number: Int32 expected, 2.5 found")]
    [InlineData("""{ "Goods": { "Small": 300 } }""", "Goods.Small: Byte expected")]
    [InlineData("""{ "Goods": { "Quality": "rare" } }""", "Goods.Quality: Quality has no \"rare\"")]
    [InlineData("""{ "Goods": { "Item": "nowhere" } }""", "Goods.Item: no node \"nowhere\"")]
    [InlineData("""{ "Goods": { "Item": "../.." } }""", "Goods.Item: no node")]
    [InlineData("""{ "Goods": { "Bag": "none.json" } }""", "none.json: no such file")]
    [InlineData("""{ "Godos": { } }""", "Godos: no component and no key is called \"Godos\"; did you mean \"Goods\"?")]
    [InlineData("""{ "at": "topp" }""", "at: \"topp\"")]
    [InlineData("""{ "children": [{}, { "Goods": { "Place": [1, 2, 3, 4] } }] }""", "children[1].Goods.Place: Vector3 expected")]
    [InlineData("""{ "children": 3 }""", "children:")]
    public void AMistakeIsReportedWithItsPlaceAndTheRestIsBuilt(string json, string error)
    {
        using var game = new HeadlessGame();
        // The expected text starts with the path of keys to the mistake, with list places counted
        // from 0, so "children[1]" is the second child. Names are case-sensitive, which is why
        // "rare" is not Rare, and 300 is refused because a byte ends at 255.
        game.ExpectError(error);

        var built = Template.Parse("shop.json", json).Create();

        Assert.True(built.IsActive);
        // Each line logged must name a file, or nobody could tell which template to correct.
        Assert.All(game.Lines, line => Assert.Contains(".json", line.Message));
    }

    [Fact]
    public void IncludedTemplatesCanBeChangedAndMayNotContainThemselves()
    {
        using var game = new HeadlessGame();
        Assets.AddFolder(game.Folder);
        // Inside an included file "/" means the root of that file and not of the tree that
        // includes it, so "/label" stays valid wherever the button is put.
        File.WriteAllText(Path.Combine(game.Folder, "button.json"), """
            { "Goods": { "Number": 1, "Label": "old", "Item": "/label" }, "children": [{ "name": "label", "Goods": { "Number": 2, "Label": "old" } }] }
            """);
        File.WriteAllText(Path.Combine(game.Folder, "loop.json"), """{ "children": [{ "include": "loop.json" }] }""");

        // Values beside "include" are laid over those of the file: Label becomes "new" while
        // Number stays 1. "change" does the same for a node further down, found by its name in the
        // file, even if it is renamed on the way.
        var panel = Template.Parse("panel.json", """
            { "children": [{ "name": "yes", "include": "button.json", "Goods": { "Label": "new" },
                             "change": { "label": { "name": "text", "Goods": { "Label": "new" } } } }] }
            """).Create();

        var yes = panel.Child("yes")!.Get<Goods>()!;
        var label = panel.Child("yes/text")!.Get<Goods>()!;
        Assert.Equal((1, "new", 2, "new"), (yes.Number, yes.Label, label.Number, label.Label));
        // The reference still finds the label although it is now called "text".
        Assert.Same(label.Object, yes.Item);

        game.ExpectError("loop.json: contains itself");
        // The include that is refused leaves a visible object in its place instead of a hole.
        Assert.True(Template.Load("loop.json").Create().GetInChildren<ModelRenderer>() != null, "a placeholder is seen");
    }

    [Theory]
    [InlineData(3, 1, true, "contains itself")] // the last includes the first again
    [InlineData(30, 2, false, "more than 20000 nodes")] // each the next one twice
    [InlineData(300, 1, false, "too deep within others")]
    public void FilesThatIncludeEachOtherWithoutEndAreRefused(int files, int times, bool isCircle, string error)
    {
        using var game = new HeadlessGame();
        Assets.AddFolder(game.Folder);
        for (var i = 0; i < files; i++)
        {
            // Each file includes the next. The last one leads back to 0 in a circle, or gets -1
            // and has no children: three files in a circle go 0, 1, 2, 0.
            var next = i < files - 1 ? i + 1 : isCircle ? 0 : -1;
            // Included twice, each level doubles the last. A tree fifteen levels high would
            // already have 32767 nodes, over the limit of 20000, though the files themselves are
            // tiny.
            var children = next < 0 ? [] : Enumerable.Repeat($$"""{ "include": "{{next}}.json" }""", times);
            File.WriteAllText(Path.Combine(game.Folder, $"{i}.json"), $$"""{ "children": [{{string.Join(',', children)}}] }""");
        }

        game.ExpectError(error);
        // All that the refused ones make wrong is told as well.
        game.ExpectError("");
        // Goes backwards, at most thirty files, so that smaller trees come before larger ones.
        // With 30 files 29.json is a leaf and 0.json the largest; with 300 even the first one
        // tried has 270 files below it.
        for (var i = Math.Min(files, 30) - 1; i >= 0; i--) Template.Load($"{i}.json").Create();
    }

    [Fact]
    public void ASceneKeepsItsNamesAndConnectsItsRoots()
    {
        using var game = new HeadlessGame();
        Template.Parse("Main.json", """[{ "name": "Launch", "Goods": { "Item": "/Canvas/top" } }, { "name": "Canvas", "children": [{ "name": "top" }] }]""").CreateScene();

        // Objects of a scene keep their plain names, without "(Clone)". Launch refers to a root
        // that comes after it, so references can be connected only once all roots are there.
        Assert.Same(SceneObject.Find("Canvas/top"), SceneObject.Find("Launch")!.Get<Goods>()!.Item);
    }

    [Fact]
    public void ACopyHasThePresentStateAndItsOwnReferences()
    {
        using var game = new HeadlessGame();
        // Lies outside the tree to be copied, to tell references that must stay from those that
        // must follow the copy.
        var outside = new SceneObject("outside");
        var row = Template.Parse("row.json", """{ "at": "top", "Goods": { "Other": "icon", "Counts": [1] }, "children": [{ "name": "icon", "Goods": {} }] }""").Create();
        var goods = row.Get<Goods>()!;
        (goods.Label, goods.Item, goods.All) = ("changed", outside, [outside, row]);
        goods.Pressed = () => throw new InvalidOperationException("a callback isn't copied");
        row.Rect.Size = new Vector2(30, 40);

        // Copies the state of now, not that of the template: the label, the size and the
        // references set above must all come along.
        var copy = row.Copy(outside);

        var copied = copy.Get<Goods>()!;
        Assert.Equal(("row(Clone)(Clone)", outside, new Vector2(30, 40)), (copy.Name, copy.Parent, copy.Rect.Size));
        // The copied label is already in place when the created step runs, while the delegate is
        // left out.
        Assert.Equal(("changed", "changed", null), (copied.Label, copied.LabelWhenCreated, copied.Pressed));
        Assert.Same(copy.Child("icon")!.Get<Goods>(), copied.Other);
        Assert.Same(outside, copied.Item);
        // Both rules meet in one list: the outside object stays the same, and the row itself is
        // replaced by its copy.
        Assert.Equal([outside, copy], copied.All);
        Assert.NotSame(goods.Counts, copied.Counts);
    }
}
