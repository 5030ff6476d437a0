#pragma once
#include "sample/server/User.h"

/// Shows the character's text to everyone on the user's map. Only a luxury megaphone's text scrolls across the field.
void Megaphone(User& user, const std::string& text, bool luxury);
