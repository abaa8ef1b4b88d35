#version 330
// Shots, flames, smoke: strongest where the coordinates are zero, nothing where their length is one.
in vec2 at;
in vec4 tint;
flat in float shape; // 0 light, 1 smoke, 2 ball, 3 dot

out vec4 result;

void main()
{
    float far2 = dot(at, at);
    if (shape < 1.5)
    {
        float near = max(1.0 - sqrt(far2), 0.0);
        float strength = tint.a * near * near * (3.0 - 2.0 * near);
        result = vec4(tint.rgb * strength, shape < 0.5 ? 0.0 : strength);
    }
    else if (shape > 2.5)
    {
        float far = sqrt(far2), strength = tint.a * clamp((1.0 - far) / max(fwidth(far), 0.2), 0.0, 1.0);
        result = vec4(tint.rgb * strength, strength);
    }
    else
    {
        float facing = sqrt(max(1.0 - far2, 0.0));
        // The normal at the middle of a triangle holds for all of it: facets, as on everything else.
        vec2 skewed = vec2(at.x + at.y * 0.577, at.y * 1.155) * 2.3, share = fract(skewed);
        vec2 middle = (floor(skewed) + (share.x > share.y ? vec2(0.667, 0.333) : vec2(0.333, 0.667))) / 2.3;
        middle = vec2(middle.x - middle.y * 0.5, middle.y * 0.866);
        vec3 n = vec3(middle, sqrt(max(1.0 - dot(middle, middle), 0.0)));
        float strength = tint.a * smoothstep(0.2, 0.9, facing);
        result = vec4(tint.rgb * (0.72 + 0.4 * dot(n, vec3(-0.4, 0.6, 0.5))) * strength, strength);
    }
}
