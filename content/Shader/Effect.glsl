// Cores and glows of thrusters. _Glow turns cover into light: at 1 it only brightens what lies below.
uniform vec4 _Color = vec4(1.0, 1.0, 1.0, 1.0);
uniform float _Alpha = 1.0;
uniform float _Glow = 0.0;

void main()
{
    pixel = texture(_MainTex, uv) * color * vec4(_Color.rgb * _Color.a, _Color.a) * _Alpha;
    pixel = vec4(pixel.rgb * (1.0 + 0.5 * _Glow), pixel.a * (1.0 - clamp(_Glow, 0.0, 1.0)));
}
