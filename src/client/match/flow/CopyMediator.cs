namespace Orveline.Client;

/// <summary>Will build and clear the scene of a match; so far it only has its place among the mediators.</summary>
public class CopyMediator() : Mediator(NAME)
{
    public const string NAME = "CopyMediator";
}
