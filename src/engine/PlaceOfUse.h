#pragma once
#include <string>

/// For tests: returns a text that is added to the message of an AbsentError and says where the object was used.
extern std::string (*placeOfUse)();
