namespace Orveline.Game.Lab;

/// <summary>A scene in which developers try out one part of the game.</summary>
/// <param name="Name">by which "play --scene" opens it</param>
/// <param name="Help">one line on what to do</param>
/// <param name="Build">puts everything into the frame</param>
internal sealed record TestScene(string Name, string Title, string Help, Action<SceneFrame> Build);
