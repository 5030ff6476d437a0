#pragma once
#include <cstdint>
#include <string>

/// Where the player opened the report: a chat line, another player's character, or customer support.
enum class ReportType : uint8_t { Chat = 1, CharacterPick = 2, Setting = 3 };
enum class ReportReasonType : uint8_t {
    InappropriateSpeech = 1, Harass = 3, CashTransaction = 5, Abuse = 7, BotProgram = 9, Etc = 10,
};

/// Opens the form for reporting a chat line.
void ReportChat(int uid, int cid, const std::string& name, const std::string& chat);
