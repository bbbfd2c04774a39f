// Locked and unaffordable things: grey, and a little darker.
void main()
{
    pixel = texture(_MainTex, uv) * color;
    pixel.rgb = vec3(dot(pixel.rgb, vec3(0.30, 0.59, 0.11)) * 0.8);
}
