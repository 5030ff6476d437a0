// Shows nothing, but marks where it is.
#pragma stencil write
vec4 Shade() { return vec4(0); }
