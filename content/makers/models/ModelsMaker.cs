using Orveline.Content.Models.Heroes;
using Orveline.Content.Models.Render;

namespace Orveline.Content.Models;

/// <summary>Makes all models and the pictures drawn from them.</summary>
public static class ModelsMaker
{
    public static void Make(string outputFolder)
    {
        HeroMaker.Make(Path.Combine(outputFolder, "models"));
        Portraits.Make(Path.Combine(outputFolder, "portraits"));
    }
}
