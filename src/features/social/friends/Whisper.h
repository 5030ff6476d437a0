#pragma once
#include <string>

/// Prepares a whisper to that player in the chat, which is opened if necessary.
void Whisper(int cid, int uid, const std::string& name);
