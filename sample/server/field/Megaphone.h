#pragma once
#include "sample/server/User.h"

/// Tells all on the user's map what its character calls out. Only a luxury megaphone's words slide over the field.
void Megaphone(User& user, const std::string& text, bool luxury);
