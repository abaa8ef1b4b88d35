using System.Diagnostics.CodeAnalysis;

namespace Zentor.Battle.Debugging;

/// <summary>Something that a developer waits for.</summary>
public interface ICaptureCondition
{
    bool CheckCondition(ZWorldFrameData frame, [NotNullWhen(true)] out SharedObject? match);
}
