#version 330
in float open;
in vec3 shaded;
flat in vec3 around;
flat in vec3 direct;
flat in vec3 own;

uniform float opacity;
uniform sampler2D shadow;

out vec4 result;

float sunAt(ivec2 texel)
{
    return step(shaded.z - 0.0004, texelFetch(shadow, texel, 0).r);
}

float sunlight()
{
#if TAPS == 0
    return 1.0;
#else
    vec2 size = vec2(textureSize(shadow, 0)), at = shaded.xy * size;
    if (any(lessThan(at, vec2(2.0))) || any(greaterThan(at, size - 2.0)))
        return 1.0;
#if TAPS == 1
    return sunAt(ivec2(at));
#else
    // Weighted by how much of each texel lies under a square round this place: edges are soft, not stepped.
    vec2 corner = floor(at - 0.5), share = at - 0.5 - corner;
    ivec2 t = ivec2(corner);
#if TAPS == 4
    vec2 low = vec2(sunAt(t), sunAt(t + ivec2(0, 1))), high = vec2(sunAt(t + ivec2(1, 0)), sunAt(t + ivec2(1, 1)));
    vec2 across = mix(low, high, share.x);
    return mix(across.x, across.y, share.y);
#else
    float light = 0.0;
    for (int y = -1; y <= 2; y++)
    {
        float row = sunAt(t + ivec2(-1, y)) * (1.0 - share.x) + sunAt(t + ivec2(0, y)) + sunAt(t + ivec2(1, y)) + sunAt(t + ivec2(2, y)) * share.x;
        light += row * (y == -1 ? 1.0 - share.y : y == 2 ? share.y : 1.0);
    }
    return light / 9.0;
#endif
#endif
#endif
}

void main()
{
    vec3 colour = around * (open * (0.6 + 0.4 * open)) + direct * (sunlight() * (0.55 + 0.45 * open)) + own;

    // The curve bends the brightest channel and takes the others along: accents keep their hue, only fire turns white.
    float top = max(max(colour.r, colour.g), max(colour.b, 0.0001));
    float bent = top * (2.51 * top + 0.03) / (top * (2.43 * top + 0.59) + 0.14);
    colour = mix(colour * (bent / top), vec3(bent), 0.35 * smoothstep(1.0, 4.0, top));
    vec3 root = sqrt(min(colour, 1.0));
    result = vec4(root * (1.13 - 0.13 * root) * opacity, opacity); // as good as a power of 1 / 2.2
}
