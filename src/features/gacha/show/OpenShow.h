#pragma once
#include "ground/ui/framework/manager/OrvaneUIManager.h"

/// Opens a window that only shows an animation. If it can't be opened, `afterWork` is called immediately.
template <class T>
Ref<T> OpenShow(const UIControlType* type, const std::function<void()>& afterWork) {
    const auto window = As<T>(OrvaneUIManager::OpenUIControl(type));
    if (!window && afterWork) afterWork();
    return window;
}
