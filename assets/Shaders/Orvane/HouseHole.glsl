// Draws nothing itself, but later drawing with Stencil/Sprite (value 0) leaves its area out.
#pragma stencil write
#pragma default _Stencil 1
vec4 Shade() { return vec4(0); }
