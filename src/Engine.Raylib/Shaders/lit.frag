#version 330
in float open;
in vec3 shaded;
#ifdef PIXEL
in vec3 place;
flat in vec3 normal;
flat in vec4 paint;
flat in int role;
#include light.glsl
#else
flat in vec3 around;
flat in vec3 direct;
flat in vec3 own;
#endif

uniform float opacity;
#if TAPS > 0
uniform sampler2D shadow;
#endif

out vec4 result;

float sunlight()
{
#if TAPS == 0
    return 1.0;
#else
    float depth = shaded.z - 0.0004;
#if TAPS == 1
    return step(depth, texture(shadow, shaded.xy).r);
#else
    vec2 texel = 1.0 / vec2(textureSize(shadow, 0));
    float light = 0.0;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            light += step(depth, texture(shadow, shaded.xy + vec2(x, y) * texel).r);
    return light / 9.0;
#endif
#endif
}

void main()
{
#ifdef PIXEL
    vec3 around, direct, own;
    lightOf(place, normal, paint.rgb, paint.a, role, around, direct, own);
#endif
    vec3 colour = around * (open * (0.6 + 0.4 * open)) + direct * (sunlight() * (0.55 + 0.45 * open)) + own;

    // The curve bends the brightest channel and takes the others along: accents keep their hue, only fire turns white.
    float top = max(max(colour.r, colour.g), max(colour.b, 0.0001));
    float bent = top * (2.51 * top + 0.03) / (top * (2.43 * top + 0.59) + 0.14);
    colour = mix(colour * (bent / top), vec3(bent), 0.35 * smoothstep(1.0, 4.0, top));
    result = vec4(pow(min(colour, 1.0), vec3(1.0 / 2.2)) * opacity, opacity);
}
