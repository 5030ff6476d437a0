#pragma once
#include "engine/net/GSObject.h"

#include <optional>
#include <string_view>
#include <vector>

struct Protocol;

/// What the server said while nobody could hear it: a map loads, or a move awaits another reply first. What becomes of
/// a reply meanwhile stands in its command's row (ePriorityLevel).
class WaitingReplies {
public:
    struct Reply {
        const Protocol* protocol;
        std::shared_ptr<GSObject> message;
        double since; // real time
    };

    /// Nobody misses it later.
    static bool IsFleeting(const Protocol& protocol, const GSObject& message);
    void Keep(const Protocol* protocol, const std::shared_ptr<GSObject>& message);
    /// The steps that others took in a place that the hero has left.
    void ForgetSteps();

    bool Empty() const { return urgent.empty() && others.empty(); }
    /// Takes out what is to be heard next, if it may be heard yet. `awaited` is the key of the reply that a move needs
    /// next: until it has come, nothing else counts. Empty: there is no move.
    std::optional<Reply> Next(std::string_view awaited);
    std::vector<Reply> TakeAll();

private:
    std::vector<Reply> urgent, others; // the oldest first
};
