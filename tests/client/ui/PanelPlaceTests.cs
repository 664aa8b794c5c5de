/*
 * Checks how panels are arranged: which of them give way to each other, how their sides move for a
 * notch, and which variant and digits a badge shows. The tests share no helper; each builds its
 * own nodes and sums up what is visible in one value to compare. The exclusion test needs the
 * client for its table, the other two only a HeadlessGame.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

public class PanelPlaceTests
{
    [Fact]
    public void PanelsThatExcludeEachOtherTakeTurns()
    {
        // The first row and the first column hold panel ids, and a 1 means that the two exclude
        // each other. 20 excludes 10 and 30, while 10 and 30 get on. One entry serves both
        // directions: opening 20 uses row 10, opening 30 uses row 30. Panel 99 isn't listed and is
        // never hidden.
        using var game = new ClientGame("tables.HuCConf = { { 0, 10, 20, 30 }, { 10, 0, 1, 0 }, { 20, 0, 0, 0 }, { 30, 0, 1, 0 } }");
        var (ten, twenty, thirty, free) = (Open(10), Open(20), Open(30), Open(99));
        // 10 gave way to 20 and 20 to 30. 10 doesn't return although 20 is hidden, since 20 is
        // still waiting for its own turn.
        Assert.Equal((false, false, true, true), Seen());

        // Closed and opened by the player, in any order.
        thirty.SetActive(false);
        Assert.Equal((false, true, false, true), Seen());
        twenty.SetActive(false);
        Assert.Equal((true, false, false, true), Seen());

        // Closed by the player and not by another panel, so closing 20 must not bring it back.
        ten.SetActive(false);
        twenty.SetActive(true);
        twenty.SetActive(false);
        Assert.Equal((false, false, false, true), Seen());

        // What was destroyed while it was hidden doesn't keep its place.
        ten.SetActive(true);
        twenty.SetActive(true);
        ten.DestroyNow();
        twenty.SetActive(false);
        ten = Open(10);
        twenty.SetActive(true);
        Assert.Equal((false, true, false, true), Seen());

        (bool, bool, bool, bool) Seen() => (ten.IsActive, twenty.IsActive, thirty.IsActive, free.IsActive);

        static SceneObject Open(uint id)
        {
            var panel = new SceneObject($"panel {id}");
            // No frame is played in this test, so the rules already take effect when the component
            // is added and when SetActive is called.
            panel.Add(new MutexBindler { uiId = id });
            return panel;
        }
    }

    [Theory]
    [InlineData("a phone", 2340, 60, 2220, 96)]
    [InlineData("iPhone11,2", 2436, 132, 2172, 76)]
    [InlineData("iPhone8,1", 1334, 0, 1334, 10)]
    [InlineData("a desktop", 1280, 0, 1280, 0)]
    public void PanelsMakeRoomForANotch(string model, int width, int safeLeft, int safeWidth, float room)
    {
        // The safe area alone doesn't decide: "iPhone8,1" gets a room of 10 although its whole
        // width is safe, while the desktop gets 0.
        using var game = new HeadlessGame();
        Window.Size = new Vector2(width, 1080);
        (Device.Current.Model, Device.Current.SafeArea) = (model, new RectArea(safeLeft, 0, safeWidth, 1080));
        Device.Current.Orientation = ScreenOrientation.LandscapeRight;
        var panel = new SceneObject("ChatPanel(Clone)", isRect: true);
        var (left, right, tabs) = (Part("left"), Part("right"), Part("tabRoot"));
        panel.Add(new ScreenAdaptation { LeftUI = [left], RightUI = [right] });

        game.Play();
        // In this orientation only the right side moves in; the left side and the tabs keep their
        // place and width.
        Assert.Equal((0, -room, 100), Places());

        // The new orientation is taken up when the panel is shown again, without a frame.
        panel.SetActive(false);
        Device.Current.Orientation = ScreenOrientation.Landscape;
        panel.SetActive(true);
        // Now the left side moves in and tabRoot, which is in neither list, grows by 1.2 times the
        // room: for 96 that is 100 + 115.2, rounded to 215.
        Assert.Equal((room, 0, MathF.Round(100 + 1.2f * room)), Places());
        Window.Size = new Vector2(1280, 720);

        RectTransform Part(string name) => new SceneObject(name, panel, isRect: true).Rect;

        (float, float, float) Places() => (MathF.Round(left.AnchoredPosition.X), MathF.Round(right.AnchoredPosition.X), MathF.Round(tabs.Width));
    }

    /// <summary>
    /// The text names the one active variant, then each piece with a digit on it. Type 1 writes to
    /// the lists A and B, type 2 to C and D, and type 3 shows no digits. Of two digits the tens
    /// come first: 25 in language 4 is 2 on piece 4 and 5 on piece 5.
    /// </summary>
    [Theory]
    [InlineData(7, 1, 1, "variant 0: A0=7 B0=7")]
    [InlineData(10, 1, 1, "variant 1: A1=1 B1=1 A2=0 B2=0")]
    [InlineData(25, 1, 4, "variant 3: A4=2 B4=2 A5=5 B5=5")]
    [InlineData(25, 2, 2, "variant 7: C4=2 D4=2 C5=5 D5=5")]
    [InlineData(9, 3, 1, "variant 4:")]
    public void ABadgeShowsItsNumberInEachLanguage(int number, int type, int language, string seen)
    {
        using var game = new HeadlessGame();
        // Each texture is named after its digit, so the name tells which one was put on a piece.
        var digits = Enumerable.Range(0, 10).Select(digit => new Texture($"{digit}", 1, 1, new byte[4])).ToArray();
        var badge = new SceneObject("badge").Add(new EffectsRank
        {
            LangueList = Nodes("variant ", 8), EffectNumList1 = digits, EffectNumList2 = digits,
            EffectMatListA = Nodes("A", 6), EffectMatListB = Nodes("B", 6), EffectMatListC = Nodes("C", 6), EffectMatListD = Nodes("D", 6),
        });

        badge.setEffectNum(number, type, language);

        // Pieces without a texture are left out, so a digit on a wrong piece would appear in the
        // text.
        var pieces = Enumerable.Range(0, 6).SelectMany(i => new[] { badge.EffectMatListA[i], badge.EffectMatListB[i], badge.EffectMatListC[i], badge.EffectMatListD[i] })
            .Where(piece => piece.Get<ModelRenderer>()!.Material!.MainTexture != null)
            .Select(piece => $" {piece.Name}={piece.Get<ModelRenderer>()!.Material!.MainTexture!.Name}");
        Assert.Equal(seen, $"{Assert.Single(badge.LangueList, node => node.IsSelfActive).Name}:{string.Concat(pieces)}");

        static SceneObject[] Nodes(string name, int count) => [.. Enumerable.Range(0, count).Select(i =>
        {
            var node = new SceneObject($"{name}{i}");
            // Each node has a material of its own; a shared one would show the same digit on every
            // piece.
            node.Add(new ModelRenderer { SharedMaterials = [new Material()] });
            return node;
        })];
    }
}
