#pragma once
#include "engine/DateTime.h"

#include <deque>
#include <string>

/// A long text that the player has sent to the channel.
struct ChatRecord {
    explicit ChatRecord(const std::string& text); // sent now, in server time
    ChatRecord(DateTime sendTime, int hash, std::string text) : sendTime(sendTime), hash(hash), text(std::move(text)) {}
    DateTime sendTime;
    int hash;
    std::string text;
};

/// Stops players from repeating themselves in the channel: the same text can't be sent twice within three seconds, and
/// the fifth time within an hour blocks the chat for the rest of the day. Stored on the device, for all accounts.
class UserChattingRecord {
public:
    struct AddRecordResult {
        bool isForbidden = false, isTooFast = false;
    };
    static constexpr int LongestUncounted = 14; // in UTF-16 units

    static UserChattingRecord& GetRecord(); // loaded when first used
    static UserChattingRecord Init();       // reads the saved record
    static AddRecordResult AddChatRecord(const ChatRecord& record);
    // These do nothing before the first GetRecord.
    static void UpdateRecordState();
    static void Save();

    bool IsChattingForbidden = false;

private:
    DayOfWeek forbiddenDay = DayOfWeek::Monday;
    std::deque<ChatRecord> chatRecordList; // of the last hour
};
