// Icons in a text. An animated one has its frames side by side, and shows _Speed of them a second.
uniform float _CellAmount = 1.0;
uniform float _Speed = 0.0;

void main()
{
    vec2 at = uv;
#ifdef EMOJI_ANIMATION
    at.x += floor(mod(_Time * _Speed, _CellAmount)) / _CellAmount;
#endif
    pixel = texture(_MainTex, at) * color;
}
