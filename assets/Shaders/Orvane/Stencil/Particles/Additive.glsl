#pragma like Particles/Additive
#pragma stencil equal
