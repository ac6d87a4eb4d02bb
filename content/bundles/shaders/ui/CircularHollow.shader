// The image with a hole in it, whose edge fades outwards. The hole is given in the units of the canvas.
uniform vec4 _Center;
uniform float _Width;
uniform float _Height;
// 0 is no hole; from there a box whose corners get rounder, until at 1 it is an ellipse.
uniform float _Ellipse;
// Where the canvas's origin lies on the screen (xy), and the pixels to its unit (zw).
uniform vec4 _Canvas = vec4(0, 0, 1, 1);

const float Softness = 28.0;

// How far a point lies outside a box with elliptic corners; exact at the edge and close to it nearby.
float outside(vec2 point, vec2 reach, vec2 radii)
{
    vec2 corner = abs(point) - (reach - radii);
    if (corner.x <= 0.0 || corner.y <= 0.0)
        return max(corner.x - radii.x, corner.y - radii.y);
    float level = length(corner / radii);
    return (level - 1.0) * level / length(corner / (radii * radii));
}

void main()
{
    result = texture(_MainTex, uv) * tint;
    if (_Ellipse <= 0.0 || _Width <= 0.0 || _Height <= 0.0)
        return;
    vec2 reach = vec2(_Width, _Height) / 2.0;
    float roundness = min(_Ellipse, 1.0);
    // Small corners are circular, whatever the shape of the box.
    vec2 radii = roundness * mix(vec2(min(reach.x, reach.y)), reach, pow(roundness, 4.0));
    vec2 point = (place.xy - _Canvas.xy) / _Canvas.zw - _Center.xy;
    result.a *= smoothstep(0.0, Softness, outside(point, reach, radii));
}
