/*
 * Checks that the debugger's condition capture reports a skill in the frame in which it fires. The
 * test sets the mode and conditions, brackets each arena frame with BeginFrame and EndFrame, and
 * notes the frame number whenever UpdateFrame is raised. All of that debugger state is static, so
 * it has to be put back afterwards.
 */
using Zentor.Battle.Debugging;

namespace Zentor.Battle.Tests;

public sealed class DebuggingTests : IDisposable
{
    private readonly Arena _arena = new();

    public void Dispose()
    {
        ZWorldDebug.Mode = ZWorldDebug.CaptureMode.None;
        ZWorldDebug.Conditions.Clear();
        _arena.Dispose();
    }

    /// <summary>Also when the skill kills its owner.</summary>
    [Fact]
    public void A_skill_is_caught_when_it_fires()
    {
        long skill = _arena.Skill(Arena.Self, new Design.Effect { DirectDeath = 1 }, Arena.Every(1, first: 0.5));
        ZEntity unit = _arena.Join(0, 0, skills: skill);
        unit.Asset = "moth";
        ZWorldDebug.Mode = ZWorldDebug.CaptureMode.Condition;
        // The second condition names another asset and must not match, which Assert.Single checks
        // in the handler.
        ZWorldDebug.Conditions.AddRange([new SkillTriggerCondition((int)skill, "moth"), new SkillTriggerCondition((int)skill, "bee")]);
        var frames = new List<int>();
        ZWorldDebug.UpdateFrame += Note;
        for (int i = 0; i < 40; i++)
        {
            ZWorldDebug.BeginFrame();
            _arena.Frames(1);
            ZWorldDebug.EndFrame();
        }

        // The event is static and would keep the handler, and with it this arena, alive for later
        // tests.
        ZWorldDebug.UpdateFrame -= Note;
        // At 32 frames a second the wait is 16 frames: 1 + 16 = 17.
        Assert.Equal([17], frames); // half a second after the first frame asked

        void Note()
        {
            Assert.Same(unit, Assert.IsType<ZSkill>(Assert.Single(ZWorldDebug.ConditionMatches)).Owner);
            frames.Add(_arena.World.Timer.CurLogicalFrame);
        }
    }
}
