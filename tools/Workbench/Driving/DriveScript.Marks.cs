using Zentor.Game.Highlights;

namespace Zentor.Workbench.Driving;

// The step "marks".
public sealed partial class DriveScript
{
    /// <summary>Prints each root node with the nodes below it that have a count of their own.</summary>
    private void TellMarks(string moment)
    {
        Wait(Tell());

        async Task Tell()
        {
            Console.WriteLine($"marks {moment}");
            foreach (IGrouping<string, Highlight> root in Highlight.Manager.Instance!.Nodes.GroupBy(node => node.Root.Key)
                .OrderBy(group => group.Key).ToArray())
            {
                List<string> marked = [];
                foreach (Highlight node in root)
                    if (await node.CheckSelf() is > 0 and var count)
                        marked.Add($"{node.Key} {count}");
                if (marked.Count > 0)
                    Console.WriteLine($"  {root.Key}: {string.Join(", ", marked)}");
            }
        }
    }
}
