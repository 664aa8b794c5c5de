/*
 * Keeps used objects in one queue per exact runtime class, so that Acquire can hand out a spare
 * before it creates a new one. The static methods find or make the class's ReferenceCollection
 * under the lock on ReferenceCollections, and the collection then works under the lock on its own
 * queue. Calls that pass a Type or an object go through a check that is active only in strict
 * mode; the generic calls rely on their constraints. Release resets an object with Clear before
 * queuing it, so a spare comes out in its first state.
 */
using System.Diagnostics.CodeAnalysis;

namespace Orveline.Client.Framework;

/// <summary>An object that can be used again.</summary>
public interface IReference
{
    /// <summary>Brings the object back to its first state, before it returns to the pool.</summary>
    void Clear();
}

/// <summary>Keeps spare objects, a queue for each class, and counts what happens to them. Any thread may use it.</summary>
public static class ReferencePool
{
    /// <summary>
    /// Also serves as the lock for itself. ClearAll and GetAllReferencePoolInfos hold it while they
    /// take the queue locks, so code that needs both must take this one first.
    /// </summary>
    private static readonly Dictionary<Type, ReferenceCollection> ReferenceCollections = [];

    /// <summary>
    /// Read without a lock, hence volatile: a change made on one thread becomes visible to the
    /// others.
    /// </summary>
    private static volatile bool _enableStrictCheck;

    static ReferencePool()
    {
        // The callback leaves neither spare objects, counters nor strict mode behind for whatever
        // follows a reset.
        Singletons.OnReset(() =>
        {
            ClearAll();
            EnableStrictCheck = false;
        });
    }

    /// <summary>Whether classes are checked, and objects that are released twice are refused. Slow: for finding mistakes.</summary>
    public static bool EnableStrictCheck
    {
        get => _enableStrictCheck;
        set => _enableStrictCheck = value;
    }

    /// <summary>
    /// Counts classes, not spare objects. A class gets its entry on first mention, even if that is
    /// a Remove that finds nothing.
    /// </summary>
    public static int Count
    {
        get
        {
            lock (ReferenceCollections) return ReferenceCollections.Count;
        }
    }

    public static T Acquire<T>() where T : class, IReference, new() => GetCollection(typeof(T)).Acquire<T>();

    public static IReference Acquire(Type? referenceType) => GetCheckedCollection(referenceType).Acquire();

    public static void Release(IReference? reference)
    {
        if (reference == null) throw new FrameworkException("引用类型无效");
        // The runtime type picks the queue, so an object held through an interface or base class
        // still returns to the queue of its own class.
        GetCheckedCollection(reference.GetType()).Release(reference);
    }

    public static void Add<T>(int count) where T : class, IReference, new() => GetCollection(typeof(T)).Add<T>(count);

    public static void Add(Type? referenceType, int count) => GetCheckedCollection(referenceType).Add(count);

    public static void Remove<T>(int count) where T : class, IReference => GetCollection(typeof(T)).Remove(count);

    public static void Remove(Type? referenceType, int count) => GetCheckedCollection(referenceType).Remove(count);

    public static void RemoveAll<T>() where T : class, IReference => GetCollection(typeof(T)).RemoveAll();

    public static void RemoveAll(Type? referenceType) => GetCheckedCollection(referenceType).RemoveAll();

    public static void ClearAll()
    {
        lock (ReferenceCollections)
        {
            foreach (var collection in ReferenceCollections.Values) collection.RemoveAll();
            // The counters go with the collections; a class that is used again starts from zero.
            ReferenceCollections.Clear();
        }
    }

    /// <summary>
    /// Each entry is consistent in itself, but the entries are read one after another, so other
    /// threads may change one class while the next is being read.
    /// </summary>
    public static ReferencePoolInfo[] GetAllReferencePoolInfos()
    {
        lock (ReferenceCollections)
            return [.. ReferenceCollections.Values.Select(collection => collection.GetInfo())];
    }

    /// <summary>
    /// Without strict mode an unsuitable type gets a collection like any other, and fails only when
    /// an object of it has to be created. Null is refused either way.
    /// </summary>
    private static ReferenceCollection GetCheckedCollection(Type? referenceType)
    {
        if (EnableStrictCheck)
        {
            if (referenceType is not { IsClass: true, IsAbstract: false })
                throw new FrameworkException("引用类型无效");
            if (!typeof(IReference).IsAssignableFrom(referenceType))
                throw new FormatException($"引用类型 '{referenceType.FullName}' 无效");
        }

        return GetCollection(referenceType);
    }

    private static ReferenceCollection GetCollection([NotNull] Type? referenceType)
    {
        if (referenceType == null) throw new FrameworkException("引用类型为空");
        lock (ReferenceCollections)
        {
            // Lookup and insertion share one lock, otherwise two threads could each make a
            // collection for the same class and one would be lost with its spares.
            if (!ReferenceCollections.TryGetValue(referenceType, out var collection))
                ReferenceCollections[referenceType] = collection = new ReferenceCollection(referenceType);
            return collection;
        }
    }

