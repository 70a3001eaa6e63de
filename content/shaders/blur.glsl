// One pass of a blur, along _Direction.
uniform vec4 _MainTexPixelSize;
uniform vec4 _Direction;

void main() {
    // Between two texels one look gives the mean of both.
    highp vec2 near = _Direction.xy * _MainTexPixelSize.xy * 1.3846;
    highp vec2 far = _Direction.xy * _MainTexPixelSize.xy * 3.2308;
    pixel = color * (texture(_MainTex, place) * 0.2270 +
                     (texture(_MainTex, place + near) + texture(_MainTex, place - near)) * 0.3162 +
                     (texture(_MainTex, place + far) + texture(_MainTex, place - far)) * 0.0703);
}
