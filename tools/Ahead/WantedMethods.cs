using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;

namespace Zentor.Ahead;

/// <summary>
/// Names the methods that run an async method after a wait, so that the compiler includes them. .NET keeps a waiting method in a
/// box of its own type; the compiler compiles the code that makes the box, but not the code that runs it. The game would have to
/// compile six methods for each async method when it first waits, a few milliseconds in the first frame of every window. The
/// names go into a profile, which usually tells the compiler what a program often runs.
/// </summary>
internal sealed partial class WantedMethods
{
    private const string Box = "System.Runtime.CompilerServices.AsyncTaskMethodBuilder`1+AsyncStateMachineBox`1";

    private readonly HashSet<string> _boxes = [];
    private readonly MetadataBuilder _metadata = new();
    private readonly Dictionary<string, AssemblyReferenceHandle> _assemblies = [];
    private readonly Dictionary<(string Name, string Assembly), TypeReferenceHandle> _types = [];

    public int Count => _boxes.Count;

    /// <param name="line">With which the compiler tells how to compile one method again.</param>
    public void AddFrom(string line)
    {
        if (TypeInLine().Match(line) is { Success: true } found && found.Groups[1].Value.StartsWith(Box, StringComparison.Ordinal))
            _boxes.Add(found.Groups[1].Value);
    }

    /// <summary>
    /// Writes the profile. It is a library that is never run: its method AssemblyDictionary lists groups of methods, and each
    /// group is a method that loads the tokens of its members.
    /// </summary>
    /// <param name="library">Name of the compiled library: the compiler ignores groups with other names.</param>
    public void Write(string file, string library)
    {
        _metadata.AddModule(0, Text("wanted"), _metadata.GetOrAddGuid(Guid.NewGuid()), default, default);
        _metadata.AddAssembly(Text("wanted"), new Version(1, 0), default, default, 0, 0);
        var code = new BlobBuilder();
        var bodies = new MethodBodyStreamEncoder(code);

        var group = new InstructionEncoder(new BlobBuilder());
        foreach (string box in _boxes)
            WantMethodsOf(box, group);
        group.OpCode(ILOpCode.Ret);
        MethodDefinitionHandle methods = AddMethod("Wanted", bodies.AddMethodBody(group));

        var groups = new InstructionEncoder(new BlobBuilder());
        groups.LoadString(_metadata.GetOrAddUserString(library));
        Load(groups, methods);
        groups.OpCode(ILOpCode.Ret);
        AddMethod("AssemblyDictionary", bodies.AddMethodBody(groups));
        _metadata.AddTypeDefinition(0, default, Text("<Module>"), default, MetadataTokens.FieldDefinitionHandle(1), methods);

        var profile = new BlobBuilder();
        new ManagedPEBuilder(PEHeaderBuilder.CreateLibraryHeader(), new MetadataRootBuilder(_metadata), code).Serialize(profile);
        using FileStream stream = File.Create(file);
        profile.WriteContentTo(stream);
    }

    private void WantMethodsOf(string box, InstructionEncoder group)
    {
        var type = new BlobBuilder();
        int at = 0;
        WriteType(type, box, ref at);
        TypeSpecificationHandle owner = _metadata.AddTypeSpecification(_metadata.GetOrAddBlob(type));
        Want(".cctor", isStatic: true);
        Want("ExecutionContextCallback", isStatic: true, takes: value => value.Object());
        Want("get_MoveNextAction", gives: value => value.Type(TypeNamed("System.Action", ""), isValueType: false));
        Want("MoveNext");
        Want("MoveNext", takes: value => value.Type(TypeNamed("System.Threading.Thread", ""), isValueType: false));
        Want("ClearStateUponCompletion");

        void Want(string name, bool isStatic = false,
            Action<SignatureTypeEncoder>? takes = null, Action<SignatureTypeEncoder>? gives = null)
        {
            var signature = new BlobBuilder();
            new BlobEncoder(signature).MethodSignature(isInstanceMethod: !isStatic)
                .Parameters(takes == null ? 0 : 1, out ReturnTypeEncoder result, out ParametersEncoder parameters);
            if (gives == null)
                result.Void();
            else
                gives(result.Type());
            takes?.Invoke(parameters.AddParameter().Type());
            Load(group, _metadata.AddMemberReference(owner, Text(name), _metadata.GetOrAddBlob(signature)));
        }
    }

