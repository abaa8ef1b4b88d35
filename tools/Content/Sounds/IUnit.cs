namespace Zentor.Content.Sounds;

/// <summary>A stage that a sound runs through, sample by sample.</summary>
public interface IUnit
{
    void Next(ref float left, ref float right);
}
