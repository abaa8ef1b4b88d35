using System.Numerics;
using System.Runtime.InteropServices;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Draws what a camera sees: the sun's shadows, solid things, see-through things, light and smoke. The world is
/// left-handed and stays so down to the picture; only what counts as a front turns round, here.
/// </summary>
internal sealed unsafe class SceneRenderer
{
    public const int ShadowSlot = 1;

    private readonly Dictionary<int, LitProgram> _lit = [];
    private readonly ShaderProgram _shell = new("shell.vert", "shell.frag");
    private readonly int _shellSeen, _shellWidth, _shellColour;
    private readonly ShadowMap _shadows = new();
    private readonly GlowRenderer _glow;
    private readonly List<(float Order, int Item)> _solid = [], _ground = [], _sheer = [];
    private Matrix4x4 _sun = Matrix4x4.Identity;
    private bool _shadowed;
    private uint _cullBacks, _cullFronts;

    public SceneRenderer(uint quadIndices)
    {
        _glow = new GlowRenderer(quadIndices);
        _shellSeen = _shell.Find("seen");
        _shellWidth = _shell.Find("width");
        _shellColour = _shell.Find("colour");
    }

    /// <summary>The largest of a matrix' three scales, to scale the radius of a bounding sphere.</summary>
    public static float ScaleOf(in Matrix4x4 place) => MathF.Sqrt(MathF.Max(
        new Vector3(place.M11, place.M12, place.M13).LengthSquared(),
        MathF.Max(new Vector3(place.M21, place.M22, place.M23).LengthSquared(),
            new Vector3(place.M31, place.M32, place.M33).LengthSquared())));

    /// <summary>Comes before <see cref="Draw"/>, since it draws to a picture of its own.</summary>
    public void DrawShadows(View view)
    {
        _shadowed = view.Light.ShadowReach != Vector2.Zero;
        if (!_shadowed)
            return;
        Gl.CullFace(Gl.Back); // far sides cast the same shadow, never spot their own near side, and of plain ground there are none
        Quality quality = Engine.Graphics.Quality;
        _sun = _shadows.Draw(view.Light, view.Meshes,
            quality switch { Quality.High => 2048, Quality.Medium => 1024, _ => 512 }, ground: quality > Quality.Low);
    }

    public void Draw(View view, int width, int height, bool upsideDown)
    {
        Matrix4x4 seen = Projection.Of(view, width / (float)height);
        if (upsideDown)
            seen *= Matrix4x4.CreateScale(1, -1, 1);
        // A left-handed world shows its fronts clockwise, which OpenGL calls backs; a picture upside down turns them once more.
        (_cullBacks, _cullFronts) = upsideDown ? (Gl.Back, Gl.Front) : (Gl.Front, Gl.Back);
        var frustum = new Frustum(seen);
        Sort(view, frustum);
        if (_shadowed)
            _shadows.Bind();

        Gl.Enable(Gl.DepthTest);
        Gl.DepthMask(1);
        Gl.Disable(Gl.Blending);
        Gl.Enable(Gl.Culling);
        Gl.CullFace(_cullBacks);
        LitProgram lit = Lit(!_shadowed ? 0 : Engine.Graphics.Quality switch { Quality.High => 16, Quality.Medium => 4, _ => 1 });
        lit.Begin(view, seen, _sun);

        // Flying things first: the ground behind them then needn't be shaded.
        Draw(view, _solid, lit, frustum);
        if (view.Light.RimWidth > 0 && _solid.Count > 0)
        {
            DrawShells(view, seen, frustum, 2 * MathF.Tan(view.FieldOfView * MathF.PI / 360) / height);
            lit.Use();
        }

        lit.SetRim(Vector3.Zero); // it would light up flat floors
        Draw(view, _ground, lit, frustum);

        // See-through things leave the depth alone, so that they melt into each other.
        Gl.Enable(Gl.Blending);
        Gl.DepthMask(0);
        Draw(view, _sheer, lit, frustum);
        _glow.Draw(view.Glows, seen);
        Gl.DepthMask(1);
    }

    private void Draw(View view, List<(float, int Item)> list, LitProgram lit, in Frustum frustum)
    {
        ReadOnlySpan<MeshItem> items = CollectionsMarshal.AsSpan(view.Meshes);
        foreach ((_, int index) in list)
        {
            ref readonly MeshItem item = ref items[index];
            bool mirrored = item.Place.GetDeterminant() < 0;
            lit.Set(item, view.Time, mirrored);
            if (mirrored)
                Gl.CullFace(_cullFronts);
            DeviceMesh.Of(item.Mesh).Draw(frustum, item.Place, ScaleOf(item.Place));
            if (mirrored)
                Gl.CullFace(_cullBacks);
        }
    }

    /// <param name="pixel">Size of a pixel at a distance of 1.</param>
    private void DrawShells(View view, in Matrix4x4 seen, in Frustum frustum, float pixel)
    {
        Gl.CullFace(_cullFronts);
        _shell.Use();
        ReadOnlySpan<MeshItem> items = CollectionsMarshal.AsSpan(view.Meshes);
        foreach ((float distance, int index) in _solid)
        {
            ref readonly MeshItem item = ref items[index];
            if (item.Place.GetDeterminant() < 0)
                continue;
            float scale = ScaleOf(item.Place);
            ShaderProgram.Set(_shellSeen, item.Place * seen);
            // Thinner than a pixel, the line would fall into dots.
            ShaderProgram.Set(_shellWidth, MathF.Max(view.Light.RimWidth, pixel * MathF.Sqrt(distance)) / scale);
            ShaderProgram.Set(_shellColour, item.Rim!.Value);
            DeviceMesh.Of(item.Mesh).Draw(frustum, item.Place, scale);
        }

        Gl.CullFace(_cullBacks);
    }

    private void Sort(View view, in Frustum frustum)
    {
        _solid.Clear();
        _ground.Clear();
        _sheer.Clear();
        ReadOnlySpan<MeshItem> items = CollectionsMarshal.AsSpan(view.Meshes);
        for (int i = 0; i < items.Length; i++)
        {
            ref readonly MeshItem item = ref items[i];
            DeviceMesh mesh = DeviceMesh.Of(item.Mesh);
            Vector3 centre = Vector3.Transform(mesh.Centre, item.Place);
            if (item.Opacity <= 0 || !frustum.Sees(centre, mesh.Radius * ScaleOf(item.Place)))
                continue;
            if (item.Opacity < 1 || item.Look.SoftEdge > 0)
                Place(_sheer, item.Place.M42, i); // the lowest first
            else if (item.Rim != null)
                Place(_solid, Vector3.DistanceSquared(centre, view.Eye), i);
            else
                _ground.Add((0, i));
        }
    }

    /// <summary>
    /// Inserts an item by its order. List.Sort would have to be compiled when a battle first gets busy, and the lists are short.
    /// </summary>
    private static void Place(List<(float Order, int Item)> list, float order, int item)
    {
        int at = list.Count;
        while (at > 0 && list[at - 1].Order > order)
            at--;
        list.Insert(at, (order, item));
    }

    private LitProgram Lit(int taps) => _lit.TryGetValue(taps, out LitProgram? program) ? program : _lit[taps] = new LitProgram(taps);
}
