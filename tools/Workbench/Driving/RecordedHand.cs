using System.Globalization;
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.BattleView;

namespace Zentor.Workbench.Driving;

/// <summary>
/// A flight as it was steered once: "FRAME X Y" a line, in pictures since the battle was made and units of the screen. The first
/// one puts the finger down. When the battle lasts longer than it did, the movements begin again.
/// </summary>
internal sealed class RecordedHand : IHand
{
    private readonly List<(int Frame, Vector2 Place)> _moves = [];
    private int _next;
    private int _offset;

    public RecordedHand(string file)
    {
        foreach (string line in File.ReadLines(file).Where(line => line.Length > 0 && line[0] != '#'))
        {
            int[] numbers = [.. line.Split(' ')
                .Select(part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : -1)];
            if (numbers is not [>= 0, >= 0, >= 0])
                throw new CommandException($"{file}: '{line}' is no movement");
            _moves.Add((numbers[0], new Vector2(numbers[1], numbers[2])));
        }

        if (_moves.Count < 2)
            throw new CommandException($"{file} holds no flight");
    }

    public static void Write(string file, IEnumerable<(int Frame, Vector2 Place)> moves) =>
        File.WriteAllLines(file,
            moves.Select(move => string.Create(CultureInfo.InvariantCulture, $"{move.Frame} {move.Place.X:0} {move.Place.Y:0}")));

    public IEnumerable<InputEvent> Move(ZWorldBehaviour battle, int frame, bool isDown)
    {
        for (; _moves[_next].Frame + _offset <= frame; Advance())
        {
            yield return new InputEvent(isDown ? InputKind.PointerMove : InputKind.PointerDown, 0, _moves[_next].Place);
            isDown = true;
        }
    }

    private void Advance()
    {
        if (++_next < _moves.Count)
            return;
        _next = 1;
        _offset += _moves[^1].Frame - _moves[0].Frame;
    }
}
