namespace Zentor.Journeys.Tests;

/// <summary>
/// Tests with a window or game loop in this process, which can have only one. The others start programs and run side by side.
/// </summary>
[CollectionDefinition(nameof(InThisProcess))]
public sealed class InThisProcess;
