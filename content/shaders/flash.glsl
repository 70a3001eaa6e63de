// Everything but the dark lines turns white, so that a hit car keeps its shape.
uniform float _Amount;

void main() {
    vec4 own = texture(_MainTex, place);
    float brightness = own.a > 0.0 ? dot(own.rgb, vec3(0.3, 0.59, 0.11)) / own.a : 0.0;
    float light = smoothstep(0.12, 0.4, brightness) * _Amount;
    pixel = vec4(mix(own.rgb, vec3(own.a), light), own.a) * color;
}
