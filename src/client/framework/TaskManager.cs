namespace Orveline.Client.Framework;

public enum TaskState
{
    Unknow = 0,
    UnStart = 1,
    Executing = 2,
    Finished = 3,
}

public interface ITask
{
    int priority { get; set; }

    TaskState state { get; set; }

    bool isDone { get; }

    void execute();
}

/// <summary>
/// A piece of work for a <see cref="TaskManager"/>. <see cref="execute"/> is called in every frame until
/// it changes the state: to Finished when done, or to Executing when something else will finish it.
/// </summary>
public class TaskBase : ITask, IComparable<TaskBase>
{
    /// <summary>The smaller value runs first.</summary>
    public int priority { get; set; }

    public TaskState state { get; set; } = TaskState.UnStart;

    public bool isDone => state == TaskState.Finished;

    public virtual void execute()
    {
    }

    public int CompareTo(TaskBase? other)
    {
        return other == null ? -1 : priority.CompareTo(other.priority);
    }
}

/// <summary>Runs tasks one after the other, by priority and then in the order they came.</summary>
public sealed class TaskManager
{
    private readonly List<TaskBase> _executingPool = [];

    private List<TaskBase> _waitingPool = [];

    public void start()
    {
        Facade.instance.listen(CoreEventType.ENERT_FRAME, update);
    }

    public void stop()
    {
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, update);
    }

    public void addTask(TaskBase task)
    {
        _waitingPool.Add(task);
        // Order() keeps equal ones in place, List.Sort() would not.
        _waitingPool = [.. _waitingPool.Order()];
    }

    /// <summary>Takes back a task that waits; one that runs goes on.</summary>
    public void removeTask(TaskBase task)
    {
        _waitingPool.Remove(task);
    }

    public void update()
    {
        if (_executingPool.Count == 0 && _waitingPool.Count > 0)
        {
            _executingPool.Add(_waitingPool[0]);
            _waitingPool.RemoveAt(0);
        }

        for (var i = _executingPool.Count - 1; i >= 0; i--)
        {
            var task = _executingPool[i];
            if (task.isDone)
                _executingPool.RemoveAt(i);
            else if (task.state == TaskState.UnStart)
                task.execute();
        }
    }
}
