/*
 * Compiles the shader that SceneRenderer draws its meshes with, looks up its uniforms once and
 * fills them in two rhythms: Begin sets what a whole view shares, Set what a single mesh needs.
 * Values go to whichever program is current, so Begin or Use has to come before SetRim and Set.
 * SceneRenderer keeps an instance for each count of shadow samples.
 */
using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>The shader of all solid things, with the places of its uniforms.</summary>
internal sealed class LitProgram
{
    private readonly ShaderProgram _shader;
    private readonly int _eye, _sunWay, _sunColour, _fillWay, _fillColour,
        _skyColour, _earthColour, _rimColour, _fogColour, _fogReach, _haze;
    private readonly int _seen, _sun, _shadow, _model, _palette, _wave, _mirrored, _flash, _opacity;

    /// <param name="taps">Samples of the shadow map for each pixel: 0, 1, 4 or 16.</param>
    public LitProgram(int taps)
    {
        // The count becomes a constant in the source, so another count needs another instance.
        _shader = new ShaderProgram("lit.vert", "lit.frag", $"#define TAPS {taps}");
        _eye = _shader.Find("eye");
        _sunWay = _shader.Find("sunWay");
        _sunColour = _shader.Find("sunColour");
        _fillWay = _shader.Find("fillWay");
        _fillColour = _shader.Find("fillColour");
        _skyColour = _shader.Find("skyColour");
        _earthColour = _shader.Find("earthColour");
        _rimColour = _shader.Find("rimColour");
        _fogColour = _shader.Find("fogColour");
        _fogReach = _shader.Find("fogReach");
        _haze = _shader.Find("haze");
        _seen = _shader.Find("seen");
        _sun = _shader.Find("sun");
        _shadow = _shader.Find("shadow");
        _model = _shader.Find("model");
        _palette = _shader.Find("palette");
        _wave = _shader.Find("wave");
        _mirrored = _shader.Find("mirrored");
        _flash = _shader.Find("flash");
        _opacity = _shader.Find("opacity");
    }

    /// <summary>Makes it the current shader and sets what holds for a whole view.</summary>
    public void Begin(View view, in Matrix4x4 seen, in Matrix4x4 sun)
    {
        Light light = view.Light;
        _shader.Use();
        ShaderProgram.Set(_eye, view.Eye);
        ShaderProgram.Set(_sunWay, Vector3.Normalize(light.SunWay));
        ShaderProgram.Set(_sunColour, light.Sun);
        ShaderProgram.Set(_fillWay, Vector3.Normalize(light.FillWay));
        ShaderProgram.Set(_fillColour, light.Fill);
        ShaderProgram.Set(_skyColour, light.Sky);
        ShaderProgram.Set(_earthColour, light.Earth);
        ShaderProgram.Set(_rimColour, light.Rim);
        ShaderProgram.Set(_fogColour, light.Fog);
        ShaderProgram.Set(_fogReach, light.FogReach);
        ShaderProgram.Set(_haze, light.Haze);
        ShaderProgram.Set(_seen, seen);
        ShaderProgram.Set(_sun, sun);
        // The sampler takes the number of a texture unit, not a texture; ShadowMap.Bind puts the
        // map there.
        ShaderProgram.Set(_shadow, SceneRenderer.ShadowSlot);
    }

    /// <summary>
    /// A program keeps its uniforms while another is current, so those from Begin still hold after
    /// the shells are drawn.
    /// </summary>
    public void Use() => _shader.Use();

    /// <summary>
    /// Holds until the next Begin: SceneRenderer sets it to zero for the ground, and the
    /// see-through things after it go without too.
    /// </summary>
    public void SetRim(Vector3 colour) => ShaderProgram.Set(_rimColour, colour);

    public void Set(in MeshItem item, float time, bool mirrored)
    {
        ShaderProgram.Set(_model, item.Place);
        ShaderProgram.Set(_palette, Linear.Of(item.Palette));
        // Tau / TileLength turns lengths into angles: at a TileLength of 4 a unit is about 1.57,
        // and 4 units make a full turn.
        if (item.Look.Wave > 0)
            ShaderProgram.Set(_wave, new Vector3(item.Look.Wave, MathF.Tau / item.Look.TileLength, time));
        ShaderProgram.Set(_mirrored, mirrored ? 1f : 0f);
        ShaderProgram.Set(_flash, item.Flash);
        ShaderProgram.Set(_opacity, item.Opacity);
    }
}