    /// <summary>The spare objects of one class. Its counters change together with its queue, under the queue's lock.</summary>
    private sealed class ReferenceCollection(Type referenceType)
    {
        private readonly Queue<IReference> _references = new();
        private readonly Type _referenceType = referenceType;
        /// <summary>
        /// Two sums hold whenever the queue's lock is free: using = acquired - released, and spare
        /// = added + released - acquired - removed. After Add(3) and one Acquire, that gives 1 in
        /// use and 3 + 0 - 1 - 0 = 2 spare.
        /// </summary>
        private int _usingReferenceCount;
        private int _acquireReferenceCount;
        private int _releaseReferenceCount;
        private int _addReferenceCount;
        private int _removeReferenceCount;

        public T Acquire<T>() where T : class, IReference, new()
        {
            // The cast holds because only objects of exactly this class enter the queue. A new
            // object is built after the lock is released, so its constructor doesn't block other
            // threads.
            return (T)(TakeSpare() ?? new T());
        }

        public IReference Acquire() => TakeSpare() ?? Create();

        public void Release(IReference reference)
        {
            // Runs outside the lock, and before the object is queued: once it is in the queue,
            // another thread may take it at once.
            reference.Clear();
            lock (_references)
            {
                // Searches the whole queue, so the cost grows with the number of spares. It throws
                // before any counter changes.
                if (EnableStrictCheck && _references.Contains(reference))
                    throw new FrameworkException("释放引用对象失败,该引用已被释放");
                _references.Enqueue(reference);
                _releaseReferenceCount++;
                _usingReferenceCount--;
            }
        }

        public void Add<T>(int count) where T : class, IReference, new()
        {
            Add(count, () => new T());
        }

        public void Add(int count) => Add(count, Create);

        public void Remove(int count)
        {
            lock (_references)
            {
                // Limits the count to what is there, so the counter grows only by objects really
                // dropped: 5 asked with 3 spare removes 3, and a negative count removes none.
                count = Math.Clamp(count, 0, _references.Count);
                _removeReferenceCount += count;
                for (; count > 0; count--) _references.Dequeue();
            }
        }

        public void RemoveAll() => Remove(int.MaxValue);

        public ReferencePoolInfo GetInfo()
        {
            lock (_references)
            {
                return new ReferencePoolInfo(_referenceType, _references.Count, _usingReferenceCount,
                    _acquireReferenceCount, _releaseReferenceCount, _addReferenceCount, _removeReferenceCount);
            }
        }

        /// <summary>
        /// Returns null when the queue is empty, and the caller must then create the object, which
        /// is already counted here as added. A first Acquire on an empty queue gives using 1,
        /// acquired 1, added 1; after a Release, the next one gives acquired 2 and added still 1.
        /// </summary>
        private IReference? TakeSpare()
        {
            lock (_references)
            {
                _usingReferenceCount++;
                _acquireReferenceCount++;
                if (_references.TryDequeue(out var spare)) return spare;
                _addReferenceCount++;
                return null;
            }
        }

        private void Add(int count, Func<IReference> create)
        {
            lock (_references)
            {
                // Zero or a negative count adds nothing. Counting one by one keeps the counter
                // equal to the queued objects if a constructor throws midway. Constructors run
                // under the queue's lock here.
                for (; count > 0; count--)
                {
                    _references.Enqueue(create());
                    _addReferenceCount++;
                }
            }
        }

        /// <summary>
        /// Needs a parameterless constructor, which the calls that pass a Type can't enforce at
        /// compile time.
        /// </summary>
        private IReference Create() => (IReference)Activator.CreateInstance(_referenceType)!;
    }
}

/// <summary>What one class's pool looked like at one moment.</summary>
/// <param name="ReferenceType">The pooled class.</param>
/// <param name="UnusedReferenceCount">Spare objects.</param>
/// <param name="UsingReferenceCount">Objects handed out and not given back yet.</param>
/// <param name="AcquireReferenceCount">Objects ever handed out.</param>
/// <param name="ReleaseReferenceCount">Objects ever given back.</param>
/// <param name="AddReferenceCount">Objects ever created.</param>
/// <param name="RemoveReferenceCount">Spare objects ever dropped.</param>
public readonly record struct ReferencePoolInfo(
    Type ReferenceType,
    int UnusedReferenceCount,
    int UsingReferenceCount,
    int AcquireReferenceCount,
    int ReleaseReferenceCount,
    int AddReferenceCount,
    int RemoveReferenceCount);

/// <summary>A mistake in the use of the framework.</summary>
public sealed class FrameworkException : Exception
{
    public FrameworkException()
    {
    }

    public FrameworkException(string message) : base(message)
    {
    }

    public FrameworkException(string message, Exception innerException) : base(message, innerException)
    {
    }
}
