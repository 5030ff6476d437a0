// A texture with its alpha in a second texture, tinted by the vertex colours.
uniform sampler2D _MainTex;
uniform sampler2D _AlphaMap;
vec4 Shade() { return texture(_MainTex, uv) * vec4(1.0, 1.0, 1.0, texture(_AlphaMap, uv).r) * color; }
