// The picture, faded by the alpha of a second one that lies over a rectangle of the world. Nothing shows outside it.
uniform sampler2D _AlphaTex;
// Not a tiling here: the rectangle's centre (xy) and size (zw).
uniform vec4 _AlphaTex_Tiling;

void main()
{
    vec2 fromCentre = (place.xy - _AlphaTex_Tiling.xy) / max(abs(_AlphaTex_Tiling.zw), 1e-6);
    result = texture(_MainTex, uv) * tint;
    result.a *= texture(_AlphaTex, fromCentre + 0.5).a * step(max(abs(fromCentre.x), abs(fromCentre.y)), 0.5);
}
