#include "ground/net/Protocol.h"

#include "engine/PerRun.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ClientResultCode.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/NewsOfOthers.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

DEFINE_ENUM(Protocol, PROTOCOLS)

namespace {

consteval int NumberOf(std::string_view key) {
    int number = 0;
    for (const char digit : key) number = number * 10 + (digit - '0');
    return number;
}

#define KEY_OF_ROW(name, key, ...) NumberOf(key),
constexpr auto keys = [] {
    int all[] = {PROTOCOLS(KEY_OF_ROW)};
    std::ranges::sort(all);
    const int* doubled = std::ranges::adjacent_find(all);
    return std::pair(doubled == std::end(all) ? 0 : *doubled, std::end(all)[-1] + 1);
}();
#undef KEY_OF_ROW

/// If this fails, the compiler's message contains both numbers.
template <int Doubled, int NextFree>
struct KeysDiffer {
    static_assert(Doubled == 0, "Two commands of ProtocolTable.h have the first of these keys, so one would get the "
                                "other's replies. The second is free.");
};
template struct KeysDiffer<keys.first, keys.second>;

} // namespace

static PerRun<int> responseProtocolCount, resets;
static PerRun<Signal<int>> responseProtocolCountChanged;
static PerRun<Signal<>> forgotten;

Protocol::Waiting& Protocol::State() const {
    static PerRun<std::vector<Waiting>> all{std::vector<Waiting>(Rows().size())};
    return (*all)[static_cast<size_t>(this - Rows().data())];
}

bool Protocol::Send(const std::shared_ptr<GSObject>& payload, OnGSEvent callback) const {
    const auto manager = NetworkManager::Instance();
    if (!manager) return false;
    if (!CanChainRequesting && IsRequesting()) return false;
    if (manager->IsSendPriorityQueueingType(this)) return false;
    State().SendGSObjectQueue.push_back(payload ? payload : std::make_shared<GSObject>());
    const int before = *resets;
    if (!manager->SendProtocol(this)) return false;
    if (callback && *resets == before) {
        if (NonBlockingRequests::IsOn()) // requests that the reply leads to mustn't block input either
            callback = [answered = std::move(callback)](auto&&... reply) {
                const NonBlockingRequests nonBlocking;
                answered(reply...);
            };
        State().eventQueue.push_back(std::move(callback));
        if (type == ReqRes) SetResponseProtocolCount(ResponseProtocolCount() + 1);
    }
    return true;
}

bool Protocol::IsRequesting() const {
    return (type == ReqRes || type == ReqRes_N || type == Client) && State().m_nRequestingCount > 0;
}

bool Protocol::isShowLog() const {
    return this != CREATE_CHARACTER && this != REQUEST_FIELD_MOVE_USER && this != REQUEST_FIELDMAP_ALLSEND &&
           this != RESULT_MONSTER_SENDDATA;
}

std::shared_ptr<GSObject> Protocol::OldestPayload() const {
    const auto& queue = State().SendGSObjectQueue;
    return queue.empty() ? nullptr : queue.front();
}
std::shared_ptr<GSObject> Protocol::DequeuePayload() const {
    auto payload = OldestPayload();
    if (payload) State().SendGSObjectQueue.pop_front();
    return payload;
}

void Protocol::Receive(const std::shared_ptr<GSObject>& reply, const ResultCode* rCode) const {
    const int before = *resets;
    ProcessResultCode(rCode);
    if (rCode == ResultCode::FAIL) return;
    State().baseEvent(rCode == ResultCode::SUCCESS, reply, rCode);
    // After a reset nothing waits for this reply any more: the queue now belongs to later requests.
    if (*resets == before) Settle(reply, rCode);
}

void Protocol::Drop(const std::shared_ptr<GSObject>& reply) const { Settle(reply, nullptr); }

/// Ends the oldest request that waits for this reply, if any. A push has none.
void Protocol::Settle(const std::shared_ptr<GSObject>& reply, const ResultCode* rCode) const {
    if (reply && IsNewsOfOthers(this, *reply)) return;
    const int before = *resets;
    Waiting& waiting = State();
    if (!waiting.eventQueue.empty()) {
        const OnGSEvent callback = std::move(waiting.eventQueue.front());
        waiting.eventQueue.pop_front();
        try {
            callback(rCode == ResultCode::SUCCESS, reply, rCode);
        } catch (...) {
            PlatformLog::CurrentException("reply callback");
        }
        if (type == ReqRes && *resets == before) SetResponseProtocolCount(ResponseProtocolCount() - 1);
    }
    if (*resets == before && waiting.m_nRequestingCount > 0) waiting.m_nRequestingCount--;
}

void Protocol::ProcessResultCode(const ResultCode* rCode) const {
    if (rCode == ResultCode::SUCCESS) return;
    const std::string suffix = "[=>" + std::to_string(msgID()) + "]";
    if (rCode == ResultCode::FAIL) {
        ClientResultCode::FAIL->Execute(suffix);
        ShowMsg(rCode);
    } else {
        ClientResultCode::WARNING->Execute(suffix);
        if (showUserMsg) ShowMsg(rCode);
    }
}

/// The text that explains a refusal: the command's own text, if it has one, followed by the reason. The player always
/// gets some explanation; the text is empty only if the feature shows its own.
static std::string Explain(const Protocol& command, const ResultCode* code) {
    const std::string reason = code && code->showUserMsg ? cText::GetText(code->msgID()) : "";
    const bool isAnswer = command.type == Protocol::ReqRes || command.type == Protocol::ReqRes_N;
    if (command.msgID() && (isAnswer || reason.empty())) return cText::GetTextMessage(command.msgID(), reason);
    if (!reason.empty() || code == ResultCode::RESULT_CODE_MESSAGE) return reason;
    return cText::GetText(code ? code->msgID() : ResultCode::FAIL->msgID());
}

void Protocol::ShowMsg(const ResultCode* rCode) const {
    const auto manager = NetworkManager::Instance();
    if (!manager) return;
    if (rCode) manager->Execute_RestartApp(rCode->reactionType);
    if (rCode == ResultCode::RESULT_PROTOCOL_FAIL || rCode == ResultCode::RESULT_PROTOCOL_FAIL_OK) return;
    if (const std::string text = Explain(*this, rCode); !text.empty()) manager->Execute_ErrorPopup(text, {}, {});
}

void Protocol::Reset() {
    ++*resets;
    for (const Protocol& each : Rows()) {
        Waiting& waiting = each.State();
        waiting.eventQueue.clear();
        waiting.SendGSObjectQueue.clear();
        waiting.m_nRequestingCount = 0;
    }
    SetResponseProtocolCount(0);
    onReset()();
}
Signal<>& Protocol::onReset() { return *forgotten; }

IMPLEMENT_HOOK(IsReplyAwaited, [] { return Protocol::ResponseProtocolCount() > 0; });

int Protocol::ResponseProtocolCount() { return *responseProtocolCount; }
void Protocol::SetResponseProtocolCount(int count) {
    *responseProtocolCount = std::max(count, 0);
    if (count >= 0) onResponseProtocolCountChanged()(*responseProtocolCount);
}
Signal<int>& Protocol::onResponseProtocolCountChanged() { return *responseProtocolCountChanged; }
