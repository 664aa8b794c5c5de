/*
 * Checks that ReferencePool hands out spare objects again, clears them and keeps correct counts,
 * also under many threads. The pool and its strict check are static and outlive a test, so the
 * class empties the pool before and after each one and switches the check off again.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public sealed class ReferencePoolTests : IDisposable
{
    public ReferencePoolTests() => ReferencePool.ClearAll();

    public void Dispose()
    {
        ReferencePool.ClearAll();
        ReferencePool.EnableStrictCheck = false;
    }

    [Fact]
    public void GivesBackTheOldestSpareObjectCleared()
    {
        var first = ReferencePool.Acquire<Buff>();
        first.Id = 7;
        ReferencePool.Release(first);
        // The released object is older than these two, so the next Acquire must return it.
        ReferencePool.Add<Buff>(2);

        Assert.Same(first, ReferencePool.Acquire(typeof(Buff)));
        Assert.Equal(0, first.Id);

        ReferencePool.Remove<Buff>(5);
        // The numbers are 0 spare, 1 in use, 2 acquired, 1 released, 3 added and 2 removed. The
        // first Acquire had to create its object, which counts as added, and of the 5 to remove
        // only 2 were there.
        Assert.Equal(
            [new ReferencePoolInfo(typeof(Buff), 0, 1, 2, 1, 3, 2)],
            ReferencePool.GetAllReferencePoolInfos());
    }

    [Fact]
    public void ADoubleReleaseIsRefusedWhileChecksAreOn()
    {
        ReferencePool.EnableStrictCheck = true;
        var buff = ReferencePool.Acquire<Buff>();
        ReferencePool.Release(buff);

        Assert.Throws<FrameworkException>(() => ReferencePool.Release(buff));
        // string doesn't implement IReference and is turned away.
        Assert.Throws<FormatException>(() => ReferencePool.Acquire(typeof(string)));
        Assert.Equal(1, ReferencePool.GetAllReferencePoolInfos()[0].UnusedReferenceCount);
    }

    [Fact]
    public void CountsHoldWithManyThreads()
    {
        Parallel.For(0, 8, _ =>
        {
            for (var i = 0; i < 2000; i++) ReferencePool.Release(ReferencePool.Acquire<Buff>());
        });

        var info = ReferencePool.GetAllReferencePoolInfos()[0];
        // 8 loops of 2000 rounds make 16000. How many objects were created depends on timing, but
        // all of them must be spare in the end.
        Assert.Equal((0, 16000, 16000), (info.UsingReferenceCount, info.AcquireReferenceCount, info.ReleaseReferenceCount));
        Assert.Equal(info.AddReferenceCount, info.UnusedReferenceCount);
    }

    private sealed class Buff : IReference
    {
        public int Id { get; set; }

        public void Clear() => Id = 0;
    }
}
