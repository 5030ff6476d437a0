/*
 * Asks the server for the login events and stores what it answers. Both requests use the same
 * protocol without parameters, but each reads its own keys of the reply: 1 and 2 for the login
 * bonus, 3 to 6 for the seasons. The callbacks run after the state is updated and outside
 * CatchAndLog, so that they don't depend on whether the reply could be read.
 */
#include "game/events/LoginGifts.h"

#include "game/events/EventData.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"

static std::shared_ptr<DailyRewardEventData> LoginEvent(const Record& reply, const char* key) {
    const auto record = reply->ContainsKey(key) ? reply->GetGSObject(key) : nullptr;
    return record ? std::make_shared<DailyRewardEventData>(*record) : nullptr;
}

void LoginGifts::RequestLoginBonusEventInfo(std::function<void(bool)> renderDailyBonus) {
    asking.Free().Ask(Protocol::REQUEST_LOGIN_EVENT_INFO, Keys({}), {},
                      [this, render = std::move(renderDailyBonus)](const RequestGuard::Answer& answer) {
                          // Cleared first, so that a reply that can't be read reports no event
                          // instead of the previous one.
                          loginBonusEvent = nullptr;
                          CatchAndLog("the login bonus",
                                      [&] { TakeLoginBonus(answer.reply ? answer.reply : Keys({})); });
                          render(loginBonusEvent != nullptr);
                      });
}

void LoginGifts::TakeLoginBonus(const Record& reply) {
    // The event is stored last, after the step has been read, so the two belong to the same reply.
    const auto event = LoginEvent(reply, "2");
    curRewardedStep = RecordReader("login events", *reply).Get<int>("1");
    loginBonusEvent = event;
}

void LoginGifts::RequestAllocationEventInfo(std::function<void()> renderAllocationEvent) {
    asking.Free().Ask(Protocol::REQUEST_LOGIN_EVENT_INFO, Keys({}), {},
                      [this, render = std::move(renderAllocationEvent)](const RequestGuard::Answer& answer) {
                          CatchAndLog("the allocation event",
                                      [&] { TakeAllocation(answer.reply ? answer.reply : Keys({})); });
                          render();
                      });
}

void LoginGifts::TakeAllocation(const Record& reply) {
    constexpr int all = -2;
    const RecordReader read("login events", *reply);
    const auto season = LoginEvent(reply, "5"), current = LoginEvent(reply, "6");
    read("3", serverAllocationRewardedStep)("4", curAllocationRewardedStep);
    // The server's -2 becomes the highest number, so that no step lies beyond the last rewarded
    // one.
    if (curAllocationRewardedStep == all) curAllocationRewardedStep = INT_MAX;
    // If both records exist, "6" is the current season and "5" the next. If only "5" exists, it is
    // the current one and there is no next.
    hasNextSeason = season && current;
    curAllocationEventData = current ? current : season;
    nextAllocationEventData = hasNextSeason ? season : nullptr;
}

bool LoginGifts::IsValidNextAllocationEventSeason() const {
    const DateTime now = ServerTime();
    return nextAllocationEventData && nextAllocationEventData->startTime < now &&
           now < nextAllocationEventData->endTIme;
}
