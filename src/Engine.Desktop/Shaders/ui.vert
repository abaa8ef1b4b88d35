#version 330
layout(location = 0) in vec2 position; // screen units from the bottom left
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 colour;
layout(location = 3) in float level; // of the texture's smaller copies

uniform vec2 shown; // size of the picture in the same units

out vec2 at;
out vec4 tint;
out float copy;

void main()
{
    at = uv;
    copy = level;
    tint = vec4(colour.rgb * colour.a, colour.a);
    gl_Position = vec4(position / shown * 2.0 - 1.0, 0.0, 1.0);
}
