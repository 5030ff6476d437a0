#include "ground/net/AuthServerList.h"

#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/Preferences.h"
#include "engine/net/WebRequest.h"
#include "ground/core/Debugs.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"

#include <algorithm>

static constexpr int NoServerListText = 261543, CheckClockText = 1800120;

PerRun<ReactiveProperty<bool>> AuthServerList::isDone, AuthServerList::isServerStateDownloadDone;
PerRun<std::vector<AuthServerList>> AuthServerList::serverList;
PerRun<std::string> AuthServerList::cfgList;
PerRun<ServerStatusJson> AuthServerList::ServerStatus;
PerRun<std::optional<AuthServerList>> AuthServerList::CurrentServer;

static const OrvaneServerInfo& Settings() { return NetworkManager::Instance()->orvaneServerInfo; }

static Observable<std::string> Download(const std::string& url) {
    return WebRequest::Get(CustomUtils::URLNoCache(url)).TimeOut(10);
}

// Saved entries.

AuthServerList::AuthServerList(std::string data) : originalData(std::move(data)) {
    const std::vector<std::string> pieces = Decode(originalData);
    const auto number = [&](size_t place, int& field) {
        return place < pieces.size() && TryParse(pieces[place], field);
    };
    const auto text = [&](size_t place, std::string& field) {
        if (place < pieces.size()) field = pieces[place];
        return place < pieces.size();
    };
    isError =
        !(number(Keys::SEQ_ID, seqID) && text(Keys::SEQ_NAME, seqName) && number(Keys::DISPLAY_TYPE, displayType) &&
          number(Keys::SORTING_PRIORITY, sortingPriority) && text(Keys::IP, ip) && number(Keys::PORT, port) &&
          text(Keys::RES_IP, resDownIP) && number(Keys::RES_PORT, resDownPort));
    if (isError) return;
    if (pieces.size() == Keys::SIZE) isError = !number(Keys::WEB_PORT, webPort);
    else webPort = Settings().WebPORT;
}

std::vector<std::string> AuthServerList::Decode(std::string_view data) {
    std::vector<std::string> pieces;
    for (size_t start; (start = data.find_first_not_of(':')) != data.npos; data.remove_prefix(pieces.back().size())) {
        data.remove_prefix(start);
        pieces.emplace_back(pieces.size() + 1 == Keys::SIZE ? data : data.substr(0, data.find(':')));
    }
    return pieces;
}

std::string AuthServerList::Encode(const std::string& serverlistCfg, const std::string& ip, int port,
                                   const std::string& resIP, int resPort, int webPort) {
    return Format("{0}:{1}:{2}:{3}:{4}:{5}", serverlistCfg, ip, port, resIP, resPort, webPort);
}

std::string AuthServerList::Encode(int seqID, const std::string& seqName, int displayType, int sortingPriority,
                                   const std::string& ip, int port, const std::string& resIP, int resPort,
                                   int webPort) {
    const std::string line = Format("{0}:{1}:{2}:{3}", seqID, seqName, displayType, sortingPriority);
    return Encode(line, ip, port, resIP, resPort, webPort);
}

// The list.

void AuthServerList::Init(Subscriptions& group, std::function<void()> onFailure) {
    const auto failed = [onFailure = std::move(onFailure)](const Failure& failure) {
        if (onFailure) onFailure();
        const auto* error = failure.As<WebError>();
        const bool isClockWrong = error && error->request.IsDateInDoubt();
        const std::string why = isClockWrong ? cText::GetText(CheckClockText) : failure.Message();
        NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT,
                                                       cText::GetTextMessage(NoServerListText, why));
    };
    isDone->SetValueAndNotify(false);
    group.Add(Download(Settings().serverListURL).Subscribe(nullptr, &CreateServerList, failed));
}

/// The saved entry may contain an old name or old addresses, so it is replaced by the current entry. This happens only
/// at the start: later in a run, the settings may be those of another authentication server that the player was sent
/// to.
static void RenewUserConfiguration() {
    const AuthServerList saved(AuthServerList::defaultUserConfiguration());
    const std::vector<AuthServerList>& list = *AuthServerList::serverList;
    if (*AuthServerList::CurrentServer || list.empty() || saved.originalData.empty()) return;
    const auto own = std::ranges::find(list, saved.seqID, &AuthServerList::seqID);
    // If the group is no longer in the list, the saved entry is deleted.
    AuthServerList::SetdefaultUserConfiguration(own == list.end() ? "" : own->originalData);
}

