#pragma like Sprite
#pragma stencil equal
