using System.Diagnostics.CodeAnalysis;

namespace Zentor.Game.App;

/// <summary>The scene for each module. Modules without an entry get an empty one.</summary>
public sealed class ZModuleSceneConfiguration : ConfigurationAsset
{
    public ModuleScenePair[] m_Pairs = [];

    public bool TryGetSceneName(string moduleName, [NotNullWhen(true)] out string? sceneName)
    {
        sceneName = Array.Find(m_Pairs, pair => pair.ModuleName == moduleName)?.SceneName;
        return sceneName != null;
    }
}

public sealed class ModuleScenePair
{
    public string ModuleName = "";
    public string SceneName = "";
}
