#pragma once
#include "engine/DateTime.h"

#include <deque>
#include <string>

/// A long text that was sent to the channel.
struct ChatRecord {
    explicit ChatRecord(const std::string& text); // now, by the server's clock
    ChatRecord(DateTime sendTime, int hash, std::string text) : sendTime(sendTime), hash(hash), text(std::move(text)) {}
    DateTime sendTime;
    int hash;
    std::string text;
};

/// Keeps players from repeating themselves in the channel: not twice within three seconds, and not five times within an
/// hour, or the chat is closed to them until the day ends. It is kept on the device, for all who play there.
class UserChattingRecord {
public:
    struct AddRecordResult {
        bool isForbidden = false, isTooFast = false;
    };
    static constexpr int LongestUncounted = 14; // in UTF-16 units

    static UserChattingRecord& GetRecord(); // that of this run, loaded when it is first asked for
    static UserChattingRecord Init();       // as it was saved
    static AddRecordResult AddChatRecord(const ChatRecord& record);
    // Nothing before GetRecord.
    static void UpdateRecordState();
    static void Save();

    bool IsChattingForbidden = false;

private:
    DayOfWeek forbiddenDay = DayOfWeek::Monday;
    std::deque<ChatRecord> chatRecordList; // the last hour's
};
