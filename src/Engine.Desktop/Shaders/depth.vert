#version 330
layout(location = 0) in vec3 position;
uniform mat4 seen;

void main()
{
    gl_Position = seen * vec4(position, 1.0);
}
