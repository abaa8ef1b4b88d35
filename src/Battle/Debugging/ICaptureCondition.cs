using System.Diagnostics.CodeAnalysis;

namespace Zentor.Battle.Debugging;

/// <summary>An event in a battle at which a developer wants to stop.</summary>
public interface ICaptureCondition
{
    bool CheckCondition(ZWorldFrameData frame, [NotNullWhen(true)] out SharedObject? match);
}
