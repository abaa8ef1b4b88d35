#version 330
out vec2 at; // 0 to 1

void main()
{
    // One triangle that is larger than the picture.
    at = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}
