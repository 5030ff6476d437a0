// A texture whose transparency is in a second one, tinted by the vertex colours. The clamp changes nothing, but avoids
// the fast path of software rendering, which can't read a second texture.
uniform sampler2D _MainTex;
uniform sampler2D _AlphaMap;
vec4 Shade() {
    return clamp(texture(_MainTex, uv) * vec4(1.0, 1.0, 1.0, texture(_AlphaMap, uv).r) * color, 0.0, 1.0);
}
