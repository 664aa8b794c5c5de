using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Shows a number of one or two digits on a badge effect. The badge has a variant for each language and count of
/// digits, and a piece of it for each digit; only the gallery shows it.
/// </summary>
[ScriptVisible]
public class EffectsRank : Component
{
    private const int Chinese = 1;
    private const int PiecesPerLanguage = 3;

    private int Type;

    // The pieces: for Chinese first, then for all other languages; of each the one that stands alone, the tens and the
    // units. The first badge has A and B, one behind the other, the second C and D.

    public SceneObject[] EffectMatListA { get; set; } = [];

    public SceneObject[] EffectMatListB { get; set; } = [];

    public SceneObject[] EffectMatListC { get; set; } = [];

    public SceneObject[] EffectMatListD { get; set; } = [];

    /// <summary>The variants: with one digit and with two, for Chinese and for others, of the first badge and of the second.</summary>
    public SceneObject[] LangueList { get; set; } = [];

    /// <summary>The digits of the first badge.</summary>
    public Texture[] EffectNumList1 { get; set; } = [];

    /// <summary>The digits of the second badge.</summary>
    public Texture[] EffectNumList2 { get; set; } = [];

    /// <param name="type">the badge, 1 or 2</param>
    public void setEffectNum(int Num, int type, int Langue)
    {
        Type = type;
        var variant = (type == 1 ? 0 : 4) + (Langue == Chinese ? 0 : 2) + (Num < 10 ? 0 : 1);
        for (var i = 0; i < LangueList.Length; i++) LangueList[i].SetActive(i == variant);

        if (type == 1) setEffectOpen(Num, Langue, EffectMatListA, EffectMatListB);
        else if (type == 2) setEffectOpen(Num, Langue, EffectMatListC, EffectMatListD);
    }

    public void setEffectOpen(int Num, int Langue, SceneObject[] listA, SceneObject[] listB)
    {
        var first = Langue == Chinese ? 0 : PiecesPerLanguage;
        SceneObject[][] pieces = [.. Enumerable.Range(first, PiecesPerLanguage).Select(piece => new[] { listA[piece], listB[piece] })];
        setEffectText(Num, Type == 1 ? EffectNumList1 : EffectNumList2, pieces);
    }

    /// <param name="EffectNumList">the digits</param>
    /// <param name="Lsit">what shows a digit that stands alone, the tens, and the units</param>
    public void setEffectText(int Num, Texture[] EffectNumList, SceneObject[][] Lsit)
    {
        var digits = Num.ToString(CultureInfo.InvariantCulture);
        if (Num < 10)
        {
            show(Lsit[0], digits[0]);
            return;
        }

        show(Lsit[1], digits[0]);
        show(Lsit[2], digits[1]);

        void show(SceneObject[] nodes, char digit)
        {
            foreach (var node in nodes) node.Get<Renderer>()!.Material!.MainTexture = EffectNumList[digit - '0'];
        }
    }
}
