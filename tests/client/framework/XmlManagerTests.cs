/*
 * Checks that XmlManager finds documents by the numbers in config.xml, for files in the packaged
 * folder as well as in the target path, and that a name leading out of its folder is refused.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Framework;

public class XmlManagerTests
{
    [Theory]
    [InlineData(LoadType.FromeResourcesPath)]
    [InlineData(LoadType.AbFromeRemote)]
    public void HandsOutTheDocumentsOfTheIndex(LoadType loadType)
    {
        using var game = new HeadlessGame();
        var isPackaged = loadType == LoadType.FromeResourcesPath;
        var root = Path.Combine(game.Folder, "files");
        FrameworkCommon.loadType = loadType;
        // The two folders swap roles with the load type, so a manager that looked in the wrong one
        // would find no index there.
        FrameworkCommon.targetPath = isPackaged ? game.Folder : root;
        Device.Current.PackagedFolder = isPackaged ? root : game.Folder;
        Write("config.xml", "<files><file id='1' name='misc.xml'/><file id='0' name=''/></files>");
        Write("misc.xml", "<misc hero='12'/>");

        XmlManager.instance.start();

        Assert.Equal(12, StringTools.toInt(XmlManager.instance.getXmlDocument(1)!.DocumentElement!, "hero"));
        // An entry without a file name gives null, not an exception.
        Assert.Null(XmlManager.instance.getXmlDocument(0));
        Assert.Throws<UnauthorizedAccessException>(() => XmlManager.instance.getXmlDocument("../../../secret.xml"));

        void Write(string name, string text)
        {
            Directory.CreateDirectory(Path.Combine(root, "Config/Xml"));
            File.WriteAllText(Path.Combine(root, "Config/Xml", name), text);
        }
    }
}
