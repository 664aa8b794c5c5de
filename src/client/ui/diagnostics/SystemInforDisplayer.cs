using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Writes into a label how much memory the game uses, once a second.</summary>
public sealed class SystemInforDisplayer(Text allMemoryTf)
{
    private const int Megabyte = 1_000_000;

    public void start(Event? e)
    {
        refresh(null);
        Timmer.instance.addDelayCallBack(1, -1, refresh, null);
    }

    public void stop() => Timmer.instance.removeDelayCallBack(refresh);

    private void refresh(object? data)
    {
        var (all, heap, used) = (Environment.WorkingSet, GC.GetGCMemoryInfo().TotalCommittedBytes, GC.GetTotalMemory(forceFullCollection: false));
        // What the runtime holds ready for new objects is reserved and unused.
        var unused = Math.Max(0, heap - used);
        (string Label, long Bytes)[] lines =
        [
            ("TotalReserved:", all), ("TotalAllocated:", all - unused), ("UnUsedReserved:", unused),
            ("RuntimeHeap:", heap), ("RuntimeUsed:", used), ("UsedHeap:", GC.GetGCMemoryInfo().HeapSizeBytes),
        ];
        allMemoryTf.Content = string.Join('\n', lines.Select(line => line.Label + (line.Bytes / Megabyte).ToString(CultureInfo.InvariantCulture) + "M"));
    }
}
