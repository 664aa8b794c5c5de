/*
 * Checks that TaskManager runs one task at a time, lower priority numbers first and equal ones in
 * the order they were added. Nothing runs before update, so "first" can still overtake "slow",
 * which was added before it.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public class TaskManagerTests
{
    [Fact]
    public void RunsOneTaskAtATimeByPriorityAndThenInOrder()
    {
        var tasks = new TaskManager();
        var log = new List<string>();
        var slow = new Recorded("slow", log) { Frames = 3 };
        tasks.addTask(slow);
        tasks.addTask(new Recorded("a", log));
        tasks.addTask(new Recorded("b", log));
        tasks.addTask(new Recorded("first", log) { priority = -1 });
        var taken = new Recorded("taken back", log);
        tasks.addTask(taken);
        tasks.removeTask(taken);

        // A task that finishes at once takes two steps: one to run, one to leave.
        for (var frame = 0; frame < 10; frame++)
        {
            log.Add("|");
            tasks.update();
        }

        // Each bar is one update. "slow" works in three of them and leaves in a fourth, and the
        // task taken back never appears.
        Assert.Equal("| first | | slow | slow | slow | | a | | b |", string.Join(" ", log));
    }

    private sealed class Recorded(string name, List<string> log) : TaskBase
    {
        public int Frames { get; set; } = 1;

        public override void execute()
        {
            log.Add(name);
            // The manager lets go of a task through its state, so execute is called again each
            // frame until this is set.
            if (--Frames == 0) state = TaskState.Finished;
        }
    }
}
