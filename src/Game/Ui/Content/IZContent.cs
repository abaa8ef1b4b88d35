using System.Globalization;

namespace Zentor.Game.Ui;

/// <summary>What a name's or description's parameter stands for.</summary>
public enum ParamType
{
    /// <summary>The text of that id.</summary>
    StringID,

    /// <summary>Itself.</summary>
    Value,
}

/// <summary>Base of the records that say how something of the design data is shown. They are only read.</summary>
public abstract class IZContent<T> where T : IZContent<T>
{
    /// <summary>The design row's.</summary>
    public long ID;

    public long NameID;
    public ParamType[] NameParamType = [];

    /// <summary>What the name's {0}, {1} … stand for.</summary>
    public string[] NameParamValue = [];

    public long DescriptionID;
    public ParamType[] DescParamType = [];
    public string[] DescParamValue = [];

    public string Name => Format(NameID, NameParamType, NameParamValue);

    public string Description => Format(DescriptionID, DescParamType, DescParamValue);

    /// <summary>Empty for no text.</summary>
    protected static string TextOf(long id) => id < 1 ? "" : LocalizationManager.Get(id);

    private static string Format(long id, ParamType[] types, string[] values)
    {
        string format = TextOf(id);
        if (types.Length == 0 || format.Length == 0)
            return format;
        object[] arguments = new object[types.Length];
        for (int i = 0; i < types.Length; i++)
        {
            string value = i < values.Length ? values[i] : "";
            arguments[i] = types[i] == ParamType.StringID && long.TryParse(value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long text)
                ? LocalizationManager.Get(text)
                : value;
        }

        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, arguments);
        }
        catch (FormatException)
        {
            return format;
        }
    }
}
