#pragma once
#include "engine/net/GSObject.h"

#include <optional>
#include <string_view>
#include <vector>

struct Protocol;

/// Replies that can't be handled yet, because a map is loading, or because a change of map needs another reply first.
/// The command's row (ePriorityLevel) says what happens to a reply meanwhile.
class WaitingReplies {
public:
    struct Reply {
        const Protocol* protocol;
        std::shared_ptr<GSObject> message;
        double since; // real time
    };

    /// Whether the message can simply be dropped.
    static bool IsFleeting(const Protocol& protocol, const GSObject& message);
    void Keep(const Protocol* protocol, const std::shared_ptr<GSObject>& message);
    /// Drops the movements of other characters in a place that the hero has left.
    void ForgetSteps();

    bool Empty() const { return urgent.empty() && others.empty(); }
    /// Removes and returns the next reply to handle, if there is one. If a change of map needs a certain reply next,
    /// `awaited` is that reply's key, and no other reply is returned. Otherwise it is empty.
    std::optional<Reply> Next(std::string_view awaited);
    std::vector<Reply> TakeAll();

private:
    std::vector<Reply> urgent, others; // oldest first
};
