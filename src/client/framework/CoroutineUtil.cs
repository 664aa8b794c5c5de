/*
 * Start and StopAll work on the one host component that create builds, so StopAll reaches the
 * routines of every caller, not just your own.
 */
using System.Collections;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Runs routines for objects that are no components. They go on across scenes.</summary>
public sealed class CoroutineUtil : Component
{
    private static readonly Singleton<CoroutineUtil> _instance = new(create);

    public static CoroutineUtil instance => _instance.Value;

    public static Routine Start(IEnumerator routine) => instance.StartRoutine(routine);

    /// <summary>
    /// Goes to the routine itself, without asking for the host.
    /// </summary>
    public static void Stop(Routine routine) => routine.Stop();

    public static void StopAll() => instance.StopRoutines();

    private static CoroutineUtil create()
    {
        var host = new SceneObject("Coroutine");
        // The routines run on this host, so it has to outlast the scene.
        host.KeepAcrossScenes();
        return host.Add<CoroutineUtil>();
    }
}
