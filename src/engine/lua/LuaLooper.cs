namespace Orveline.Engine;

/// <summary>Gives back to Lua, once a frame, what C# doesn't hold any more.</summary>
public sealed class LuaLooper(LuaRuntime lua) : Component
{
    protected override void OnLateFrame(float seconds) => lua.ReleaseDropped();
}
