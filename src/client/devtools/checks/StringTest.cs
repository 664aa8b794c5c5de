/*
 * Plays the same skill twice on a key press, once with buffs made by new and once with buffs from
 * the pool. OnFrame picks the number of buffs, and play passes it with a running skill number to
 * PlaySkill and PlaySkill2, which log each buff. Afterwards OnFrame copies the pool's counters
 * into the properties, so they already include what was played in that frame.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>
/// Compares new objects with those of the <see cref="ReferencePool"/>: each press of A plays a skill that triggers hundreds of
/// buffs, once with either. The counters are those of the pool.
/// </summary>
public sealed class StringTest : Component
{
    private int _skillNumber;

    /// <summary>A page that is asked for at the start; its content doesn't matter.</summary>
    public string url { get; set; } = "";

    public int UnusedReferenceCount { get; private set; }

    public int UsingReferenceCount { get; private set; }

    public int AcquireReferenceCount { get; private set; }

    public int ReleaseReferenceCount { get; private set; }

    public int AddReferenceCount { get; private set; }

    public int RemoveReferenceCount { get; private set; }

    public static void PlaySkill(int number, int buffCount)
    {
        var skill = new Skill();
        for (var id = 0; id < buffCount; id++) skill.Add(new Buff { Id = id });
        foreach (var buff in skill.Buffs) Log.Info($"reference ,第{number}个技能,触发buff:{buff.Id}");
    }

    public static void PlaySkill2(int number, int buffCount)
    {
        var skill = new Skill2();
        for (var id = 0; id < buffCount; id++)
        {
            var buff = ReferencePool.Acquire<Buff2>();
            buff.Id = id;
            skill.Add(buff);
        }

        foreach (var buff in skill.Buffs)
        {
            Log.Info($"normal ,第{number}个技能,触发buff:{buff.Id}");
            // The buff is logged before this, because once released it belongs to the pool and its
            // Id can't be relied on. The list still refers to it, but nothing reads the list after
            // the loop.
            ReferencePool.Release(buff);
        }
    }

    protected override void OnStart()
    {
        if (url != "") WebRequest.Get(url);
    }

    protected override void OnFrame(float seconds)
    {
        if (Input.WentDown(Key.A)) play(Chance.Range(800, 1000));
        // Only the first entry is read. While the pool reports none, the counters keep their last
        // values.
        if (ReferencePool.GetAllReferencePoolInfos() is not [var info, ..]) return;

        UnusedReferenceCount = info.UnusedReferenceCount;
        UsingReferenceCount = info.UsingReferenceCount;
        AcquireReferenceCount = info.AcquireReferenceCount;
        ReleaseReferenceCount = info.ReleaseReferenceCount;
        AddReferenceCount = info.AddReferenceCount;
        RemoveReferenceCount = info.RemoveReferenceCount;
    }

    private void play(int buffCount)
    {
        // The switch is static, so it applies to the pool as a whole and not just to this test.
        ReferencePool.EnableStrictCheck = false;
        _skillNumber++;
        PlaySkill(_skillNumber, buffCount);
        PlaySkill2(_skillNumber, buffCount);
    }

    public sealed class Buff
    {
        public int Id { get; set; }
    }

    public sealed class Skill
    {
        public LinkedList<Buff> Buffs { get; } = [];

        public void Add(Buff buff) => Buffs.AddLast(buff);
    }

    public sealed class Buff2 : IReference
    {
        public int Id { get; set; }

        /// <summary>
        /// Puts Id back to its default, so a reused buff carries nothing over; PlaySkill2 sets it
        /// anew after each Acquire.
        /// </summary>
        public void Clear() => Id = 0;
    }

    public sealed class Skill2
    {
        public LinkedList<Buff2> Buffs { get; } = [];

        public void Add(Buff2 buff) => Buffs.AddLast(buff);
    }
}
