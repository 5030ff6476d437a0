// A transparent figure.
#pragma model
#pragma default _Color 1 1 1 0.51
uniform sampler2D _MainTex;
vec4 Shade() { return vec4(texture(_MainTex, uv).rgb * color.rgb * mix(0.8, 1.0, Light()), 1) * _Color; }