    /// <param name="text">Name[[Argument,Assembly],[Argument]][] with no assembly for .NET's innermost library.
    /// The type begins at the position, which then is behind it.</param>
    private void WriteType(BlobBuilder blob, string text, ref int at)
    {
        int start = at;
        at = text.IndexOfAny(['[', ']', ','], at) is >= 0 and var end ? end : text.Length;
        string name = text[start..at];
        var arguments = new List<BlobBuilder>();
        if (text.AsSpan(at).StartsWith("[["))
        {
            do
            {
                at += 2; // the bracket round all or the comma between two, and the argument's own
                var argument = new BlobBuilder();
                WriteType(argument, text, ref at);
                arguments.Add(argument);
                at++;
            }
            while (text[at] == ',');
            at++;
        }

        for (; text.AsSpan(at).StartsWith("[]"); at += 2)
            blob.WriteByte((byte)SignatureTypeCode.SZArray);
        string assembly = "";
        if (at < text.Length && text[at] == ',')
        {
            assembly = text[(at + 1)..text.IndexOf(']', at)];
            at += assembly.Length + 1;
        }

        if (arguments.Count > 0)
            blob.WriteByte((byte)SignatureTypeCode.GenericTypeInstance);
        blob.WriteByte((byte)SignatureTypeKind.Class); // also for structs: readers of a profile look the type up themselves
        blob.WriteCompressedInteger(CodedIndex.TypeDefOrRefOrSpec(TypeNamed(name, assembly)));
        if (arguments.Count == 0)
            return;
        blob.WriteCompressedInteger(arguments.Count);
        foreach (BlobBuilder argument in arguments)
            blob.LinkSuffix(argument);
    }

    private TypeReferenceHandle TypeNamed(string name, string assembly)
    {
        if (_types.TryGetValue((name, assembly), out TypeReferenceHandle known))
            return known;
        if (name.LastIndexOf('+') is >= 0 and var plus)
            return _types[(name, assembly)] =
                _metadata.AddTypeReference(TypeNamed(name[..plus], assembly), default, Text(name[(plus + 1)..]));
        if (!_assemblies.TryGetValue(assembly, out AssemblyReferenceHandle home))
            home = _assemblies[assembly] = _metadata.AddAssemblyReference(
                Text(assembly.Length == 0 ? "System.Private.CoreLib" : assembly), new Version(0, 0), default, default, 0, default);
        int dot = name.LastIndexOf('.');
        return _types[(name, assembly)] = _metadata.AddTypeReference(home, dot < 0 ? default : Text(name[..dot]), Text(name[(dot + 1)..]));
    }

    private MethodDefinitionHandle AddMethod(string name, int body)
    {
        var signature = new BlobBuilder();
        new BlobEncoder(signature).MethodSignature().Parameters(0, out ReturnTypeEncoder result, out _);
        result.Void();
        return _metadata.AddMethodDefinition(MethodAttributes.Public | MethodAttributes.Static, 0,
            Text(name), _metadata.GetOrAddBlob(signature), body, MetadataTokens.ParameterHandle(1));
    }

    private static void Load(InstructionEncoder code, EntityHandle method)
    {
        code.OpCode(ILOpCode.Ldtoken);
        code.Token(method);
        code.OpCode(ILOpCode.Pop);
    }

    private StringHandle Text(string text) => _metadata.GetOrAddString(text);

    [GeneratedRegex("""--singlemethodtypename "(.*?)" --singlemethodname "get_Context" """)]
    private static partial Regex TypeInLine();
}
