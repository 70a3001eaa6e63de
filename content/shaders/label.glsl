// Letters from distance fields. extra.x makes them fatter, 0.5 as far as the field reaches: an outline or an
// underlay is the same letter once more, fatter and in another colour. extra.y is the field's step from one
// texel to the next, 0.5 / spread.
void main() {
    highp vec2 texel = place * vec2(textureSize(_MainTex, 0));
    float texelsPerPixel = max(length(dFdx(texel)), length(dFdy(texel)));
    float inside = texture(_MainTex, place).r - 0.5 + extra.x;
    pixel = color * clamp(inside / (texelsPerPixel * extra.y) + 0.5, 0.0, 1.0);
}
