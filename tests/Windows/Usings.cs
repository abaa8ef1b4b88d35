global using Quorvane.Event;
global using Zentor.Core;
global using Zentor.Engine;
global using Zentor.Game.Services;
global using Zentor.Game.Ui;
global using Zentor.Game.Windows;
global using Zentor.Tests;

[assembly: CollectionBehavior(DisableTestParallelization = true)] // one world, one loop
