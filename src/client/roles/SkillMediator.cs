namespace Orveline.Client;

/// <summary>Stands for the skills among the mediators. It has nothing to do.</summary>
public class SkillMediator : Mediator
{
    public const string NAME = "SkillMediator";

    public SkillMediator() : base(NAME)
    {
    }
}
