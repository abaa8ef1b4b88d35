#version 330
// Shots, flames, smoke: strongest where the coordinates are zero, nothing where their length is one.
in vec2 at;
in vec4 tint;
flat in float shape; // 0 light, 1 smoke, 2 ball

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
    else
    {
        float facing = sqrt(max(1.0 - far2, 0.0));
        // Coarse steps of the normal give the ball its facets.
        vec3 n = normalize(floor(vec3(at, facing) * 3.5 + 0.5));
        float strength = tint.a * smoothstep(0.2, 0.9, facing);
        result = vec4(tint.rgb * (0.72 + 0.4 * dot(n, vec3(-0.4, 0.6, 0.5))) * strength, strength);
    }
}
