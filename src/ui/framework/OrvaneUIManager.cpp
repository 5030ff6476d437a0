#include "ui/framework/OrvaneUIManager.h"

#include "engine/Log.h"

void OrvaneUIManager::DebugBreakPopup(std::string_view message) { PlatformLog::Error(message); }
