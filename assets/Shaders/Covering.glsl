// Covers what is there with the same place of a finer texture, whose colours are multiplied by their alpha: each pixel takes
// the mean of its texels.
#pragma blend premultiplied
uniform sampler2D _MainTex;
uniform float _Finer;
vec4 Shade() { return texture(_MainTex, gl_FragCoord.xy * _Finer / vec2(textureSize(_MainTex, 0))); }
