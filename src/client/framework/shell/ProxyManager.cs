using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Reads what the proxies need and creates them, in the order in which they are woken later.</summary>
public sealed class ProxyManager : Proxy
{
    public const string NAME = "ProxyManager";

    public ProxyManager() : base(NAME)
    {
        XmlManager.instance.start();
        readResourcePaths();

        registerProxy(new LoginProxy());
        registerProxy(new SDKProxy());
        registerProxy(new AnnouncerProxy());
        registerProxy(new SkillProxy());
        registerProxy(new RoleProxy());
        registerProxy(new CopyProxy());
        registerProxy(new FightProxy());
        registerProxy(new EquipProxy());
        registerProxy(new GroupBuffProxy());
        registerProxy(new BuffProxy());
        registerProxy(new TriggerProxy());
    }

    /// <summary>The scripts' table of resource ids and where each asset lies.</summary>
    private static void readResourcePaths()
    {
        foreach (var (id, url) in ConfTable.readNamed("ResPath", (id, row) => (id, SystemTools.toString(row, "url"))))
            AssetsManager.instance.addPathById(id, url);
    }
}
