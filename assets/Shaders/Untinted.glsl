// Sprite, where all vertices are white: faster with software rendering.
uniform sampler2D _MainTex;
vec4 Shade() { return texture(_MainTex, uv); }
