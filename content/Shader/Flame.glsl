// A thruster's flame, from the nozzle at the upper edge down: a body that narrows, with pulses running through it.
uniform vec4 _ColorFlame = vec4(0.3, 0.8, 1.0, 1.0);
uniform vec4 _ColorGlow = vec4(0.8, 1.0, 1.0, 1.0);
uniform float _BrightnessFlame = 1.0;
uniform float _BrightnessGlow = 1.0;
uniform float _TexGlowVCount = 1.0;
uniform float _TexGlowVShift = 0.0;
uniform float _TexAnimFactor = 0.0;

void main()
{
    float side = abs(uv.x * 2.0 - 1.0) / (1.0 - 0.7 * uv.y);
    float body = pow(max(1.0 - side, 0.0), 1.5) * pow(1.0 - uv.y, 1.2);
    float pulse = 0.5 + 0.5 * cos(6.2832 * (uv.y * _TexGlowVCount - _TexGlowVShift));
    float core = pow(max(1.0 - side * 2.0, 0.0), 2.0) * (1.0 - uv.y) * mix(0.6, 1.0, pulse) * mix(0.85, 1.0, _TexAnimFactor);
    vec3 light = _ColorFlame.rgb * _ColorFlame.a * body * _BrightnessFlame + _ColorGlow.rgb * _ColorGlow.a * core * _BrightnessGlow;
    pixel = vec4(light * color.a, 0.0);
}
