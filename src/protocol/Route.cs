using Google.Protobuf.Reflection;

namespace Orveline.Protocol;

/// <summary>
/// One line of "routes.txt": what travels on a topic. <see cref="Message"/> is null where the body is empty,
/// <see cref="Reply"/> where the answer, if any, comes as a push of its own.
/// </summary>
public sealed record Route(string Name, string Topic, MessageDescriptor? Message, MessageDescriptor? Reply);
