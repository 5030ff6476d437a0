#include "game/events/AccountGuideAchieveInfo.h"

#include "game/Window.h"
#include "game/events/GuideTrigger.h"
#include "game/guild/GuildManager.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/CountedDeeds.h"
#include "user/goods/IOrvaneGoods.h"

using enum eGuideAchieveState;
using GuideGoal = AccountGuideAchieveInfo::Goal;

static constexpr int ReachLevel = 27, ClearedBit = 0, RewardedBit = 1;
static constexpr int FromGuideText = 263678;

AccountGuideAchieveInfo& GuideAchieveInfo() {
    static PerAccount<std::shared_ptr<AccountGuideAchieveInfo>> guide;
    if (!*guide) guide = std::make_shared<AccountGuideAchieveInfo>();
    return **guide;
}
static int Level() { return AccountDataManager::Instance()->GetMostLevel(); }

UserGuideQuestInfo::UserGuideQuestInfo(const QuestData& data, int level, bool isCleared, bool isRewarded)
    : Data(&data), IsCleared(isCleared), IsRewarded(isRewarded) {
    Judge(level);
}
void UserGuideQuestInfo::Judge(int level) {
    State = IsRewarded                     ? Rewarded
            : level < Data->quest_limit_lv ? UnProgressed
            : IsCleared                    ? Complete
                                           : Progress;
}
int UserGuideQuestInfo::Index() const { return Data->relay_seq; }
bool UserGuideQuestInfo::IsOfLevel() const { return Data->quest_complete_type_01 == ReachLevel; }

// The list.

void AccountGuideAchieveInfo::Init(const std::vector<uint8_t>& states) {
    guideQuestStates = states;
    guideQuestStates.resize(Most / 4);
    if (std::exchange(isListening, true)) return;
    Protocol::JOIN_GAME_MAP->AddEvent(this, [this](bool, const auto&, const ResultCode*) { OnJoinGameMap(); });
    NetworkManager::Instance()->OnRestartApp.Add(this, [this] { isListDue = true; });
    OrvaneUIManager::Instance()->OnAfterChangeUI.Add(this, &AccountGuideAchieveInfo::OnWindowsChange);
    MonsterSpawnManager::Instance()->OnPlayerMonsterKill_AITYPE.Add(this, [this](auto&&...) { OnKill(); });
}

bool AccountGuideAchieveInfo::Bit(int index, int bit) const {
    return guideQuestStates[index / 4] >> (index % 4 * 2 + bit) & 1;
}

void AccountGuideAchieveInfo::OnJoinGameMap() {
    if (!std::exchange(isListDue, false)) return;
    goals.clear();
    for (const QuestData* row :
         QuestDataManager::Instance()->GetQuestDataList_ByQuestType({eQuestType::GUIDE_ACHIEVE_DATA})) {
        const int place = row->relay_seq;
        if (place < 0 || place >= Most) continue; // the server's data has no bits for this goal
        const bool isRewarded = Bit(place, RewardedBit);
        const bool isFreelyClaimed = row->quest_complete_type_01 == 0 || row->quest_complete_type_01 == ReachLevel;
        const bool isCleared = Bit(place, ClearedBit) || lookedAt.contains(place) || (isFreelyClaimed && isRewarded);
        goals.push_back(std::make_shared<UserGuideQuestInfo>(*row, Level(), isCleared, isRewarded));
    }
    std::ranges::stable_sort(goals, {}, [](const GuideGoal& goal) { return goal->Index(); });
    SetGuideAchieveIfNeed();
}

// States.

void AccountGuideAchieveInfo::Mark(UserGuideQuestInfo& goal, int bit) {
    (bit == ClearedBit ? goal.IsCleared : goal.IsRewarded) = true;
    guideQuestStates[goal.Index() / 4] |= static_cast<uint8_t>(1 << (goal.Index() % 4 * 2 + bit));
    goal.Judge(Level());
}

void AccountGuideAchieveInfo::Clear(UserGuideQuestInfo& goal) {
    Mark(goal, ClearedBit);
    if (goal.Data->quest_complete_type_01 == 0) lookedAt.insert(goal.Index());
}

bool AccountGuideAchieveInfo::CanReceiveReward() const {
    return std::ranges::any_of(goals, &UserGuideQuestInfo::CanGetReward, &GuideGoal::operator*);
}

void AccountGuideAchieveInfo::SetGuideAchieveIfNeed() {
    const bool isNeeded = std::ranges::any_of(
        goals, [](const GuideGoal& goal) { return goal->State == Progress || goal->CanGetReward(); });
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::GUIDE_ACHIEVEMENT, isNeeded);
    OnNeed(isNeeded);
}

