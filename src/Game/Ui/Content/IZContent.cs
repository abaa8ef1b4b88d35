using System.Globalization;

namespace Zentor.Game.Ui;

/// <summary>How a parameter of a name or description is turned into text.</summary>
public enum ParamType
{
    /// <summary>The text with that number.</summary>
    StringID,

    /// <summary>The value itself.</summary>
    Value,
}

/// <summary>Base of the content records: names, descriptions and pictures of the design data's rows. They are only read.</summary>
public abstract class IZContent<T> where T : IZContent<T>
{
    /// <summary>Number of the design row.</summary>
    public long ID;

    public long NameID;
    public ParamType[] NameParamType = [];

    /// <summary>Values for {0}, {1} … in the name.</summary>
    public string[] NameParamValue = [];

    public long DescriptionID;
    public ParamType[] DescParamType = [];
    public string[] DescParamValue = [];

    public string Name => Format(NameID, NameParamType, NameParamValue);

    public string Description => Format(DescriptionID, DescParamType, DescParamValue);

    /// <summary>The text with that number; empty below 1.</summary>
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
            arguments[i] = types[i] == ParamType.StringID
                && long.TryParse(value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long text)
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
