#pragma once
#include "engine/Ref.h"

#include <memory>

struct UIScreen;

/// What a window is asked to open with: a struct of its own for each window that wants something, or a CreateData.
struct UICreateData {
    UICreateData(); // of the screen NONE, so whoever opens it names the window's type
    virtual ~UICreateData() = default;
    const UIScreen* screen;
};

/// A request that names its screen, and so the window's type.
struct ScreenRequest : UICreateData {
protected:
    explicit ScreenRequest(const UIScreen* own) { screen = own; }
};

/// As windows are handed it; it may be absent.
using OpenRequest = std::shared_ptr<UICreateData>;

/// The request as the class that a window needs; throws an AbsentError if it is another, or none.
template <class T>
T& RequestAs(const OpenRequest& data) {
    if (T* request = dynamic_cast<T*>(data.get())) return *request;
    ThrowAbsent(typeid(T));
}
