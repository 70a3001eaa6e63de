void main() {
    pixel = texture(_MainTex, place) * color;
}
