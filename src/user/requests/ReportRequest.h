#pragma once
#include <cstdint>
#include <string>

/// Where a report comes from: a line of the chat, a player who was tapped, or the customer support.
enum class ReportType : uint8_t { Chat = 1, CharacterPick = 2, Setting = 3 };
enum class ReportReasonType : uint8_t {
    InappropriateSpeech = 1, Harass = 3, CashTransaction = 5, Abuse = 7, BotProgram = 9, Etc = 10,
};

/// Opens the form of a report for a line of the chat.
void ReportChat(int uid, int cid, const std::string& name, const std::string& chat);
