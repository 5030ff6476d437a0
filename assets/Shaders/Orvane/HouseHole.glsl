// Paints nothing. What is drawn after it with Stencil/Sprite, at 0, stays away from there.
#pragma stencil write
#pragma default _Stencil 1
vec4 Shade() { return vec4(0); }
