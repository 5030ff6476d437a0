#pragma once
#include "engine/Scene.h"
#include "ground/ui/widgets/popups/MessagePopups.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

/// The visible message popups, the oldest first.
inline std::vector<Ref<MessagePopup>> OpenPopups() { return Scene::FindAll<MessagePopup>(); }

inline std::vector<std::string> PopupMessages() {
    std::vector<std::string> messages;
    for (const auto& each : OpenPopups()) messages.push_back(each->msg->Text());
    return messages;
}
