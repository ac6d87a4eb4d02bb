// One flat colour in the picture's shape.
uniform vec4 _PureColor;

void main()
{
    vec4 picture = texture(_MainTex, uv) * tint;
#ifdef CoverEnable
    picture.rgb = _PureColor.rgb;
    picture.a *= _PureColor.a;
#endif
    result = picture;
}
