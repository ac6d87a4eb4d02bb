// The image's colour over the whole screen, with a hole in the shape of its picture.
// At 1 the picture just fits the screen; at 0 the hole is closed.
uniform float _Size = 1.0;
// Height by width of the screen, less that of the picture: in y when that is above 0, else in x.
uniform vec4 _Extend;

void main()
{
    vec2 pixels = vec2(textureSize(_MainTex, 0));
    float shape = pixels.y / pixels.x;
    vec2 stretch = vec2(shape / (shape + _Extend.x), (shape + _Extend.y) / shape);
    vec2 fromMiddle = (uv - 0.5) * stretch / max(_Size, 1e-6);
    float hole = texture(_MainTex, fromMiddle + 0.5).a;
    // A picture that is magnified many times would have a blurred edge.
    float edge = clamp(fwidth(hole), 1e-3, 0.5);
    hole = smoothstep(0.5 - edge, 0.5 + edge, hole) * step(max(abs(fromMiddle.x), abs(fromMiddle.y)), 0.5);
    result = vec4(tint.rgb, tint.a * (1.0 - hole));
}
