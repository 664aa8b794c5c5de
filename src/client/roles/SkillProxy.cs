using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the tables of skills and effects.</summary>
public class SkillProxy : Proxy
{
    public const string NAME = "SkillProxy";

    public SkillProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
