#version 330
// Models, ground, water, clouds: one shader for all that is solid. A facet's colour is worked out at its last corner.
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normalAndOpen;
layout(location = 2) in vec4 outward;
layout(location = 3) in vec4 tintAndRole;

uniform mat4 model;
uniform mat4 seen;        // from the world to the picture
uniform mat4 sun;         // from the world to the shadow's picture, 0 to 1
uniform vec4 palette[12]; // linear colour, and how much of it shines by itself
uniform vec3 wave;        // height, turns per unit of a wave that fits the tile, time
uniform float mirrored;   // 1 for a reflection in a floor at height 0: shaded like what it mirrors

#include light.glsl

out float open;
out vec3 shaded;      // place in the shadow's picture
flat out vec3 around;
flat out vec3 direct;
flat out vec3 own;

void main()
{
    int part = int(tintAndRole.w * 255.0 + 0.5);
    vec3 at = position, up = normalAndOpen.xyz;
    float foam = 0.0;
    if (part == WATER)
    {
        // Whole numbers of waves along the tile, so that the swell has no seam.
        float x = at.x * wave.y, z = at.z * wave.y;
        vec3 turns = vec3(z * 9.0 + x * 5.0 + wave.z, z * 14.0 - x * 11.0 + wave.z * 1.3, z * 23.0 + x * 19.0 - wave.z * 1.7);
        const vec3 share = vec3(1.0, 0.7, 0.4);
        float swell = dot(share, sin(turns));
        at.y += wave.x * swell;
        // Crests catch some light, and where the water is shallow it breaks.
        foam = 0.05 * smoothstep(-0.6, 2.1, swell) + 0.5 * smoothstep(0.8, 2.1, swell) * smoothstep(0.45, 0.56, tintAndRole.y);
        vec3 slope = wave.x * wave.y * share * cos(turns);
        up = vec3(-dot(slope, vec3(5.0, -11.0, 19.0)), 1.0, -dot(slope, vec3(9.0, 14.0, 23.0)));
    }
    vec4 world = model * vec4(at, 1.0);
    gl_Position = seen * world;
    vec3 n = normalize(mat3(model) * up);
    if (mirrored > 0.5)
    {
        world.y = -world.y;
        n.y = -n.y;
    }
    open = normalAndOpen.w;
    shaded = (sun * vec4(world.xyz + n * 0.03, 1.0)).xyz;
    vec4 paintOfRole = palette[part];
    vec3 colour = paintOfRole.rgb * tintAndRole.rgb * tintAndRole.rgb; // the tint comes as its own root
    colour += foam * vec3(0.10, 0.27, 0.36);
    lightOf(world.xyz, n, colour, paintOfRole.a, part, around, direct, own);
}
