#version 330
layout(location = 0) in vec3 position;
layout(location = 3) in vec4 tintAndRole;
uniform mat4 seen;

void main()
{
    // Water casts no shadow: its swell would fall below its own depth and spot the sea with false shade.
    gl_Position = tintAndRole.w * 255.0 > 10.5 ? vec4(2.0, 2.0, 2.0, 1.0) : seen * vec4(position, 1.0);
}
