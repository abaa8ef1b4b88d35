using Zentor.Core;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

public partial class Highlight
{
    /// <summary>Holds all nodes by their keys. Keys look like paths, but only the parents given at creation make up the tree.</summary>
    public class Manager : IMonoSingleton<Manager>
    {
        private readonly Dictionary<string, Highlight> _nodes = new(StringComparer.Ordinal);

        public IReadOnlyCollection<Highlight> Nodes => _nodes.Values;

        /// <param name="parent">Key of the parent, which is created if it doesn't exist; empty for a root.</param>
        /// <param name="checker">Counts the news of this node, without its children.</param>
        public Highlight? CreateNode(string key, string parent, Func<Task<int>>? checker) =>
            CreateNode(key, GetOrCreateNode(parent), checker);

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

        /// <summary>Creates a root.</summary>
        public Highlight? CreateNode(string key, Func<Task<int>>? checker) => CreateNode(key, parent: (Highlight?)null, checker);

        public Highlight? GetOrCreateNode(string key) => string.IsNullOrEmpty(key) ? null : GetNode(key) ?? CreateNode(key, checker: null);

        public Highlight? GetNode(string key) => string.IsNullOrEmpty(key) ? null : _nodes.GetValueOrDefault(key);

        public void RemoveNode(string key)
        {
            GetNode(key)?.Destroy();
            _nodes.Remove(key);
        }

        /// <summary>Sets the parent. Does nothing when one of the two doesn't exist.</summary>
        public void SetParent(Highlight? child, Highlight? parent)
        {
            if (child != null)
                parent?.AddChild(child);
        }

        public void SetParent(string child, string parent) => SetParent(GetNode(child), GetNode(parent));

        public void SetParent(string child, Highlight? parent) => SetParent(GetNode(child), parent);

        public void SetParent(Highlight? child, string parent) => SetParent(child, GetNode(parent));

        public void SetChild(Highlight? parent, Highlight? child) => SetParent(child, parent);

        public void SetChild(string parent, string child) => SetParent(child, parent);

        public void SetChild(string parent, Highlight? child) => SetParent(child, parent);

        public void SetChild(Highlight? parent, string child) => SetParent(child, parent);

        /// <summary>Lets the node and its parents count again.</summary>
        public void Notify(string key)
        {
            if (GetNode(key) is not { } node)
                return;
            node.SetDirty();
            new ZentorHighlightEvent(key).SendEvent();
        }

        /// <summary>The count with all nodes below; 0 for a node that doesn't exist.</summary>
        public Task<int> Check(string key) => GetNode(key)?.Check() ?? Task.FromResult(0);

        /// <summary>True when <paramref name="child"/> is below <paramref name="parent"/>, so that its count is included.</summary>
        public bool IsRelatived(string parent, string child) =>
            GetNode(parent) is { } above && GetNode(child) is { } node && node.IsBelow(above);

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

/// <summary>The component of the first scene.</summary>
public sealed class HighlightManager : Highlight.Manager;
