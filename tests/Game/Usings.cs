global using Quorvane.Event;
global using Zentor.Core;
global using Zentor.Engine;
global using Zentor.Game.Services;
global using Zentor.Tests;
global using Zentor.Workbench.Driving;
global using Timer = Zentor.Game.Services.Timer;

[assembly: CollectionBehavior(DisableTestParallelization = true)] // one world, one loop
