/*
 * Each play switches the effect object on, starts its timeline, particles and sound, and switches
 * it off after a wait whose length comes from the particles, else the timeline, else the setting,
 * else 0.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows an effect and hides it when it is over.</summary>
public sealed class UIEffectPlayer : Component
{
    [FromTemplate] private readonly bool _playOnAwake = false;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goEffectRes = null;

    private int _plays; // counts the plays, so that the end of an older one doesn't hide the newer

    [BoundInTemplate]
    public void Play() => Run().Forget();

    protected override void OnCreated()
    {
        if (_playOnAwake)
            Play();
    }

    private async Task Run()
    {
        if (_goEffectRes is not { } effect)
            return;
        int play = ++_plays;
        effect.SetActive(true);
        UIEffectPerformSetting? setting = effect.Get<UIEffectPerformSetting>();
        double duration = setting?.DefaultDuration ?? 0;
        if (effect.Get<TimelineDirector>() is { } director)
        {
            director.Stop();
            director.Play();
            duration = director.Duration;
        }

        if (effect.Get<Particles>() is { } particles)
        {
            particles.Play();
            // A particle born at the end of the emission still lives its full lifetime, so 2 s and
            // 0.5 s give 2.5 s. This replaces the timeline's length even when that is longer.
            duration = particles.Duration + particles.Lifetime;
        }

        AudioManager.PlaySound(setting?.AudioEffect);
        await Wait.Seconds(duration, Destroyed);
        if (play == _plays && effect.Exists())
            effect.SetActive(false);
    }
}
