/*
 * Shows the daily missions and claims their rewards. The Missions table ties each row to its quest
 * and to one counter of the account, and those counters are the only state: progress while a
 * mission runs, Taken once its reward is claimed. Refresh draws every row from them. A claim goes
 * through RequestMissionReward to TakeReward, which books the gains and sets the counter to Taken,
 * and this in turn advances the first row.
 */
#include "features/quests/DailyMissionUI.h"

#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "user/goods/IOrvaneGoods.h"

COMPONENT(DailyMissionSlot);
COMPONENT(DailyMissionUI);

static constexpr int RewardText = 262405;
// Stored in place of the progress, so the real count is gone once a reward is claimed.
static constexpr int8_t Taken = -1;

namespace {

using Account = AccountDataManager;

// Holds the getter and the setter of one counter as member pointers, so that the same code serves
// every mission. The two must belong to the same counter.
struct Mission {
    int questId;
    int8_t (Account::*count)() const;
    void (Account::*setCount)(int8_t);

    // Can be null; both callers check before using it.
    const QuestData* Quest() const { return QuestDataManager::Instance()->GetQuestData_ByQuestID(questId); }
    int Count() const { return (*Account::Instance().*count)(); }
};

/// Indexed by DailyMissionType.
constexpr Mission Missions[] = {
    {50004, &Account::IsGetAllClearReward, &Account::SetIsGetAllClearReward},
    {50000, &Account::DailyMissionDailyCnt, &Account::SetDailyMissionDailyCnt},
    {50001, &Account::DailyMissionSubCnt, &Account::SetDailyMissionSubCnt},
    {50002, &Account::DailyMissionMultCnt, &Account::SetDailyMissionMultCnt},
    {50003, &Account::DailyMissionCollectCnt, &Account::SetDailyMissionCollectCnt},
};

/// The progress of a mission. For the row about all missions, this is the number of claimed rewards.
int Reached(const Mission& mission) {
    // Recognises the first row by its address, so callers must pass a reference into Missions. A
    // copy of that row would be taken for an ordinary mission.
    if (&mission != &Missions[0]) return mission.Count();
    // With counters of -1, 3, -1 and 0 in the other rows, the result is 2.
    return static_cast<int>(std::ranges::count(Missions + 1, std::end(Missions), int{Taken}, &Mission::Count));
}

} // namespace

// A mission.

void DailyMissionSlot::NameFields(Fields& f) {
    f("title", title);
    f("progressBar", progressBar);
    f("progressTMesh", progressTMesh);
    f("rewards", rewards);
    f("button", button);
    f("completeMask", completeMask);
}

void DailyMissionSlot::Show(const QuestData& quest, int count, int reached) {
    const int goal = quest.quest_complete_count_01;
    const bool isTaken = count == Taken;
    // A claimed mission's counter is -1, so the goal stands in for it: the row reads 10/10 and not
    // -1/10.
    if (isTaken) reached = goal;
    title->SetText(cText::GetText(quest.name_id));
    // A goal of zero gives a full bar and avoids the division. With a goal of 4, reaching 3 gives
    // 0.75, and reaching 6 is capped at 1 although the text still says 6/4.
    progressBar->SetValue(goal > 0 ? std::clamp(static_cast<float>(reached) / goal, 0.f, 1.f) : 1);
    progressTMesh->SetText(Format("{0}/{1}", reached, goal));
    completeMask->SetActive(isTaken);
    // Taken must be tested first, because a claimed row has also reached its goal and would
    // otherwise show as ready.
    button->Show(isTaken ? ClaimButton::Taken : reached >= goal ? ClaimButton::Ready : ClaimButton::NotYet);

    std::vector<GiftData> gifts;
    if (quest.reward_exp > 0) gifts.emplace_back(E_GIFT_TYPE::EXP, 0, quest.reward_exp);
    if (quest.reward_gold > 0) gifts.emplace_back(E_GIFT_TYPE::GOLD, 0, quest.reward_gold);
    // Experience and gold were already added from their own fields, so entries of those kinds are
    // skipped here to avoid showing them twice.
    for (const GiftData& gift : quest.GetRewards())
        if (gift.Kind() != E_GIFT_TYPE::EXP && gift.Kind() != E_GIFT_TYPE::GOLD) gifts.push_back(gift);
    rewards->Show(gifts);
}

// The window.

void DailyMissionUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("slotList", slotList);
}

void DailyMissionUI::OnWake() {
    // Each button keeps its own copy of the row index as its type, so the order of slotList must
    // match DailyMissionType.
    for (size_t i = 0; i < slotList.size(); i++)
        slotList[i]->button->Init(this, [this, type = DailyMissionType(i)] { RequestMissionReward(type); });
    // The snapshot holds all counters, because the first row depends on the others.
    Follow(this, [] {
        std::array<int, std::size(Missions)> counts;
        std::ranges::transform(Missions, counts.begin(), &Mission::Count);
        return counts;
    }, &DailyMissionUI::Refresh);
}

void DailyMissionUI::Refresh() {
    // Stops at the shorter of the two lists. A row whose quest isn't in the tables keeps its
    // present look.
    for (size_t i = 0; i < slotList.size() && i < std::size(Missions); i++) {
        const Mission& mission = Missions[i];
        if (const QuestData* quest = mission.Quest()) slotList[i]->Show(*quest, mission.Count(), Reached(mission));
    }
}

// Books the gains first, then announces them, and marks the mission as claimed at the end. Booking
// and marking don't depend on the field's notices, which may be absent.
static void TakeReward(const Record& reply, const Mission& mission) {
    const auto goods = TakeGains(reply, {.goods = "qd", .gold = "6", .exp = "7"});
    for (const auto& each : goods)
        if (each) each->ReplaceGainedItem()->PutNotificationItem();
    if (const auto notices = NotificationUI::OfField()) {
        const RecordReader read("mission reward", *reply);
        // Gold and experience arrive as plain numbers, so they are wrapped as gifts for the
        // notice. Zero amounts are not announced.
        if (const int gold = read.Get<int>("6")) notices->PutItem(GiftData(E_GIFT_TYPE::GOLD, 0, gold));
        if (const int exp = read.Get<int>("7")) notices->PutItem(GiftData(E_GIFT_TYPE::EXP, 0, exp));
        WindowAnswers::ShowItems(cText::GetText(RewardText), 3);
    }
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_QUEST_COMPLETE);
    (*Account::Instance().*mission.setCount)(Taken);
}

void DailyMissionUI::RequestMissionReward(DailyMissionType type) {
    const Mission& mission = Missions[static_cast<size_t>(type)];
    const QuestData* quest = mission.Quest();
    // Sends nothing for a claimed or unfinished mission. If the first row's goal is 4 and two
    // rewards are claimed, 2 < 4 ends it here.
    if (!quest || mission.Count() == Taken || Reached(mission) < quest->quest_complete_count_01) return;
    // The callbacks run later but may keep a reference to the mission, since Missions lives as
    // long as the program. The rows are redrawn whatever the answer was.
    guard.Ask(Protocol::REQUEST_MISSION_REWARD, Keys({{"1", static_cast<uint8_t>(type)}}),
              [&mission](const Record& reply) { TakeReward(reply, mission); },
              [this](const RequestGuard::Answer&) { Refresh(); });
}
