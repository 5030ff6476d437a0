#pragma once
#include "engine/Vector.h"
#include "game/menu/pushbar/PushBarOrders.h"

#include <deque>
#include <optional>
#include <vector>

enum class GenderType : int;
enum class JobBaseType : int;

struct PushBarUIBroadSlotData {
    std::string NickName, Text;
    JobBaseType Job{};
    GenderType Gender{};
};

/// The contents of the push bar, and the waiting notices. There are three places, one above the other. A notice slides
/// into the top one from the right; broadcasts move up from below and never down. Only one slide runs at a time.
class PushBarLanes {
public:
    static constexpr int Places = 3;
    /// A movement, measured in slots: x is to the right of the bar, y is below its top place.
    struct Slide {
        Vector2 from, to;
    };
    struct Notice {
        PushBarUINotiSlotData data;
        Slide slide;
        bool leaving = false;
        float shownFor = 0; // seconds
    };
    struct Broadcast {
        PushBarUIBroadSlotData data;
        float life;
        Slide slide;
        bool leaving = false;
    };

    float movingAnimationTime = 0.3f, broadcastingSlotLife = 8;
    std::deque<PushBarUINotiSlotData> gameNotiDeque;
    std::deque<PushBarUIBroadSlotData> broadcastingDeque;
    std::optional<Notice> notice;
    std::vector<Broadcast> broadcasts; // oldest first; at most Places + 1

    /// Queues, merges or drops the order, depending on its kind.
    void AddOrder(const OrderType_PushBar& order);
    PushBarUINotiSlotData* Showing(); // null while no notice is visible, and while the notice slides out
    void SkipNotification();          // removes the current notice as soon as nothing is sliding
    // call if questions can't be answered any more; each question that wasn't shown yet becomes a note about it
    void EndQuestions();

    bool HasNotices() const { return notice || !gameNotiDeque.empty(); }
    bool HasQuestion() const; // whether a question, such as a party invitation, is visible or waiting
    // false for a moment after a question appears, as the tap may have been meant for something that the question now
    // covers
    bool IsAnswerable() const;
    /// Returns true if a slide has started or ended, so that the bar must be redrawn. If isNoticesTurn is false, no new
    /// notice appears, and the current one doesn't age.
    bool Update(float seconds, bool isNoticesTurn = true);
    bool IsSliding() const { return sliding; }
    Vector2 PlaceOf(const Slide& slide) const;

private:
    bool Decide(bool isNoticesTurn);
    void EndSlide();
    void EnterNotice();
    void EnterBroadcasts();
    void EnterBroadcast(float from, float to);
    void RiseBroadcasts();

    bool sliding = false;
    float elapsedTime = 0;
};
