/*
 * Works out how many rest points can be exchanged now and what they are worth, and carries out the
 * exchange. GetLeftCanUsePoint is the basis for all of it: the check for the minimum, the amounts
 * shown and the points deducted afterwards. An exchange uses up all of these points at once, and
 * the caller chooses only between gold and experience.
 */
#include "game/events/RestRewardDataManager.h"

#include "game/Window.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/jobs/CharDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/character/Lessons.h"

static constexpr int TakenText = 260911;

int RestRewardDataManager::GetRestPointMax() { return BasisType::REST_REWARD_POINT_MAX->GetInt(); }
int RestRewardDataManager::GetTodayRestPointMax() { return BasisType::REST_REWARD_DAY_POINT_MAX->GetInt(); }

int RestRewardDataManager::GetLeftCanUsePoint() const {
    // With 500 points, a daily maximum of 300 and 100 used today, 200 can be used.
    return std::min<int>(Rest_Point, GetTodayRestPointMax() - Rest_Day_Limit);
}
bool RestRewardDataManager::CanUsePoint() const {
    return GetLeftCanUsePoint() >= BasisType::REST_REWARD_POINT_MIN->GetInt();
}

int RestRewardDataManager::Worth(int mostOfLevel) const {
    // The level's amount is for a full store of points: 200 of 1000 points at 50000 give 10000.
    // Multiplying in 64 bits before dividing avoids an overflow and keeps the fraction, and the 1
    // prevents a division by zero.
    return static_cast<int>(int64_t{GetLeftCanUsePoint()} * std::max(mostOfLevel, 0) / std::max(GetRestPointMax(), 1));
}
int RestRewardDataManager::GetElly() const {
    return Worth(CharDataManager::Instance()->GetRestMaxElly(OwnData().Job(), OwnData().Level()));
}
int RestRewardDataManager::GetExp() const {
    return Worth(CharDataManager::Instance()->GetRestMaxExp(OwnData().Job(), OwnData().Level()));
}

Ref<OrvaneUIControl> RestRewardDataManager::AutoOpenRestUI(bool force) {
    if (!CanUsePoint() || (!force && Lessons::isPlayingTutorial())) return nullptr;
    return OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_REST_REWARD);
}

void RestRewardDataManager::ResultGetRestReward(Taken what, std::function<void()> afterWork) {
    const auto take = Bound(this, [this, what, afterWork = std::move(afterWork)](const Record& reply) {
        TakeGains(reply, {.gold = "1", .exp = "e"});
        // Read this before changing either field, as it depends on both.
        const int used = GetLeftCanUsePoint();
        Rest_Point = static_cast<int16_t>(Rest_Point - used);
        Rest_Day_Limit = static_cast<int16_t>(Rest_Day_Limit + used);
        const RecordReader read("rest reward", *reply);
        const GiftData gift = what == Elly ? GiftData(E_GIFT_TYPE::GOLD, 0, read.Get<int>("1"))
                                           : GiftData(E_GIFT_TYPE::EXP, 0, read.Get<int>("e"));
        WindowAnswers::ShowItems(gift, cText::GetText(TakenText), 3);
        if (afterWork) afterWork();
    });
    guard.Ask(Protocol::RESULT_GET_REST_REWARD, Keys({{"1", static_cast<uint8_t>(what)}}), take);
}
