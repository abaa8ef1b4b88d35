#version 330
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 uvAndShape;
layout(location = 2) in vec4 colour;
uniform mat4 seen;

out vec2 at;
out vec4 tint;
flat out float shape;

void main()
{
    at = uvAndShape.xy;
    shape = uvAndShape.z;
    tint = colour;
    gl_Position = seen * vec4(position, 1.0);
}
