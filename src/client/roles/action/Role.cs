namespace Orveline.Client;
public sealed class Role;
