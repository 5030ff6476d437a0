#pragma once
#include "engine/Pending.h"

#include <string>

/// A page of the web in a popup.
struct WebViewPopup {
    static void Open(const std::string& title, const std::string& url) { PENDING("web views"); }
};
