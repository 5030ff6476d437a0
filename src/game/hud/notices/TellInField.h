#pragma once
#include <string>

/// A line at the top of the field's display; where none is shown, nobody is told.
void TellInField(const std::string& text);
void TellInField(int textId);
// The same for five seconds; it waits while notices are off.
void WarnInField(const std::string& text);
void WarnInField(int textId);
