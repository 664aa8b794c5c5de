/*
 * Checks that the log file is started afresh and that records written by several threads at once
 * stay whole. Device kind and folder are set before the component starts, so that it writes into
 * the test's own folder.
 */
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Framework;

public class SaveLogLocalTests
{
    [Fact]
    public void WritesWholeRecordsFromAllThreadsIntoANewFile()
    {
        using var game = new HeadlessGame();
        Device.Current.Kind = DeviceKind.Android;
        Device.Current.PersistentFolder = game.Folder;
        var file = Path.Combine(game.Folder, "logInfo.txt");
        File.WriteAllText(file, "earlier run");
        new SceneObject("Log").Add<SaveLogLocal>();
        game.Play();

        Parallel.For(0, 8, thread =>
        {
            for (var i = 0; i < 50; i++) Log.Warning($"{thread} {new string('x', 300)}");
        });

        var records = File.ReadAllLines(file);
        // 8 threads with 50 warnings each make 400 lines; a leftover from the earlier run would be
        // one too many.
        Assert.Equal(400, records.Length);
        // The long run of x makes mixed records visible, since a foreign piece inside it breaks
        // the pattern.
        Assert.All(records, record => Assert.Matches("^Warning：[0-7] x{300}    堆栈信息：$", record));
    }
}
