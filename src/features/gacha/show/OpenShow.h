#pragma once
#include "ground/ui/framework/manager/OrvaneUIManager.h"

/// Opens a window that is nothing but a show. Without it, what was to follow still has to happen.
template <class T>
Ref<T> OpenShow(const UIControlType* type, const std::function<void()>& afterWork) {
    const auto window = As<T>(OrvaneUIManager::OpenUIControl(type));
    if (!window && afterWork) afterWork();
    return window;
}
