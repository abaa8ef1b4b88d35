using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a skill in battle is shown.</summary>
public sealed class ZSkillContent : IZContent<ZSkillContent>
{
    public long YellID;

    /// <summary>Words that the pilot calls out when the skill is used.</summary>
    public string Yell => TextOf(YellID);

    public string SoundName = "";

    public SoundClip? SoundClip => AudioManager.GetAudioClip(SoundName);
}
