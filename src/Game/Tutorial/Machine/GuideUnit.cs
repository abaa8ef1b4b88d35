using System.Text;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>
/// A guide script: a tutorial, the tour of a new part of the game, a story, or the help of a page. It is read once and can run
/// any number of times.
/// <code>
/// &lt;GuideUnit&gt;
///   &lt;WaitWindow windowName="UIBarWindow"/&gt;
///   &lt;If&gt;&lt;Core source="Account" condition="Less" valueType="Integer" key="Tutorial_Steps" value="40"/&gt;
///     &lt;ChatSetup&gt;&lt;characters id="1003"/&gt;&lt;/ChatSetup&gt;
///     &lt;ChatTalk chatStringID="850020301" lastTalk="true"/&gt;
///   &lt;/If&gt;
/// &lt;/GuideUnit&gt;
/// </code>
/// An element is named after the class of its node, without that name's first words: ChatTalk is <c>GuideExecutionChatTalk</c>.
/// Attributes are the node's marked fields, with a small first letter.
/// </summary>
public sealed class GuideUnit
{
    private readonly List<string> _faults = [];

    /// <param name="file">Name of the file for error messages.</param>
    public GuideUnit(string path, string xml, string? file = null)
    {
        Path = path;
        Text = xml;
        var reader = new GuideReader(file ?? path + ".xml", _faults);
        EntryPoint = reader.ReadUnit(xml);
        Nodes = reader.Nodes;
    }

    public string Path { get; }

    /// <summary>The script's text as it was written.</summary>
    public string Text { get; }

    /// <summary>The step that runs first. Tasks that it posts run afterwards.</summary>
    public GuideStatement? EntryPoint { get; }

    /// <summary>All faults of the script, each as "file(line): what".</summary>
    public IReadOnlyList<string> Faults => _faults;

    /// <summary>All elements of the script, in their order.</summary>
    public IReadOnlyList<GuideNode> Nodes { get; }

    internal sealed class Reader : IAssetReader
    {
        public string Kind => "guides";

        public Type Type => typeof(GuideUnit);

        public object Read(AssetData data)
        {
            var unit = new GuideUnit(data.Path, Encoding.UTF8.GetString(data.Bytes));
            foreach (string fault in unit.Faults)
                Log.Error(fault);
            return unit;
        }
    }
}
