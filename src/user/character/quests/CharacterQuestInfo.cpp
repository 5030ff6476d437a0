#include "user/character/quests/CharacterQuestInfo.h"

#include "engine/Format.h"
#include "ground/core/Debugs.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"

static constexpr int NewDayText = 262515;

using Quest = CharacterQuestInfo::Quest;
using Quests = CharacterQuestInfo::Quests;

Quests CharacterQuestInfo::Where(auto matches) const {
    Quests found;
    for (const Quest& quest : characterQuestList)
        if (matches(*quest)) found.push_back(quest);
    return found;
}

Quest CharacterQuestInfo::GetDCharQuest(eQuestPositionType posType, bool errorMsg) const {
    for (const Quest& quest : characterQuestList)
        if (quest->PosType == posType) return quest;
    if (errorMsg) OnErrorOccurred(Format("Cannot find Quest on Character Quest List. {0}", posType));
    return nullptr;
}

Quest CharacterQuestInfo::GetDCharQuest(int questID) const {
    for (const Quest& quest : characterQuestList)
        if (quest->Data->quest_id == questID) return quest;
    return nullptr;
}

Quests CharacterQuestInfo::GetDCharQuestList_byRequestNpc(int requestNpcID) const {
    return Where([=](const DCharQuest& quest) { return quest.Data->request_npc_id == requestNpcID; });
}

Quests CharacterQuestInfo::GetDCharQuestList_byCompleteNpc(int completeNpcID) const {
    return Where([=](const DCharQuest& quest) { return quest.Data->complete_npc_id == completeNpcID; });
}

bool CharacterQuestInfo::IsOfPlayingCharacter() const {
    const auto playing = FindOwnData();
    return playing && &playing->CharQuestInfo == this;
}

// Changes.

void CharacterQuestInfo::Init(const Quests& charQuestArr) {
    consumableDailyQuestCount = BasisType::DAILY_QUEST_MAX_GET_COUNT->GetInt();
    consumableEventQuestCount = BasisType::EVENT_QUEST_MAX_COUNT->GetInt();
    characterQuestList.clear();
    for (const Quest& quest : charQuestArr) {
        if (!quest) continue;
        if (quest->PosType == eQuestPositionType::MAIN && Lessons::isPlayingMainTutorial()) firstMainQuest = quest;
        else characterQuestList.push_back(quest);
    }
    Resubscribe(DayResetAction(), Ref(this), &CharacterQuestInfo::OnDayResetTime);
}

void CharacterQuestInfo::AcceptQuest(Quest newQuest) {
    if (!newQuest) return OnErrorOccurred("Error; Null Reference Exception.");
    if (const Quest old = GetDCharQuest(newQuest->PosType, false)) {
        if (old->Data->quest_id == newQuest->Data->quest_id)
            return OnErrorOccurred(Format("Error; AcceptQuest; Trying to accept same quest. {0}, {1}, {2}",
                                          old->QuestName, old->Data->eQuestType(), old->StateType));
        std::erase(characterQuestList, old);
        OnQuestListChanged(old, false);
    }
    newQuest->isNew = true;
    if (newQuest->StateType == eQuestState::FULFILL_CONDITION) ShowQuestNpc(newQuest->Data->complete_npc_id);
    characterQuestList.push_back(newQuest);
    OnQuestListChanged(newQuest, true);
    OnAcceptQuest(newQuest);
    OnQuestChanged(newQuest);
}

void CharacterQuestInfo::GiveUpQuest(eQuestPositionType posType) {
    if (posType == eQuestPositionType::MAIN) return OnErrorOccurred("Error; GiveUpQuest; Cannot giveup main quest.");
    const Quest quest = GetDCharQuest(posType, true);
    if (!quest) return;
    std::erase(characterQuestList, quest);
    OnQuestListChanged(quest, false);
    OnGiveUpQuest(quest);
    OnQuestChanged(quest);
}

void CharacterQuestInfo::AddQuestCount(eQuestPositionType posType, int countPos, int amount) {
    const Quest quest = GetDCharQuest(posType, true);
    if (!quest)
        return OnErrorOccurred(
            Format("Error; AddQuestCount; Cannot find quest data. PosType: {0}, CountPos: {1}, Amount: {2}", posType,
                   countPos, amount));
    const bool firstWasComplete = quest->isCompleteQuestCount_01();
    quest->AddCount(countPos, amount);
    OnChangeCount(quest, countPos);
    OnQuestChanged(quest);
    if (!quest->isCompleteQuestCount_02() && firstWasComplete != quest->isCompleteQuestCount_01())
        OnFulfillFirstQuestCondition(quest);
}

