// The glow around a ship that was drawn into a texture of its own: its shape, blurred by _Width pixels of that texture.
uniform vec4 _Color = vec4(1.0, 1.0, 1.0, 1.0);
uniform float _Width = 40.0;

void main()
{
    vec2 reach = _Width / vec2(textureSize(_MainTex, 0));
    float cover = 0.0, total = 0.0;
    for (int i = 0; i < 64; i++)
    {
        // A sunflower's spiral spreads the samples evenly.
        float distance = sqrt((float(i) + 0.5) / 64.0), angle = 2.39996 * float(i), weight = 1.0 - distance;
        cover += weight * texture(_MainTex, uv + vec2(cos(angle), sin(angle)) * reach * distance).a;
        total += weight;
    }
    pixel = vec4(_Color.rgb * min(2.0 * cover / total, 1.0) * _Color.a * color.a, 0.0);
}
