using Zentor.Core;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

public partial class Highlight
{
    /// <summary>Knows every node by its key. Keys read like paths, but only the parents given at creation make the tree.</summary>
    public class Manager : IMonoSingleton<Manager>
    {
        private readonly Dictionary<string, Highlight> _nodes = new(StringComparer.Ordinal);

        public IReadOnlyCollection<Highlight> Nodes => _nodes.Values;

        /// <param name="parent">Made on the spot while nobody has brought it; empty for a root.</param>
        /// <param name="checker">Counts what is new of this node alone.</param>
        public Highlight? CreateNode(string key, string parent, Func<Task<int>>? checker) => CreateNode(key, GetOrCreateNode(parent), checker);

        public Highlight? CreateNode(string key, Highlight? parent, Func<Task<int>>? checker)
        {
            if (string.IsNullOrEmpty(key))
            {
                Log.Error("[HighlightManager] Key is empty");
                return null;
            }

            if (GetNode(key) is { } known)
            {
                known.Replace(checker, parent);
                return known;
            }

            var node = new Highlight(key, checker);
            _nodes[key] = node;
            parent?.AddChild(node);
            return node;
        }

        public Highlight? GetOrCreateNode(string key) => string.IsNullOrEmpty(key) ? null : GetNode(key) ?? CreateNode(key, parent: (Highlight?)null, checker: null);

        public Highlight? GetNode(string key) => string.IsNullOrEmpty(key) ? null : _nodes.GetValueOrDefault(key);

        public void RemoveNode(string key)
        {
            GetNode(key)?.Destroy();
            _nodes.Remove(key);
        }

        /// <summary>Does nothing while either is missing.</summary>
        public void SetParent(string child, string parent)
        {
            if (GetNode(child) is { } node && GetNode(parent) is { } above)
                above.AddChild(node);
        }

        /// <inheritdoc cref="SetParent"/>
        public void SetChild(string parent, string child) => SetParent(child, parent);

        /// <summary>What the node counts may have changed.</summary>
        public void Notify(string key)
        {
            if (GetNode(key) is not { } node)
                return;
            node.SetDirty();
            new ZentorHighlightEvent(key).SendEvent();
        }

        /// <summary>0 for a node that nobody has made yet.</summary>
        public Task<int> Check(string key) => GetNode(key)?.Check() ?? Task.FromResult(0);

        /// <summary>Whether a change of <paramref name="child"/> changes what <paramref name="parent"/> counts.</summary>
        public bool IsRelatived(string parent, string child) => GetNode(parent) is { } above && GetNode(child) is { } node && node.IsBelow(above);

        public void ClearNodes()
        {
            foreach (Highlight node in _nodes.Values)
                node.Destroy();
            _nodes.Clear();
        }

        protected override void Init() => GameEventManager.RegisterEvent(EGameEvent.GAME_RESTART, ResetHighlightInfo, this);

        protected override void Finish()
        {
            GameEventManager.UnregisterEvent(this);
            ZUtility.ResetHighlightInfo();
        }

        private void ResetHighlightInfo(GameEventArgs eventArgs)
        {
            ZUtility.ResetHighlightInfo();
            ClearNodes();
        }
    }
}

/// <summary>The registry in the first scene.</summary>
public sealed class HighlightManager : Highlight.Manager;
