#pragma once
#include <string>

/// Turns the open chat to that player, or opens it so.
void Whisper(int cid, int uid, const std::string& name);
