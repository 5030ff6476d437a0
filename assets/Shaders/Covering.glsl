// Covers what is there with a place of a finer texture, whose colours are multiplied by their alpha: each pixel takes
// the mean of its texels.
#pragma blend premultiplied
uniform sampler2D _MainTex;
uniform float _Finer;
uniform vec2 _Shift;
vec4 Shade() { return texture(_MainTex, (gl_FragCoord.xy + _Shift) * _Finer / vec2(textureSize(_MainTex, 0))); }
