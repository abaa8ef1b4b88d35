#version 330
// The line of light round what flies: the same mesh a little larger, inside out.
layout(location = 0) in vec3 position;
layout(location = 2) in vec4 outward;
uniform mat4 seen;
uniform float width;

void main()
{
    gl_Position = seen * vec4(position + outward.xyz * width, 1.0);
}
