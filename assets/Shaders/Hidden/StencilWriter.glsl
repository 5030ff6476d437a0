// Is invisible, but marks its pixels in the stencil.
#pragma stencil write
vec4 Shade() { return vec4(0); }
