/*
 * Turns a battle into lines of text from two sides: callbacks write at once what they are told,
 * and Update writes what the world's command lists and the runner's hashes hold. Follow has to
 * hand over the runner before the first Update. The writer belongs to the caller and is neither
 * flushed nor closed here.
 */
using Zentor.Battle;

namespace Zentor.Workbench.Battles;

/// <summary>Writes a line for each event of a battle, and each frame's hash: frame, kind, entity, value.</summary>
internal sealed class BattleTrace(TextWriter output) : IWorldBehaviour
{
    private BattleRunner? _runner;
    /// <summary>
    /// How many hashes are written already, and so the index of the next one.
    /// </summary>
    private int _hashed;

    /// <summary>
    /// Zero until Follow is called, so callbacks can write before there is a runner.
    /// </summary>
    private int Frame => _runner?.Frame ?? 0;

    public void Follow(BattleRunner runner) => _runner = runner;

    /// <summary>After each update. Hits of several frames in one update carry the last frame's number.</summary>
    public void Update()
    {
        // The lists are only read here, not emptied; an entry still there at the next Update would
        // be written again.
        ZBehaviourCommands commands = _runner!.World.Commands;
        foreach (ZGotDamageArg hit in commands.GotDamages)
            output.WriteLine($"{Frame} hit {hit.Entity.Asset} {(double)hit.Damage.Value:0.###} left {(double)(hit.Entity.Attributes?.HP.Value ?? Fixed64.Zero):0.###}{Kinds(hit.Damage.Modifier)}");
        foreach (ZBuffEventArg buff in commands.BuffEvents)
            output.WriteLine($"{Frame} buff-{buff.EventKind} {buff.Instance.Owner.Asset} {buff.Instance.ID}");
        foreach (ZTimeline timeline in commands.TimelinePlayed)
            output.WriteLine($"{Frame} path {timeline.Bindings.Asset} {timeline.timelineAsset.AssetName}");
        // Index 0 is frame 1. If three are written and an update brings the count to six, this
        // adds frames 4, 5 and 6, each under its own number.
        for (; _hashed < _runner.Hashes.Count; _hashed++)
            output.WriteLine($"{_hashed + 1} hash {_runner.Hashes[_hashed]:x16}");
    }

    /// <summary>
    /// No entity gets a behaviour; its joining is still written by OnEntityAdded.
    /// </summary>
    public IEntityBehaviour? NewBehaviour(string asset, int phases) => null;

    public void OnEntityAdded(ZEntity entity)
    {
        // An entity without a transform is written as joining at 0 0.
        FVector2 place = entity.Transform?.worldPosition ?? FVector2.zero;
        output.WriteLine($"{Frame} join {entity.Asset} at {(double)place.x:0.##} {(double)place.y:0.##}");
    }

    public void OnEntityEvent(ZEntity entity, ZEntityEventKind kind)
    {
    }

    public void OnEvent(ZWorldEvents e) => output.WriteLine($"{Frame} event {e}");

    // Run it at once. A picture may delay the battle here, but the trace mustn't change it.
    public void PostAction(Action<IWorldBehaviour> action) => action(this);

    public void StartQTE(Design.QTEType data, IEntityBehaviour? receiver, IEntityBehaviour? caster) =>
        output.WriteLine($"{Frame} qte {data.Operation}");

    public void StartDialogue(string assetName) => output.WriteLine($"{Frame} dialogue {assetName}");

    /// <summary>
    /// Several flags add up, as in " critical shield". Each word brings its own leading space, so a
    /// plain hit ends without one.
    /// </summary>
    private static string Kinds(Int32Flags modifier) =>
        (modifier.Any(DamageModifiers.Critical) ? " critical" : "")
        + (modifier.Any(DamageModifiers.Defense) ? " reduced" : "")
        + (modifier.Any(DamageModifiers.Immunity) ? " immune" : "")
        + (modifier.Any(DamageModifiers.Shield) ? " shield" : "")
        + (modifier.Any(DamageModifiers.Kill) ? " kill" : "")
        + (modifier.Any(DamageModifiers.Health) ? " healed" : "");
}
