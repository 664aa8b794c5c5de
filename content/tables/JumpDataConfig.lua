-- How high a hero jumps over which distance. The speed over the ground comes from the server.
return {
    { distance = 0, verticalSpeed = 0.8, horizontalSpeed = 5 },
    { distance = 3, verticalSpeed = 1.4, horizontalSpeed = 5 },
    { distance = 6, verticalSpeed = 2.2, horizontalSpeed = 5 },
    { distance = 12, verticalSpeed = 3.5, horizontalSpeed = 5 },
}
