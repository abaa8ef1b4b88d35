namespace Zentor.Battle;

public enum ZWorldEvents
{
    StartGame = 0,
}
