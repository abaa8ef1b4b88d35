#version 330
// Each point shows what lies on its way to the middle: the picture seems to fly apart.
in vec2 at;

uniform sampler2D picture;
uniform vec2 _Center;
uniform float _SampleDist;
uniform float _SampleStrength;
uniform float shape; // width by height

out vec4 result;

const int LOOKS = 20;

void main()
{
    vec2 way = _Center - at;
    float far = length(way * vec2(shape, 1.0)); // in heights of the picture
    float reach = 0.13 * _SampleDist * smoothstep(0.1, 1.0, far * _SampleStrength);
    // Where the first look falls differs from pixel to pixel: otherwise whatever shines would be seen twenty times.
    float first = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    vec3 sum = vec3(0.0);
    for (int i = 0; i < LOOKS; i++)
        sum += texture(picture, at + way * reach * ((float(i) + first) / float(LOOKS))).rgb;
    result = vec4(sum / float(LOOKS), 1.0);
}
