#pragma once
#include "engine/Ref.h"

#include <memory>

struct UIScreen;

/// The request with which a window is opened: a separate struct for each window that needs data, or a CreateData.
struct UICreateData {
    UICreateData(); // for the screen NONE, so the caller must name the window's type
    virtual ~UICreateData() = default;
    const UIScreen* screen;
};

/// A request that determines the screen, and with it the window's type.
struct ScreenRequest : UICreateData {
protected:
    explicit ScreenRequest(const UIScreen* own) { screen = own; }
};

/// The request as windows receive it. It can be null.
using OpenRequest = std::shared_ptr<UICreateData>;

/// Casts a request to the class that a window needs. Throws AbsentError if it has another class or is null.
template <class T>
T& RequestAs(const OpenRequest& data) {
    if (T* request = dynamic_cast<T*>(data.get())) return *request;
    ThrowAbsent(typeid(T));
}
