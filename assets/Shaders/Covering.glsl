// Covers what is there with the same pixels of a texture, whose colours are multiplied by their alpha.
#pragma blend premultiplied
uniform sampler2D _MainTex;
vec4 Shade() { return texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0); }