void CharacterQuestInfo::FulfillQuest(eQuestPositionType posType) {
    const Quest quest = GetDCharQuest(posType, true);
    if (!quest) return OnErrorOccurred(Format("Error; FulfillQuest; Cannot find quest data. PosType: {0}", posType));
    const QuestData& row = *quest->Data;
    if (quest->StateType == eQuestState::FULFILL_CONDITION && row.eQuestType() != eQuestType::TUTORIAL) {
        const std::string message = Format("Error; FulfillQuest; Is Already fulfill condition. PosType: {0}", posType);
        Debugs::LogError(message);
        return OnErrorOccurred(message);
    }
    if (row.OpensField() && quest->CurQuestCount_01() != row.quest_complete_count_01) {
        quest->SetCurQuestCount_01(row.quest_complete_count_01);
        OnChangeCount(quest, 1);
    }
    quest->SetState(eQuestState::FULFILL_CONDITION, 0, 0);
    ShowQuestNpc(row.complete_npc_id);
    OnFulfillCondition(quest);
    OnQuestChanged(quest);
}

/// The server counts progress of the first main quest from the start, but the hero only gets the quest after the
/// tutorial.
void CharacterQuestInfo::CountForHeldBackQuest(int questId, int condition, bool isFulfilled) const {
    if (!Lessons::isPlayingMainTutorial() || !firstMainQuest || firstMainQuest->Data->quest_id != questId) return;
    firstMainQuest->AddCount(condition, 1);
    if (isFulfilled) firstMainQuest->SetState(eQuestState::FULFILL_CONDITION, 0, 0);
}

void CharacterQuestInfo::ProcessCharQuestInfoPacket(const GSArray& questArr) {
    const bool huntsOnly = CurScene() == GameScene::MultiDungeon;
    for (size_t i = 0; i < questArr.Size(); i++) {
        const Record record = questArr.GetGSObject(i);
        const RecordReader read("quest progress", *record);
        const Quest quest = GetDCharQuest(read.Get<int>("5"));
        if (!quest) {
            CountForHeldBackQuest(read.Get<int>("5"), read.Get<uint8_t>("2"), read.Has("3"));
            continue;
        }
        const int target = read.Get<int>("4");
        const auto hunts = [&](int n) {
            return target != 0 && CommonUtil::IsSameCompleteType(quest->Data, n, eQuestCompleteType::HUNT, target);
        };
        if (huntsOnly && !hunts(1) && !hunts(2)) continue;
        const eQuestPositionType place{read.Get<uint8_t>("1")};
        if (read.Has("3")) FulfillQuest(place);
        else AddQuestCount(place, read.Get<uint8_t>("2"), 1);
    }
}

void CharacterQuestInfo::CompleteQuest(eQuestPositionType posType) {
    const Quest quest = GetDCharQuest(posType, true);
    if (!quest) return OnErrorOccurred(Format("Error; CompleteQuest; Cannot find quest data. PosType: {0}", posType));
    if (quest->StateType == eQuestState::COMPLETE)
        return OnErrorOccurred(Format("Error; CompleteQuest; Is Already complete condition. PosType: {0}", posType));
    quest->SetState(eQuestState::COMPLETE, 0, 0);
    if (posType != eQuestPositionType::MAIN) {
        std::erase(characterQuestList, quest);
        OnQuestListChanged(quest, false);
    }
    OnCompleteQuest(quest);
    OnQuestChanged(quest);
}

void CharacterQuestInfo::MonsterKillCheck(int monsterId) {
    if (!IsOfPlayingCharacter()) return;
    for (const Quest& quest : Quests(characterQuestList))
        if (quest->StateType == eQuestState::PROCESS && quest->m_bCanStart() &&
            (quest->Data->OpensField() || quest->Data->eQuestType() == eQuestType::TUTORIAL))
            CountKill(quest, monsterId);
}

/// A condition without a map can be met on any map.
static bool StandsIn(int mapIndex) { return mapIndex == 0 || mapIndex == CurrentMapIndex(); }

void CharacterQuestInfo::CountKill(const Quest& quest, int monsterId) {
    const int open = !quest->isCompleteQuestCount_01() ? 1 : !quest->isCompleteQuestCount_02() ? 2 : 0;
    if (CommonUtil::IsSameCompleteType(quest->Data, open, eQuestCompleteType::HUNT, monsterId)) {
        if (!StandsIn(quest->Data->GetCondition(open).mapIndex)) return;
        quest->AddCount(open, 1);
        OnChangeCount(quest, open);
        if (open == 1 && quest->isCompleteQuestCount_01()) OnFulfillFirstQuestCondition(quest);
    } else if (open == 0 && !quest->Data->OpensField()) {
        quest->SetState(eQuestState::FULFILL_CONDITION, 0, 0);
        OnFulfillCondition(quest);
    }
}

