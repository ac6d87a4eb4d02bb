// Lines in the image's colour that cut a bar into equal units; there are none at its ends.
uniform float _UnitCount = 10.0;
// In pixels of the screen.
uniform float _LineWidth = 2.0;

void main()
{
    float along = uv.x * _UnitCount;
    float border = floor(along + 0.5);
    float perPixel = fwidth(along);
    // Where units are narrow the lines get thinner, so that the bar still shows.
    float width = min(_LineWidth, 0.3 / perPixel);
    float line = clamp(width / 2.0 + 0.5 - abs(along - border) / perPixel, 0.0, min(width, 1.0));
    result = texture(_MainTex, uv) * tint;
    result.a *= border > 0.0 && border < _UnitCount ? line : 0.0;
}
