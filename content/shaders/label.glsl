uniform vec4 _UnderlayColor;

// The texture holds distances to the letters' edges. extra.x is the distance at which this layer ends, extra.y
// how much distances change from texel to texel, negative for the underlay.
void main() {
    highp vec2 texel = place * vec2(textureSize(_MainTex, 0));
    float perPixel = abs(extra.y) * length(dFdx(texel));
    pixel = color * clamp((texture(_MainTex, place).r - extra.x) / perPixel + 0.5, 0.0, 1.0);
    if (extra.y < 0.0) pixel *= vec4(_UnderlayColor.rgb * _UnderlayColor.a, _UnderlayColor.a);
}
