uniform vec3 eye;
uniform vec3 sunWay;
uniform vec3 sunColour;
uniform vec3 fillWay;
uniform vec3 fillColour;
uniform vec3 skyColour;
uniform vec3 earthColour;
uniform vec3 rimColour;
uniform vec3 fogColour;
uniform vec4 fogReach; // far start, far end, height where ground haze ends, height where it is full
uniform vec2 haze;     // most that distance, most that depth may take away
uniform vec3 flash;    // of a hit

const int DARK = 4, METAL = 5, GLASS = 6, GLOW = 7, PLAIN = 10, WATER = 11;

/// Light on a facet in three parts: from all around, which gaps keep out; from the sun, which shadows keep out; its own.
void lightOf(vec3 place, vec3 n, vec3 colour, float shine, int role, out vec3 around, out vec3 direct, out vec3 own)
{
    vec3 view = normalize(eye - place);
    float facing = max(dot(n, view), 0.0);
    around = colour * (mix(earthColour, skyColour, n.y * 0.5 + 0.5) + fillColour * max(dot(n, fillWay), 0.0));
    direct = colour * sunColour * max(dot(n, sunWay), 0.0);
    own = colour * shine * (role == GLOW ? 1.3 : 1.0);

    // Sheen: what mirrors the evening sky.
    float gloss = role == GLASS ? 1.0 : role == METAL ? 0.5 : role == WATER ? 0.22 : role == PLAIN || role == DARK ? 0.0 : 0.16;
    vec3 mirrored = reflect(-view, n);
    float away = 1.0 - facing, away2 = away * away;
    around += gloss * (0.08 + 0.92 * away2 * away2) * skyColour * smoothstep(-0.2, 0.9, mirrored.y) * 1.6;
    float glint = pow(max(dot(mirrored, sunWay), 0.0), 22.0);
    direct += gloss * glint * (role == WATER ? skyColour * 0.6 : sunColour * (role == GLASS ? 1.6 : 0.8));

    if (role < PLAIN)
    {
        // Rim: a line of light where the surface turns away from the eye and towards the sky.
        around += rimColour * away2 * away * smoothstep(-0.35, 0.6, n.y + 0.35 * dot(n, sunWay));
    }
    else
    {
        float far = smoothstep(fogReach.x, fogReach.y, place.z) * haze.x;
        float deep = (1.0 - smoothstep(fogReach.w, fogReach.z, place.y)) * haze.y;
        float clear = (1.0 - far) * (1.0 - deep);
        around *= clear;
        direct *= clear;
        own = own * clear + fogColour * (1.0 - clear);
    }

    own += flash * (0.4 + facing); // a hit makes it glow for two frames
}
