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

/// What the push bar shows and what waits for it. It has three places, one below the other. A notice slides into the
/// top one from the right; broadcasts rise from below and never sink. One slide runs at a time.
class PushBarLanes {
public:
    static constexpr int Places = 3;
    /// In slots: x to the right of the bar, y below its top place.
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
    std::vector<Broadcast> broadcasts; // oldest first; at most one more than there are places

    /// Queues, merges or drops it, as its kind has it.
    void AddOrder(const OrderType_PushBar& order);
    PushBarUINotiSlotData* Showing(); // from the start of its entry to that of its exit; else null
    void SkipNotification();          // it leaves as soon as nothing slides
    void EndQuestions();              // nobody can answer them any more; of those that didn't show yet it tells so

    bool HasNotices() const { return notice || !gameNotiDeque.empty(); }
    bool HasQuestion() const;  // another player's, that shows or waits
    bool IsAnswerable() const; // a tap in its first moment was meant for what it has slid over
    /// True if a slide has begun or ended: then there is something else to show. While it isn't the notices' turn, none
    /// comes, and the one that is there doesn't grow older.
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
