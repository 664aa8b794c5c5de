using System.Collections;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The script host of the older launcher. On a phone it first copies the files that came with the program to where
/// updates can replace them, and only then begins.
/// </summary>
public sealed class LuaManager : LuaManager_New
{
    /// <param name="onReady">called on a phone when the files are copied and the scripts can start</param>
    public LuaManager(Action onReady)
    {
        if (Device.Current.IsMobile && !AbMove.isDone)
        {
            Routines.Start(moveAbs(onReady));
            return;
        }

        init();
        if (Device.Current.IsMobile) onReady();
    }

    protected override bool hasGameStates => false;

    /// <summary>Lets the debugger's scripts find it at this address.</summary>
    public void OpenZbsDebugger(string ip)
    {
        if (!Directory.Exists(LuaConst.zbsDir))
        {
            Log.Warning("ZeroBraneStudio not install or LuaConst.zbsDir not right");
            return;
        }

        loader!.AddFolder(LuaConst.zbsDir);
        lua!["DebugServerIp"] = ip;
    }

    private IEnumerator moveAbs(Action onReady)
    {
        var names = AbMove.readNames();
        Log.Info($"将写入 {names.Length} 个文件...");
        var copied = 0;
        foreach (var name in names)
        {
            if (AbMove.tryCopy(name)) copied++;
            yield return null;
        }

        Log.Info($"共写入：{names.Length}个文件, 成功{copied}个，失败{names.Length - copied}个");
        // What failed is tried again at the next start.
        if (copied == names.Length) AbMove.finish();
        init();
        onReady();
        Log.Info("资源文件移动已经完成!");
    }
}
