// The soft rim of a ship that was drawn into a texture of its own. _Width is in pixels of that texture.
uniform vec4 _Color = vec4(1.0, 1.0, 1.0, 1.0);
uniform float _Width = 8.0;

void main()
{
    vec2 step = _Width / vec2(textureSize(_MainTex, 0));
    float near = 0.0;
    for (int ring = 1; ring <= 4; ring++)
        for (int i = 0; i < 12; i++)
        {
            float angle = 6.2832 * (float(i) + 0.5 * float(ring % 2)) / 12.0;
            float cover = texture(_MainTex, uv + vec2(cos(angle), sin(angle)) * step * float(ring) / 4.0).a;
            near = max(near, cover * (1.0 - float(ring - 1) / 4.0));
        }
    float rim = near * (1.0 - texture(_MainTex, uv).a) * _Color.a * color.a;
    pixel = vec4(_Color.rgb * rim, rim);
}
