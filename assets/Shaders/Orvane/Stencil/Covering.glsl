#pragma like Covering
#pragma stencil equal
