// Is invisible, but keeps its pixels free of all that is drawn later with Stencil/Sprite and a "_Stencil" of 0.
#pragma stencil write
#pragma default _Stencil 1
vec4 Shade() { return vec4(0); }
