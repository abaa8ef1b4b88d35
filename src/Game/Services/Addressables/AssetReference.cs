using System.Text.Json;
using System.Text.Json.Serialization;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Names an asset by its id. In a configuration it is just that text. Each call loads the asset again, so keep what is used several times.
/// </summary>
public class AssetReference : IAssetReference
{
    public string AssetGUID { get; init; } = "";

    public IAsyncOperation<object> LoadObjectAsync() => InternalLoadAsync();

    /// <summary>Completes without a result when the asset has another type.</summary>
    public IAsyncOperation<T> LoadTypedAsync<T>() where T : class => Async.Map(LoadObjectAsync(), loaded => loaded as T);

    protected virtual IAsyncOperation<object> InternalLoadAsync() => Addressables.LoadAssetAsync(AssetGUID, GetReferenceType());

    protected virtual Type GetReferenceType() => typeof(object);

    internal sealed class Converter : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type.IsAssignableTo(typeof(AssetReference));

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;
    }

    private sealed class Converter<T> : JsonConverter<T> where T : AssetReference, new()
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new() { AssetGUID = reader.GetString() ?? "" };

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.AssetGUID);
    }
}

public class AssetReferenceT<T> : AssetReference where T : class
{
    public IAsyncOperation<T> LoadAsync() => LoadTypedAsync<T>();

    protected override Type GetReferenceType() => typeof(T);
}

/// <summary>Loads the template of an object with a <typeparamref name="T"/>.</summary>
public class AssetReferenceCOM<T> : AssetReference where T : Component
{
    public IAsyncOperation<Template> LoadAsync() => LoadTypedAsync<Template>();

    protected override IAsyncOperation<object> InternalLoadAsync() =>
        Async.Map(Addressables.LoadAssetAsync(AssetGUID, typeof(Template)),
            loaded => loaded is Template template && template.Has<T>() ? loaded : null);
}

public sealed class AssetReferenceGameObject : AssetReferenceT<Template>;

public sealed class AssetReferenceSprite : AssetReferenceT<Sprite>;

public sealed class AssetReferenceTexture : AssetReferenceT<Texture>;
