#pragma once
#include <functional>

/// Shows a message that closes automatically. For one that waits for a tap, use OrvaneUIManager::YesPopup.
void TellBriefly(int textId, float seconds = 2, std::function<void()> onClose = {});
