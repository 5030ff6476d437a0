#include "user/saved/PlayerPrefsManager.h"

#include "engine/Numbers.h"
#include "engine/PerRun.h"
#include "engine/device/Preferences.h"
#include "user/records/AccountState.h"
#include "user/saved/BookMarkData.h"

#include <map>
#include <sstream>

namespace PlayerPrefsManager {
namespace {

constexpr const char* MultiDungeonAutoKey = "MultiDungeonAuto";

void Store(const std::string& key, int value) {
    Preferences::SetInt(key, value);
    Preferences::Save();
}

std::vector<std::string> BookMarkTexts() {
    std::vector<std::string> texts;
    std::istringstream stored(Preferences::GetText(MarketBookMarkUserAccountKey()));
    for (std::string text; std::getline(stored, text, '@');) texts.push_back(text);
    return texts;
}

void StoreBookMarks(const std::vector<std::string>& texts) {
    std::string joined;
    for (const std::string& text : texts) joined += "@" + text;
    if (texts.empty()) Preferences::Remove(MarketBookMarkUserAccountKey());
    else Preferences::SetText(MarketBookMarkUserAccountKey(), joined.substr(1));
    Preferences::Save();
}

std::string CountKey(const std::string& prefix) { return prefix + "_COUNT"; }
std::string EntryKey(const std::string& prefix, int position) { return prefix + std::to_string(position); }

/// Counts the entries one by one, as the saved number may be wrong.
int CountOf(const std::string& prefix) {
    const int saved = Preferences::GetInt(CountKey(prefix));
    int count = 0;
    while (count < saved && Preferences::Has(EntryKey(prefix, count + 1))) count++;
    return count;
}

std::optional<int64_t> Entry(const std::string& prefix, int position) {
    int64_t serial;
    if (!TryParse(Preferences::GetText(EntryKey(prefix, position)), serial)) return {};
    return serial;
}

/// The lists by prefix, kept in memory because hundreds of slots may ask for them in the same frame.
PerRun<std::map<std::string, std::vector<int64_t>>> lockUpLists;

} // namespace

int GetMinigameScore() { return Preferences::GetInt(MinigameScoreKey); }
void SetMinigameScore(int score) { Store(MinigameScoreKey, score); }

bool MultiDungeonStateAuto() { return Preferences::GetInt(MultiDungeonAutoKey) != 0; }
void SetMultiDungeonStateAuto(bool isAuto) { Store(MultiDungeonAutoKey, isAuto); }

std::string MarketBookMarkUserAccountKey() { return "__MARKET_INDEX" + OwnAccount().UserPrefsID(); }

std::vector<BookMarkData> GetMyMarketBookMark() {
    std::vector<BookMarkData> marks;
    for (const std::string& text : BookMarkTexts()) {
        const size_t comma = text.find(',');
        BookMarkData mark;
        if (comma != std::string::npos && TryParse(text.substr(0, comma), mark.groupID) &&
            TryParse(text.substr(comma + 1), mark.itemType))
            marks.push_back(mark);
    }
    return marks;
}

void AddMarketBookMark(const BookMarkData& data) {
    std::vector<std::string> all = BookMarkTexts(), distinct;
    all.push_back(data.ToString());
    for (const std::string& text : all)
        if (std::ranges::count(distinct, text) == 0) distinct.push_back(text);
    StoreBookMarks(distinct);
}

void RemoveMarketBookMark(const BookMarkData& data) {
    std::vector<std::string> texts = BookMarkTexts();
    const auto found = std::ranges::find(texts, data.ToString());
    if (found == texts.end()) return;
    texts.erase(found);
    StoreBookMarks(texts);
}

void ResetAllMarketBookMark() {
    if (Preferences::Has(MarketBookMarkUserAccountKey())) StoreBookMarks({});
}

void ActionForAllItems(const std::string& prefix, const std::function<void(int position)>& forLoopAction) {
    const int count = CountOf(prefix);
    for (int position = 1; position <= count; position++) forLoopAction(position);
}

std::vector<int64_t> GetLockupList(const std::string& prefix) {
    const auto [list, isUnread] = lockUpLists->try_emplace(prefix);
    std::vector<int64_t>& serials = list->second;
    if (isUnread)
        ActionForAllItems(prefix, [&](int position) {
            if (const auto serial = Entry(prefix, position)) serials.push_back(*serial);
        });
    return serials;
}

void AddLockUpItem(const std::string& prefix, int64_t tempKey) {
    lockUpLists->erase(prefix);
    const int position = CountOf(prefix) + 1;
    Preferences::SetText(EntryKey(prefix, position), std::to_string(tempKey));
    Store(CountKey(prefix), position);
}

void RemoveLockUpItem(const std::string& prefix, int64_t tempKey) {
    lockUpLists->erase(prefix);
    const int last = CountOf(prefix);
    int position = last;
    while (position > 0 && Entry(prefix, position) != tempKey) position--;
    if (position <= 0) return;
    Preferences::SetText(EntryKey(prefix, position), Preferences::GetText(EntryKey(prefix, last)));
    Preferences::Remove(EntryKey(prefix, last));
    Store(CountKey(prefix), last - 1);
}

void RemoveAllLockUpItems(const std::string& prefix) {
    lockUpLists->erase(prefix);
    ActionForAllItems(prefix, [&](int position) { Preferences::Remove(EntryKey(prefix, position)); });
    Store(CountKey(prefix), 0);
}

void RemoveAllLockUpData() {
    RemoveAllLockUpItems(LockedPets);
    RemoveAllLockUpItems(LockedItems);
}

bool CheckAdbrixFirstTime(const std::string& key) {
    if (Preferences::Has(key)) return false;
    Preferences::SetText(key, "a");
    Preferences::Save();
    return true;
}

} // namespace PlayerPrefsManager
