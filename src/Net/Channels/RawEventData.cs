namespace Zentor.Networking;

/// <summary>One frame as it came in. Its reader stands at the body's start and is reused for the next frame, so don't keep it.</summary>
public readonly record struct RawEventData(int ID, WireReader Reader);
