// The game's frame, scenes and services are one for the whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
