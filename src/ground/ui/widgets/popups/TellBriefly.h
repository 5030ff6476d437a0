#pragma once
#include <functional>

/// A message that closes by itself. One that waits for a tap: OrvaneUIManager::YesPopup.
void TellBriefly(int textId, float seconds = 2, std::function<void()> onClose = {});
