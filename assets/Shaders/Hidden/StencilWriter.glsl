// Draws nothing visible, but marks its area in the stencil buffer.
#pragma stencil write
vec4 Shade() { return vec4(0); }
