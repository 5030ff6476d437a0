// A repeating texture, moved by an offset.
#pragma default _MainTexOffset 0 0 0 0
uniform sampler2D _MainTex;
uniform highp vec4 _MainTexOffset;
vec4 Shade() { return texture(_MainTex, fract(uv + _MainTexOffset.xy)) * color; }
