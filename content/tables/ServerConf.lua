-- The game servers: name and state are ids of texts. Without host and port it is the server of this machine.
return {
    { name = "server_maple", state = "server_quiet" },
}
