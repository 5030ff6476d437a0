// A font's texture stores how much of each texel a character covers. Glyphs are finer than the screen, so each pixel
// takes the mean of four samples.
uniform sampler2D _MainTex;
vec4 Shade() {
    vec2 across = dFdx(uv) * 0.2, up = dFdy(uv) * 0.2;
    float covered = texture(_MainTex, uv + across + up).r + texture(_MainTex, uv + across - up).r +
                    texture(_MainTex, uv - across + up).r + texture(_MainTex, uv - across - up).r;
    return vec4(color.rgb, color.a * covered * 0.25);
}
