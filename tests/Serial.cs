// The game has one main thread and much static state, as its battles do: tests run one after another.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
