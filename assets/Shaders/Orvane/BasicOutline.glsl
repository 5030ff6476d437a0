// A figure with two-tone shading and an outline
#pragma model
#pragma blend none
#pragma default _Color 1 1 1 1
#pragma default _Flash 0 0 0 1
#pragma default _OutlineColor 0.2 0.1 0.08 1
#pragma default _Outline 0.004
uniform sampler2D _MainTex;
vec4 Shade() { return vec4(texture(_MainTex, uv).rgb * mix(vec3(0.84, 0.76, 0.8), vec3(1), Light()) * tint + glow, 1); }
