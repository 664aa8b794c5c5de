/*
 * Runs seven makers in turn with the same output folder, so that one call writes all their models;
 * an exception in one keeps the later ones from running.
 */
using Orveline.Content.Models.Avatars;
using Orveline.Content.Models.Heroes;
using Orveline.Content.Models.Merchant;
using Orveline.Content.Models.Scenery;

namespace Orveline.Content.Models;

/// <summary>Makes the files of all models.</summary>
public static class ModelsMaker
{
    public static void Make(string folder)
    {
        HeroMaker.Make(folder);
        AvatarMaker.Make(folder);
        MerchantMaker.Make(folder);
        BoardMaker.Make(folder);
        TableMaker.Make(folder);
        StageMaker.Make(folder);
        EffectModels.Make(folder);
    }
}
