#include "user/chat/UserChattingRecord.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/PerRun.h"
#include "engine/Text.h"
#include "engine/device/Preferences.h"
#include "ground/core/time/ServerTime.h"

#include <charconv>
#include <optional>

static constexpr char SavedKey[] = "Chatting_InfoSaved", ForbiddenKey[] = "Chatting_Forbidden",
                      DayKey[] = "Chatting_Forbidden_DayOfWeek", DateKey[] = "Chatting_Date",
                      RecordKey[] = "Chatting_ChatRecord", RecordDivider[] = "%RECORD%", FieldDivider[] = "%FIELD%";
static constexpr int RepeatsAllowed = 3;
static constexpr double TooFast = 3;

static PerRun<std::optional<UserChattingRecord>> loadedRecord;
static PerRun<std::string> curChatMessage;
static PerRun<double> lastSendTime;

// Must give the same result in every run, as it is saved.
static int HashOf(std::string_view text) {
    uint32_t hash = 2166136261;
    for (const char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619;
    return static_cast<int>(hash);
}

ChatRecord::ChatRecord(const std::string& text) : sendTime(ServerTime()), hash(HashOf(text)), text(text) {}

static std::string ServerDay() { return ServerTime().ToString("yyyy-MM-dd"); }

static std::optional<ChatRecord> Read(std::string_view saved) {
    const auto fields = Text::SplitAt(saved, FieldDivider);
    DateTime time;
    int hash = 0;
    if (fields.size() < 3 || !DateTime::TryParse(fields[0], time)) return {};
    const char* end = fields[1].data() + fields[1].size();
    if (const auto [last, error] = std::from_chars(fields[1].data(), end, hash); error != std::errc() || last != end)
        return {};
    return ChatRecord(time, hash, fields[2]);
}

static bool IsRecent(const ChatRecord& record) { return (ServerTime() - record.sendTime).TotalHours() < 1; }

UserChattingRecord& UserChattingRecord::GetRecord() {
    if (!*loadedRecord) *loadedRecord = Init();
    return **loadedRecord;
}

UserChattingRecord UserChattingRecord::Init() {
    UserChattingRecord record;
    if (!Preferences::Has(SavedKey)) return record;
    record.forbiddenDay = static_cast<DayOfWeek>(Preferences::GetInt(DayKey));
    record.IsChattingForbidden = Preferences::GetInt(ForbiddenKey) != 0 &&
                                 ServerTime().DayOfWeek() == record.forbiddenDay &&
                                 Preferences::GetText(DateKey, ServerDay()) == ServerDay();
    for (const std::string& saved : Text::SplitAt(Preferences::GetText(RecordKey), RecordDivider))
        if (const auto read = Read(saved); read && IsRecent(*read)) record.chatRecordList.push_back(*read);
    return record;
}

UserChattingRecord::AddRecordResult UserChattingRecord::AddChatRecord(const ChatRecord& record) {
    UserChattingRecord& own = GetRecord();
    const auto same = std::ranges::count_if(own.chatRecordList, [&](const ChatRecord& each) {
        return each.hash == record.hash && each.text == record.text;
    });
    const double now = Clock::RealTime();
    const AddRecordResult result{same > RepeatsAllowed,
                                 now - *lastSendTime < TooFast && record.text == *curChatMessage};
    *curChatMessage = record.text;
    *lastSendTime = now;
    if (result.isForbidden) {
        own.IsChattingForbidden = true;
        own.forbiddenDay = record.sendTime.DayOfWeek();
    } else if (!result.isTooFast) own.chatRecordList.push_back(record);
    return result;
}

void UserChattingRecord::UpdateRecordState() {
    if (!*loadedRecord) return;
    UserChattingRecord& own = **loadedRecord;
    while (!own.chatRecordList.empty() && !IsRecent(own.chatRecordList.front())) own.chatRecordList.pop_front();
    if (ServerTime().DayOfWeek() != own.forbiddenDay) own.IsChattingForbidden = false;
}

void UserChattingRecord::Save() {
    if (!*loadedRecord) return;
    const UserChattingRecord& own = **loadedRecord;
    std::vector<std::string> records;
    for (const ChatRecord& each : own.chatRecordList)
        records.push_back(each.sendTime.ToString() + FieldDivider + std::to_string(each.hash) + FieldDivider +
                          each.text);
    Preferences::SetInt(SavedKey, 1);
    Preferences::SetInt(ForbiddenKey, own.IsChattingForbidden);
    Preferences::SetInt(DayKey, static_cast<int>(own.forbiddenDay));
    Preferences::SetText(DateKey, ServerDay());
    Preferences::SetText(RecordKey, Text::Join(RecordDivider, records));
    Preferences::Save();
}
