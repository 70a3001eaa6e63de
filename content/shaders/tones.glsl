// Shows a picture between two colours: what is dark in it becomes _Dark, what is bright becomes _Bright.
uniform vec4 _Dark;
uniform vec4 _Bright;
uniform float _Amount;

void main() {
    vec4 own = texture(_MainTex, place);
    float brightness = dot(own.rgb, vec3(0.3, 0.59, 0.11));
    vec3 toned = mix(_Dark.rgb * own.a, _Bright.rgb * own.a, own.a > 0.0 ? brightness / own.a : 0.0);
    pixel = vec4(mix(own.rgb, toned, _Amount), own.a) * color;
}
