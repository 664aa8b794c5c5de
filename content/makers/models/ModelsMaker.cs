using Orveline.Content.Models.Heroes;
using Orveline.Content.Models.Render;
using Orveline.Content.Models.Scenery;

namespace Orveline.Content.Models;

/// <summary>Makes all models and the pictures drawn from them.</summary>
public static class ModelsMaker
{
    public static void Make(string outputFolder)
    {
        var models = Path.Combine(outputFolder, "models");
        HeroMaker.Make(models);
        HeroTemplates.Make(Path.Combine(outputFolder, "heroes"));
        BoardMaker.Make(models);
        TableMaker.Make(models);
        StageMaker.Make(models);
        EffectModels.Make(models);
        Portraits.Make(Path.Combine(outputFolder, "portraits"));
        Backdrops.Make(Path.Combine(outputFolder, "backdrops"));
    }
}
