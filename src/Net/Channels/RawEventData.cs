namespace Zentor.Networking;

/// <summary>One frame as it came in. Its reader stands at the body's start and is used again for the next frame: keep it not.</summary>
public readonly record struct RawEventData(int ID, WireReader Reader);
