// The design document and the hand-over store are the program's own: two battles at a time would share them.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]
