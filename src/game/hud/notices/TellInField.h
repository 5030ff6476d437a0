#pragma once
#include <string>

/// A line at the top of the field's display; where none is shown, nobody is told.
void TellInField(const std::string& text);
void TellInField(int textId);
