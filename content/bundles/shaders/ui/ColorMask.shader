// A colour laid over the picture as strongly as its alpha says; the picture keeps its shape.
uniform vec4 _BlendColor;

void main()
{
    result = texture(_MainTex, uv) * tint;
    result.rgb = mix(result.rgb, _BlendColor.rgb, _BlendColor.a);
}
