// Lays a tiled pattern over a picture, as far as a mask lets it through. The matrices carry places within a
// picture, from 0 to 1, to its place on its page.
uniform sampler2D _MaskTex;
uniform sampler2D _TileTex;
uniform mat4 _InverseMainMatrix;
uniform mat4 _MaskMatrix;
uniform mat4 _TileMatrix;
uniform vec4 _TileOffset;
uniform vec4 _TileScale;

highp vec2 At(mat4 matrix, highp vec2 point) {
    return (matrix * vec4(point, 0.0, 1.0)).xy;
}

void main() {
    highp vec2 inside = At(_InverseMainMatrix, place);
    highp vec2 tile = inside * _TileScale.xy + _TileOffset.xy;
    // Where the pattern starts anew its neighbour on the page must not shine in, and the step there says
    // nothing of how finely to look.
    highp vec2 size = abs(vec2(_TileMatrix[0][0], _TileMatrix[1][1])) * vec2(textureSize(_TileTex, 0));
    highp vec2 rim = 0.5 / size;
    highp mat2 turn = mat2(_TileMatrix);
    vec4 pattern = textureGrad(_TileTex, At(_TileMatrix, clamp(fract(tile), rim, 1.0 - rim)),
                               turn * dFdx(tile), turn * dFdy(tile));
    float share = texture(_MaskTex, At(_MaskMatrix, inside)).a;
    vec4 own = texture(_MainTex, place);
    pixel = color * (own * (1.0 - pattern.a * share) + pattern * (share * own.a));
}
