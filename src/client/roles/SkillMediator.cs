namespace Orveline.Client;

/// <summary>Stands for the skills among the mediators.</summary>
public class SkillMediator : Mediator
{
    public const string NAME = "SkillMediator";

    public SkillMediator() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
