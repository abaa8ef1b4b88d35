namespace Zentor.Journeys.Tests;

/// <summary>Tests with a window or a loop of their own: a process has one. All others start programs, each class beside the others.</summary>
[CollectionDefinition(nameof(InThisProcess))]
public sealed class InThisProcess;