// Daily limits and marks. They are always counted from the current quests, so they can't become wrong.

Quests CharacterQuestInfo::OpenOnes(eQuestType type) const {
    return Where([=](const DCharQuest& quest) {
        return quest.Data->eQuestType() == type && quest.StateType != eQuestState::COMPLETE;
    });
}

static int FirstSteps(const Quests& quests) {
    return static_cast<int>(std::ranges::count(quests, 1, [](const Quest& quest) { return quest->Data->relay_seq; }));
}

int CharacterQuestInfo::unRewardedDailyQuestCount() const { return FirstSteps(OpenOnes(eQuestType::DAILY)); }
int CharacterQuestInfo::unRewardedEventQuestCount() const { return FirstSteps(OpenOnes(eQuestType::EVENT)); }

bool CharacterQuestInfo::IsDailyQuestRanOut() const {
    return dailyQuestConsumedCount + unRewardedDailyQuestCount() >= consumableDailyQuestCount;
}

bool CharacterQuestInfo::IsEventQuestRanOut() const {
    return eventQuestconsumedCount + unRewardedEventQuestCount() >= consumableEventQuestCount;
}

bool CharacterQuestInfo::IsDailyQuestHighlighted() const {
    return std::ranges::count(OpenOnes(eQuestType::DAILY), eQuestState::FULFILL_CONDITION, &DCharQuest::StateType) > 0;
}
bool CharacterQuestInfo::IsNormalQuestHighlighted() const { return !OpenOnes(eQuestType::SUB).empty(); }
bool CharacterQuestInfo::IsEventQuestHighlighted() const { return !OpenOnes(eQuestType::EVENT).empty(); }
bool CharacterQuestInfo::IsQuestHighlighted() const {
    return IsDailyQuestHighlighted() || IsNormalQuestHighlighted() || IsEventQuestHighlighted();
}

int CharacterQuestInfo::GetQuestConsumeCount(int groupID) const {
    const auto found = countingQuestCountDic.find(groupID);
    return found == countingQuestCountDic.end() ? 0 : found->second;
}

void CharacterQuestInfo::UpdateBadge() const {
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::QUEST, !IsDailyQuestRanOut());
}

void CharacterQuestInfo::ForgetTheDay() {
    countingQuestCountDic.clear();
    dailyQuestConsumedCount = eventQuestconsumedCount = 0;
    UpdateBadge();
}

void CharacterQuestInfo::RefreshDailyQuestInfo(bool isSuccess, const std::shared_ptr<GSObject>& reply) {
    ForgetTheDay();
    if (isSuccess) {
        const RecordReader read("daily quests", *reply);
        for (const auto& group : read.Objects("1")) countingQuestCountDic[group->GetInt("2")] = group->GetInt("3");
        read("2", dailyQuestConsumedCount)("3", eventQuestconsumedCount);
        UpdateBadge();
    }
    OnRefreshDailyQuestInfo(isSuccess);
    OnQuestChanged(nullptr);
}

void CharacterQuestInfo::AddDailyQuestCount(int group_id, int relay_seq, eQuestType questType) {
    if (relay_seq <= 1) {
        countingQuestCountDic[group_id]++;
        if (questType == eQuestType::EVENT) eventQuestconsumedCount++;
        if (questType == eQuestType::DAILY) dailyQuestConsumedCount++;
        UpdateBadge();
    }
    OnRefreshDailyQuestInfo(true);
    OnQuestChanged(nullptr);
}

void CharacterQuestInfo::OnDayResetTime() {
    if (!IsOfPlayingCharacter()) return;
    ForgetTheDay();
    OnQuestChanged(nullptr);
    TellInField(NewDayText);
}

// Auto play.

void CharacterQuestInfo::StartAuto(eQuestPositionType posType) {
    if (const Quest quest = GetDCharQuest(posType, true)) WalkForQuest(quest->GetCurStateNode());
}

void CharacterQuestInfo::StartAuto(const QuestData* questData) {
    if (const Quest quest = GetDCharQuest(questData->quest_id)) {
        OnStartToAutoPlayQuest(quest);
        StartAuto(quest->PosType);
    } else {
        WalkForQuest(CommonUtil::GetQuestRequestNode(questData));
    }
}
