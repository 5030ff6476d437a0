#pragma once
#include <initializer_list>

struct UIControlType;

namespace CommonUtil {

/// Closes the window of that type, if one is open.
void CloseUIByType(const UIControlType* type);
void CloseUIByType(std::initializer_list<const UIControlType*> types);

} // namespace CommonUtil
