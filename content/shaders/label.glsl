uniform vec4 _UnderlayColor;

// The texture holds distances to the letters' edges, growing inwards. extra.x is the distance at which this
// layer ends. extra.y is 0 for letters, 1 for outlines and 2 for underlays, plus the change of distances from
// texel to texel.
void main() {
    highp vec2 texel = place * vec2(textureSize(_MainTex, 0));
    float perPixel = fract(extra.y) * length(dFdx(texel));
    float inside = texture(_MainTex, place).r;
    pixel = color * clamp((inside - extra.x) / perPixel + 0.5, 0.0, 1.0);
    // Under a fading letter no outline must shine through.
    if (extra.y > 1.0 && extra.y < 2.0) pixel *= clamp(1.5 - (inside - 0.5) / perPixel, 0.0, 1.0);
    if (extra.y > 2.0) pixel *= vec4(_UnderlayColor.rgb * _UnderlayColor.a, _UnderlayColor.a);
}
