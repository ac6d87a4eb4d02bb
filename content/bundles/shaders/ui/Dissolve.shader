// The picture burns away in patches.
// How much is gone, from 0 to 1.
uniform float _Value;
// How wide the glow along the holes is, on the same scale; 0.1 is a good one.
uniform float _DissSize;
uniform vec4 _GlowColor = vec4(1.0, 0.42, 0.08, 1.0);

float chance(vec2 cell)
{
    uvec2 bits = uvec2(ivec2(cell)) * uvec2(1597334673u, 3812015801u);
    return float(((bits.x ^ bits.y) * 1597334673u) >> 8) / 16777216.0;
}

float clouds(vec2 point)
{
    vec2 cell = floor(point);
    vec2 share = smoothstep(0.0, 1.0, fract(point));
    return mix(mix(chance(cell), chance(cell + vec2(1, 0)), share.x), mix(chance(cell + vec2(0, 1)), chance(cell + vec2(1, 1)), share.x), share.y);
}

void main()
{
    // When this point goes. Sums of clouds crowd about a half, so they are spread out again.
    float sum = 0.6 * clouds(uv * 6.0 + 3.0) + 0.28 * clouds(uv * 13.0 + 17.0) + 0.12 * clouds(uv * 29.0 + 41.0);
    float lasts = smoothstep(0.1, 0.9, sum);
    // The front starts far enough out that nothing glows at 0, and nothing is left at 1.
    float pixel = fwidth(lasts) + 1e-4;
    float glow = max(_DissSize, 0.0);
    float left = lasts - mix(-glow - pixel, 1.0, _Value);
    float heat = 1.0 - clamp(left / (glow + 1e-4), 0.0, 1.0);
    result = texture(_MainTex, uv) * tint;
    result.rgb = mix(result.rgb, _GlowColor.rgb + heat * heat * 0.4, smoothstep(0.0, 0.6, heat) * _GlowColor.a);
    result.a *= clamp(left / pixel, 0.0, 1.0);
}
