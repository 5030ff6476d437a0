#include "ground/net/WaitingReplies.h"

#include "engine/Clock.h"
#include "ground/net/NewsOfOthers.h"
#include "ground/net/Protocol.h"

/// The cid of the character whose movement this is; 0 for other messages.
static int WalkerOf(const Protocol& protocol, const GSObject& message) {
    if (protocol.priorityLevel != Protocol::STEP) return 0;
    const auto step = message.ContainsKey("1") ? message.GetByteArray("1") : nullptr;
    return step && step->Bytes.size() >= sizeof(int) ? ByteArray(step->Bytes).ReadInt() : 0;
}

bool WaitingReplies::IsFleeting(const Protocol& protocol, const GSObject& message) {
    if (protocol.priorityLevel == Protocol::STEP) return !WalkerOf(protocol, message);
    if (protocol.priorityLevel != Protocol::LOW) return false;
    // the reply to the player's own request may say what it has used up
    return !protocol.IsRequesting() || IsNewsOfOthers(&protocol, message);
}

void WaitingReplies::Keep(const Protocol* protocol, const std::shared_ptr<GSObject>& message) {
    // Keeps only the last movement of each character. It can't be dropped: a character that then stands still sends
    // nothing more, and would stay in the wrong place.
    if (const int walker = WalkerOf(*protocol, *message))
        std::erase_if(others, [=](const Reply& each) { return WalkerOf(*each.protocol, *each.message) == walker; });
    (protocol->priorityLevel == Protocol::HIGH ? urgent : others).push_back({protocol, message, Clock::RealTime()});
}

void WaitingReplies::ForgetSteps() {
    std::erase_if(others, [](const Reply& each) { return each.protocol->priorityLevel == Protocol::STEP; });
}

std::optional<WaitingReplies::Reply> WaitingReplies::Next(std::string_view awaited) {
    auto& list = urgent.empty() ? others : urgent;
    const auto next = std::ranges::find_if(list, [&](const Reply& each) {
        return awaited.empty() || (&list == &urgent && each.protocol->Key == awaited);
    });
    if (next == list.end()) return {};
    const Reply reply = std::move(*next);
    list.erase(next);
    return reply;
}

std::vector<WaitingReplies::Reply> WaitingReplies::TakeAll() {
    auto all = std::exchange(urgent, {});
    std::ranges::move(std::exchange(others, {}), std::back_inserter(all));
    return all;
}
