// A texture tinted by the vertex colours.
uniform sampler2D _MainTex;
vec4 Shade() { return texture(_MainTex, uv) * color; }
