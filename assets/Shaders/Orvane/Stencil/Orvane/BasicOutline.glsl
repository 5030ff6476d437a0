#pragma like Orvane/BasicOutline
#pragma stencil equal
