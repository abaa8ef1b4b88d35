global using Quorvane.Event;
global using Zentor.Core;
global using Zentor.Engine;
global using Zentor.Game.Services;
