/*
 * Answers calls about nightmare quests and seasons by handing PENDING a feature name and, where
 * something is returned, a neutral value such as false, a default DateTime or an empty list. Calls
 * that return an Observable go through Unanswered.
 */
#include "game/user/account/AccountNightmareInfo.h"

using Service = AccountNightmareInfo;

// The subscribe function ignores its observer, so a subscriber gets no value, error or completion
// from it.
template <class T>
static Observable<T> Unanswered() {
    return PENDING("nightmare quests", Observable<T>([](const Observer<T>&) {}));
}

bool NPCNMQuestData::IsFullyCleared() const { return PENDING("nightmare quests", false); }

DateTime Service::GetNextPeriodTime() const { return PENDING("nightmare seasons", DateTime()); }
Observable<> Service::GetDayChangeObservable() { return Unanswered<Unit>(); }
Observable<> Service::GetNMSeqChangeObservable() { return Unanswered<Unit>(); }

std::vector<Service::Progress> Service::GetProgressingInfo() const {
    return PENDING("nightmare quests", std::vector<Progress>());
}
Observable<Service::Answer> Service::RequestGiveUpQuest(int) { return Unanswered<Answer>(); }
Observable<Service::Answer> Service::RequestAcceptQuest(int, int) { return Unanswered<Answer>(); }
Observable<Service::Answer> Service::RequestClearQuest(int) { return Unanswered<Answer>(); }
Observable<bool> Service::RequestNPCQuestList(int) { return Unanswered<bool>(); }
std::vector<Service::Offer> Service::GetNPCQuestList() const {
    return PENDING("nightmare quests", std::vector<Offer>());
}
void Service::ClearNPCQuestList() { PENDING("nightmare quests"); }
