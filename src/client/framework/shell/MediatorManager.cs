using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Creates the mediators, in the order in which they are woken later.</summary>
public sealed class MediatorManager : Mediator
{
    public const string NAME = "MediatorManager";

    private const int CommonResourcesPriority = -10;

    public MediatorManager() : base(NAME)
    {
        onRegister();

        registerMediator(new CopyMediator(
            mediator => new CopyStateManager(mediator, GuideMediator.makeOperation(mediator)), GuideMediator.makeAuxilliary));
        registerMediator(new RoleMediator());
        registerMediator(new SkillMediator());
        registerMediator(new ChessPlayerMediator());
        registerMediator(new GuideMediator());
    }

    /// <summary>Asks for what all screens share, when assets come from packages.</summary>
    public override void onRegister()
    {
        if (FrameworkCommon.loadType is LoadType.AbFromeRemote or LoadType.FromeStreamingAssets)
            loadResourceByPaths(null, LoadPanelType.NONE, CommonResourcesPriority, "effect/", "font/");
    }
}
