#pragma once
#include <string>

/// For tests: what an AbsentError adds to its message, to say where something absent was used.
extern std::string (*placeOfUse)();