void AuthServerList::CreateServerList(const std::string& text) {
    const OrvaneServerInfo& s = Settings();
    serverList->clear();
    *cfgList = text;
    for (const std::string& line : Text::Split(text, "\r\n", true)) {
        AuthServerList entry(Encode(line, s.IP, s.PORT, s.ResDownIP, s.ResDownPORT, s.WebPORT));
        if (!entry.isError && Decode(entry.originalData).size() == Keys::SIZE) serverList->push_back(std::move(entry));
    }
    Preferences::SetInt("SERVER_COUNT", static_cast<int>(serverList->size()));
    const AuthServerList first = GetDefaultServer();
    SetdefaultGameConfiguration(Encode(first.seqID, first.seqName, first.displayType, first.sortingPriority, s.IP,
                                       s.PORT, s.ResDownIP, s.ResDownPORT, s.WebPORT));
    RenewUserConfiguration();
    isDone->SetValueAndNotify(true);
}

AuthServerList AuthServerList::GetDefaultServer() {
    std::vector<AuthServerList>& list = *serverList;
    if (list.empty()) return AuthServerList(defaultGameConfiguration());
    std::ranges::stable_sort(list, [](const auto& x, const auto& y) { return SortServerList(x, y) < 0; });
    const auto highest = std::ranges::count(list, list[0].sortingPriority, &AuthServerList::sortingPriority);
    return list[static_cast<size_t>(Random::Range(0, static_cast<int>(highest)))];
}

int AuthServerList::SortServerList(const AuthServerList& x, const AuthServerList& y) {
    // Clamped, as a difference that overflowed wouldn't give a valid order.
    const int64_t difference = x.sortingPriority != y.sortingPriority ? int64_t{y.sortingPriority} - x.sortingPriority
                                                                      : int64_t{x.seqID} - y.seqID;
    return static_cast<int>(std::clamp<int64_t>(difference, INT32_MIN, INT32_MAX));
}

// The status.

void AuthServerList::RequestServerStatus(std::function<void(const ServerStatusJson&)> onArrival) {
    const auto arrived = [onArrival = std::move(onArrival)](const ServerStatusJson& status) {
        *ServerStatus = status;
        isServerStateDownloadDone->SetValue(true);
        if (onArrival) onArrival(status);
    };
    const auto failed = [](const Failure& failure) {
        *ServerStatus = {};
        isServerStateDownloadDone->SetValue(true);
        Debugs::LogError("OnDownloadServerStatusError : ", failure.Message());
    };
    isServerStateDownloadDone->SetValue(false);
    Download(Settings().serverStatusURL).Select(&ServerStatusJson::Parse).Subscribe(nullptr, arrived, failed);
}

// The choice.

static void Save(const char* key, const std::string& entry) {
    Preferences::SetText(key, entry);
    Preferences::Save();
}
std::string AuthServerList::defaultGameConfiguration() { return Preferences::GetText(Keys::GAME_DEFAULT_CFG_KEY); }
void AuthServerList::SetdefaultGameConfiguration(const std::string& entry) { Save(Keys::GAME_DEFAULT_CFG_KEY, entry); }
std::string AuthServerList::defaultUserConfiguration() { return Preferences::GetText(Keys::USER_DEFAULT_CFG_KEY); }
void AuthServerList::SetdefaultUserConfiguration(const std::string& entry) { Save(Keys::USER_DEFAULT_CFG_KEY, entry); }

int AuthServerList::defaultUserSeq() {
    const AuthServerList entry(defaultUserConfiguration());
    return entry.isError ? 0 : entry.seqID;
}

void AuthServerList::CheckSavedConfigure() {
    for (const char* key : {Keys::USER_DEFAULT_CFG_KEY, Keys::GAME_DEFAULT_CFG_KEY}) {
        const std::string saved = Preferences::GetText(key);
        if (saved.empty() || AuthServerList(saved).ip == Settings().IP) continue;
        Save(key, "");
        isDone->SetValue(false);
        cfgList->clear();
    }
}
