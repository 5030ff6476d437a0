#pragma once
#include "engine/Pending.h"

#include <string>

/// Reports another player to the server.
struct ReportPopup {
    /// For a line of the chat.
    static void ReportChat(int uid, int cid, const std::string& name, const std::string& chat) { PENDING("reports"); }
};
