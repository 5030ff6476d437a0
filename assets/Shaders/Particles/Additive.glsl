// Light: adds a texture to the colours behind it.
#pragma blend add
#pragma default _TintColor 1 1 1 1
uniform sampler2D _MainTex;
uniform vec4 _TintColor;
vec4 Shade() { return texture(_MainTex, uv) * _TintColor * color; }
