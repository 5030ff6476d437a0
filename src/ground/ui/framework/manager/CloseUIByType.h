#pragma once
#include <initializer_list>

struct UIControlType;

namespace CommonUtil {

/// Closes the window of this type if it is open.
void CloseUIByType(const UIControlType* type);
void CloseUIByType(std::initializer_list<const UIControlType*> types);

} // namespace CommonUtil
