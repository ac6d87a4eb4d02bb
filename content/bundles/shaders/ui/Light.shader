// The picture as coloured light, added to what is behind it.
#pragma blend add
uniform vec4 _Color = vec4(1.0);

void main()
{
    result = texture(_MainTex, uv) * tint * _Color;
}
