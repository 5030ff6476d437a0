// A texture whose transparency lies in a second one, tinted by the vertex colours.
uniform sampler2D _MainTex;
uniform sampler2D _AlphaMap;
vec4 Shade() { return vec4(texture(_MainTex, uv).rgb, texture(_AlphaMap, uv).r) * color; }