void AccountGuideAchieveInfo::ClearGuideQuest(const std::vector<uint8_t>& indices) {
    bool isChanged = false;
    for (const uint8_t index : indices)
        for (const GuideGoal& goal : goals) {
            if (goal->Index() != index || goal->IsCleared || goal->IsRewarded) continue;
            Clear(*goal);
            isChanged |= goal->State == Complete;
        }
    if (!isChanged) return;
    SetGuideAchieveIfNeed();
    OnChange();
}

void AccountGuideAchieveInfo::UpdateProgressState() {
    bool isChanged = false;
    for (const GuideGoal& goal : goals) {
        if (goal->State != UnProgressed) continue;
        goal->Judge(Level());
        isChanged |= goal->State != UnProgressed;
    }
    if (!isChanged) return;
    SetGuideAchieveIfNeed();
    OnChange();
}

// Goals that only the client notices: looking at a window, talking to an NPC, or hunting on a certain map.

void AccountGuideAchieveInfo::ClearLookedAt(const std::function<bool(const QuestData&)>& isSeen) {
    std::vector<uint8_t> seen;
    for (const GuideGoal& goal : goals)
        if (goal->State == Progress && goal->Data->quest_complete_type_01 == 0 && isSeen(*goal->Data))
            seen.push_back(static_cast<uint8_t>(goal->Index()));
    ClearGuideQuest(seen);
}

void AccountGuideAchieveInfo::OnTalk(int npc) {
    ClearLookedAt([=](const QuestData& goal) { return goal.request_npc_id == npc; });
}

static const bool clearsNameChange = CountedDeeds::OnGuidedNameChange.Add([] {
    constexpr int changeYourName = 610;
    for (const GuideGoal& goal : GuideAchieveInfo().GetUserGQInfoList()) {
        if (goal->Data->request_desc_start_id != changeYourName) continue;
        if (!goal->IsCleared) GuideAchieveInfo().ClearGuideQuest({static_cast<uint8_t>(goal->Index())});
        return;
    }
});

void AccountGuideAchieveInfo::OnKill() {
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    ClearLookedAt([=](const QuestData& goal) {
        return here && !goal.request_npc_id && goal.request_map_index == here->MapIndex;
    });
}

void AccountGuideAchieveInfo::OnWindowsChange() {
    ClearLookedAt([](const QuestData& goal) {
        const int trigger = goal.request_desc_start_id;
        if (goal.request_map_index || goal.request_npc_id || trigger == GuideTrigger::ChangeName) return false;
        if (GuideTrigger::AsksForGuild(trigger)) return GuildManager::Instance()->g_ClientHasGuild();
        const auto types = UIControlType::GetAll();
        const auto type = std::ranges::find(types, trigger, &UIControlType::Key);
        return type != types.end() && OrvaneUIManager::CheckUIControl(&*type);
    });
}

// Rewards.

bool AccountGuideAchieveInfo::CheckRoom(const std::vector<GiftData>& rewards) {
    using enum E_GIFT_TYPE;
    const UserCharacterData& own = OwnData();
    const auto fits = [&](const GiftData& gift) {
        const E_GIFT_TYPE kind = gift.Kind();
        if (kind == ITEM || kind == ITEM_TICKET) return own.CharItemInfo.IsAvailTakeItem(gift.gift, gift.item_count);
        return (kind != PET && kind != PET_TICKET) || own.EmptyPetInvenSlotCount() >= 1;
    };
    if (std::ranges::all_of(rewards, fits)) return true;
    OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForIt);
    return false;
}

void AccountGuideAchieveInfo::RequestRewardToServer(const GuideGoal& goal, std::function<void()> onRewarded) {
    const auto take = Bound(this, [this, goal, onRewarded = std::move(onRewarded)](const Record& reply) {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_QUEST_COMPLETE);
        const RecordReader read("reward of the guide", *reply);
        const auto notices = NotificationUI::OfField();
        if (read.Has("qd"))
            for (const Record& goods : read.Objects("qd"))
                AccountDataManager::GainGoods(goods)->SetNewIcon(true)->ReplaceGainedItem()->PutNotificationItem();
        TakeGains(reply, {.gold = read.Has("6") ? "6" : nullptr, .exp = read.Has("7") ? "7" : nullptr});
        for (const auto& [key, kind] : {std::pair("6", E_GIFT_TYPE::GOLD), {"7", E_GIFT_TYPE::EXP}})
            if (notices && read.Has(key)) notices->PutItem(GiftData(kind, 0, read.Get<int>(key)));
        WindowAnswers::ShowItems(cText::GetText(FromGuideText), 3);
        if (goal->IsOfLevel()) Clear(*goal);
        Mark(*goal, RewardedBit);
        SetGuideAchieveIfNeed();
        if (onRewarded) onRewarded();
    });
    claim.Ask(Protocol::REQUEST_GUIDE_QUEST_REWARD, Keys({{"1", goal->Data->quest_id}}), take);
}
