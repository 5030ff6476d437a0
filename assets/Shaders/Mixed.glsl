// Draws the same as Sprite and Text, but with several textures in one call. Each vertex has the number of its texture,
// and uniforms tell which numbers the font and the pictures have.
uniform sampler2D _Font, _Picture1, _Picture2, _Picture3, _Picture4, _Picture5, _Picture6, _Picture7;
uniform vec4 _Numbers, _MoreNumbers;
flat in highp float picture;
vec4 Shade() {
    vec2 across = dFdx(uv) * 0.2, up = dFdy(uv) * 0.2;
    if (picture == _Numbers.x) {
        float covered = texture(_Font, uv + across + up).r + texture(_Font, uv + across - up).r +
                        texture(_Font, uv - across + up).r + texture(_Font, uv - across - up).r;
        return vec4(color.rgb, color.a * covered * 0.25);
    }
    if (picture == _Numbers.y) return texture(_Picture1, uv) * color;
    if (picture == _Numbers.z) return texture(_Picture2, uv) * color;
    if (picture == _Numbers.w) return texture(_Picture3, uv) * color;
    if (picture == _MoreNumbers.x) return texture(_Picture4, uv) * color;
    if (picture == _MoreNumbers.y) return texture(_Picture5, uv) * color;
    if (picture == _MoreNumbers.z) return texture(_Picture6, uv) * color;
    return texture(_Picture7, uv) * color;
}
