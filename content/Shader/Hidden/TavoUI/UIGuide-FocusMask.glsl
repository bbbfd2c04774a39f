// Darkness over the whole screen with two lit holes. Centres count from the middle of the screen; widths and heights
// are half sizes.
uniform vec4 _Center = vec4(0.0, 0.0, 0.0, 0.0);
uniform float _Width = 10000.0;
uniform float _Height = 10000.0;
uniform vec4 _Center2 = vec4(0.0, 0.0, 0.0, 0.0);
uniform float _Width2 = 0.0;
uniform float _Height2 = 0.0;

// 1 in the dark, 0 in the hole, soft between.
float dark(vec2 center, vec2 size)
{
    if (size.x <= 0.0 || size.y <= 0.0) return 1.0;
    size = min(size, size / 1.2 + 6.0);    // a wide control has no wider rim, or its neighbours would be lit
    float corner = min(28.0, min(size.x, size.y));
    vec2 beyond = abs(place - vec2(540.0, 1080.0) - center) - size + corner;
    return smoothstep(-6.0, 10.0, length(max(beyond, 0.0)) - corner);
}

void main()
{
    pixel = color * dark(_Center.xy, vec2(_Width, _Height)) * dark(_Center2.xy, vec2(_Width2, _Height2));
}
