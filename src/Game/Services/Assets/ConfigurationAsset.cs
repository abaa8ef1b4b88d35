/*
 * Turns the bytes of a JSON asset into an object of the settings class that was asked for. The
 * nested Reader does the work: Gives decides whether it can serve a type, and Read deserialises,
 * runs the object's OnLoaded hook and only then hands the object out. Subclasses declare the
 * fields and may override the hook.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Base of settings that the content contains as JSON, with the fields' names as keys.</summary>
public abstract class ConfigurationAsset
{
    /// <summary>Called once after all fields are set.</summary>
    protected virtual void OnLoaded() { }

    internal sealed class Reader : IAssetReader
    {
        private static readonly JsonSerializerOptions _options = new()
        {
            IncludeFields = true,
            ReadCommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, // a misspelt field would silently keep its default
            RespectNullableAnnotations = true,
            Converters = { new ColourConverter(), new AssetReference.Converter(), new JsonStringEnumConverter() },
        };

        public string Kind => "configuration";

        public Type Type => typeof(ConfigurationAsset);

        /// <summary>
        /// Null and abstract types are refused, since the deserializer has to create an instance;
        /// this rules out ConfigurationAsset itself.
        /// </summary>
        public bool Gives(Type wanted) => wanted is { IsAbstract: false } && wanted.IsAssignableTo(typeof(ConfigurationAsset));

        public object Read(AssetData data)
        {
            try
            {
                // Deserialising to the wanted type, not to the base class, fills the subclass's
                // own fields.
                var asset = (ConfigurationAsset)JsonSerializer.Deserialize(data.Bytes, data.Wanted, _options)!;
                asset.OnLoaded();
                return asset;
            }
            catch (JsonException error)
            {
                // Malformed JSON, an unknown key or a bad colour arrives as JsonException and
                // leaves as InvalidDataException, with the cause kept inside.
                throw new InvalidDataException(error.Message, error);
            }
        }
    }

    private sealed class ColourConverter : JsonConverter<Colour>
    {
        public override Colour Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Colour.TryParse(reader.GetString() ?? "", out Colour colour) ? colour : throw new JsonException("a colour reads like #35C8F0");

        public override void Write(Utf8JsonWriter writer, Colour value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
