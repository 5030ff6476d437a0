#pragma like Unlit/ColorizeAlpha2
#pragma stencil equal
