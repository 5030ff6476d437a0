// A font's texture holds how much of each pixel a character covers.
uniform sampler2D _MainTex;
vec4 Shade() { return vec4(color.rgb, color.a * texture(_MainTex, uv).r); }
