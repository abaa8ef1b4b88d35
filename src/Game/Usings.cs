global using Quorvane.Event;
global using Zentor.Game.Services;
global using Timer = Zentor.Game.Services.Timer;
