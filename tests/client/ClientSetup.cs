using System.Runtime.CompilerServices;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests;

/// <summary>Gives every <see cref="HeadlessGame"/> of these tests a fresh client whose event bus and timers run.</summary>
internal static class ClientSetup
{
    [ModuleInitializer]
    internal static void Prepare()
    {
        Templates.AddAssembly(typeof(GameFacade).Assembly);
        HeadlessGame.Resetting += () =>
        {
            Singletons.Reset();
            // Before anyone asks for a plain facade.
            _ = GameFacade.instance;
            new SceneObject("Frame").Add<FacadeFrame>();
            Timmer.instance.start();
        };
    }

    /// <summary>Does the shell's part of the frame for tests that run without the shell.</summary>
    private sealed class FacadeFrame : Component
    {
        protected override void OnShellFrame(float seconds)
        {
            if (Main_New.instance == null) GameFacade.instance.update();
        }
    }
}
