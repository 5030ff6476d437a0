// A font's texture has the coverage of each texel. Glyphs are finer than the screen, so each pixel gets the mean of
// four points inside it.
uniform sampler2D _MainTex;
vec4 Shade() {
    vec2 across = dFdx(uv) * 0.2, up = dFdy(uv) * 0.2;
    float covered = texture(_MainTex, uv + across + up).r + texture(_MainTex, uv + across - up).r +
                    texture(_MainTex, uv - across + up).r + texture(_MainTex, uv - across - up).r;
    return vec4(color.rgb, color.a * covered * 0.25);
}
