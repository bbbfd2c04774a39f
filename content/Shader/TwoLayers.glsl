// A beam's body, and what runs along it: two textures, each with its own coordinates.
uniform sampler2D _SecondTex;
uniform vec4 _Color = vec4(1.0, 1.0, 1.0, 1.0);

void main()
{
    vec4 tint = color * vec4(_Color.rgb * _Color.a, _Color.a);
    pixel = (texture(_MainTex, uv) + texture(_SecondTex, uv2)) * tint;
}
