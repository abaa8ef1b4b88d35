#version 330
// Colours are multiplied by their opacity, in textures too: light then is a colour without opacity.
in vec2 at;
in vec4 tint;
in float copy;

uniform sampler2D picture;
uniform float largest; // of its copies that is here; 0 is the picture itself
uniform bool ink; // the picture only tells how much
uniform int shade; // 0 plain, 1 grey, 2 glow

out vec4 result;

void main()
{
    vec4 colour = textureLod(picture, at, copy - largest);
    colour = (ink ? colour.rrrr : colour) * tint;
    if (shade == 1)
        colour.rgb = vec3(dot(colour.rgb, vec3(0.3, 0.55, 0.15)) * 0.85);
    else if (shade == 2)
        colour.a = 0.0;
    result = colour;
}
