#include "sample/server/events/Happened.h"

#include "sample/server/events/Achievements.h"
#include "sample/server/events/GoalEvents.h"
#include "sample/server/events/GuideGoals.h"
#include "sample/server/field/Room.h"
#include "user/account/Gains.h"

void Happened(User& user, const Deed& deed, int times) {
    Achievements::Of(user).Count(deed, times);
    const int once = deed.how == Deed::Add ? times : 1;
    if (deed.goal) CountGoals(user, deed.goal, once);
    if (deed.guide != eQuestCompleteType::NONE) CountGuideGoals(user, deed.guide, once);
    if (deed.score != E_GAME_EVENT_TYPE::Default) user.account->Of<EventScores>()[deed.score].reached += once;
}

int EarnGold(User& user, int gold) {
    Happened(user, Deeds::EllyGain, gold);
    int& held = PlayedBy(user).gold;
    return held = Sum(held, gold);
}
