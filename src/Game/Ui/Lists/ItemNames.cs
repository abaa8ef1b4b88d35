namespace Zentor.Game.Ui;

/// <summary>Names by which guides and scripts find a cell. Each is made once: lists scroll without garbage.</summary>
internal static class ItemNames
{
    private static readonly List<string> Items = [], Groups = [];

    public static string Item(int index) => Of(Items, "Item_", index);

    public static string Group(int index) => Of(Groups, "Group_", index);

    private static string Of(List<string> names, string prefix, int index)
    {
        while (names.Count <= index)
            names.Add(prefix + names.Count);
        return names[index];
    }
}
