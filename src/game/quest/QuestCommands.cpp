#include "game/quest/QuestCommands.h"

#include "engine/Clock.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/PushBarOrder.h"
#include "game/party/PartyManager.h"
#include "game/quest/DailyMissionType.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Gains.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"

static constexpr int QuestCompleteText = 260369;

namespace {

using QuestCommands::Quest;
using Position = eQuestPositionType;

CharacterQuestInfo& MyQuests() { return OwnData().CharQuestInfo; }

void Call(const auto& callback, const auto&... args) {
    if (callback) callback(args...);
}

/// Adds the quest to the hero's quests. Returns null if `row` is null.
Quest Accept(Position place, const QuestData* row, int seconds = -1, double createTime = Clock::RealTime()) {
    if (!row) return nullptr;
    const auto quest = std::make_shared<DCharQuest>(place, row, seconds, createTime);
    MyQuests().AcceptQuest(quest);
    return quest;
}

const QuestData* RowOf(int questID) { return QuestDataManager::Instance()->GetQuestData_ByQuestID(questID); }

void ForgetHiddenQuest() {
    const auto account = AccountDataManager::Instance();
    account->hiddenPortalQuestPos = account->hiddenPortalQuestState = 0;
}

// Rewards.

constexpr GainKeys Reward = {.goods = "qd", .gold = "6", .exp = "7"};

void AnnounceTitle(const QuestData& rewarded) {
    if (rewarded.eQuestType() != eQuestType::MAIN) return;
    for (const TitleData& title : TitleDataManager::Instance()->titleDataList())
        if (TitleData::Condition{title.title_type} == TitleData::Condition::MainQuest &&
            title.title_limit_value == rewarded.quest_title_count)
            return AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::CALLNAME, {title.title_id}});
}

bool CountsByDay(const QuestData& row) {
    return row.eQuestType() == eQuestType::DAILY || row.eQuestType() == eQuestType::EVENT;
}

void CountMission(const QuestData& rewarded, int8_t count) {
    if (CountsByDay(rewarded)) {
        AccountDataManager::Instance()->SetDailyMissionDailyCnt(count);
        BattleFieldUI::Instance()->DailyMissionNewIconCheck(DailyMissionType::DailyQuest);
    } else if (rewarded.eQuestType() == eQuestType::SUB) {
        AccountDataManager::Instance()->SetDailyMissionSubCnt(count);
        BattleFieldUI::Instance()->DailyMissionNewIconCheck(DailyMissionType::SubQuest);
    }
}

void TellOfFullBag(const ResultCode* code) {
    if (code == ResultCode::NOT_ENOUGH_INVENTORY) OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForReward);
    if (code == ResultCode::NOT_ENOUGH_PET_INVENTORY) OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForPetReward);
}

} // namespace

void QuestCommands::SendQuestAcceptReq(int questID, OnQuest afterAcceptAction, OnRefusal failedWork) {
    const auto taken = [=](const Record& reply) {
        const int seconds = reply->ContainsKey("3") ? reply->GetInt("3") : -1;
        const Quest quest = Accept(Position{reply->GetInt("2")}, RowOf(reply->GetInt("1")), seconds);
        quest ? Call(afterAcceptAction, quest) : Call(failedWork, nullptr);
    };
    const auto refused = [=](const RequestGuard::Answer& answer) {
        if (!answer) Call(failedWork, answer.code);
    };
    static PerRun<RequestGuard> guard;
    AskAndTell(*guard, Protocol::QUEST_ACCEPT, Keys({{"1", questID}}), taken, refused);
}

void QuestCommands::SendQuestRewardReq(const Quest& quest, float leftTime, double createTime, OnQuest OnNextQuestExist,
                                       Action OnQuestEnd, Action failedWork) {
    if (!quest) return Call(failedWork);
    const double deadline = Clock::RealTime() + leftTime;
    const auto rewarded = [=](const Record& reply) {
        const QuestData& row = *quest->Data;
        MyQuests().CompleteQuest(quest->PosType);
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_QUEST_COMPLETE);
        TakeGains(reply, Reward);
        AnnounceTitle(row);
        if (CountsByDay(row)) MyQuests().AddDailyQuestCount(row.daily_group_id, row.relay_seq, row.eQuestType());

        const int seconds = leftTime < 0 ? -1 : std::max(0, static_cast<int>(deadline - Clock::RealTime()));
        const QuestData* nextRow = reply->ContainsKey("1") ? RowOf(reply->GetInt("1")) : nullptr;
        const Quest next = Accept(quest->PosType, nextRow, seconds, createTime);
        // The last main quest is only a marker for the end of the story.
        if (next && (next->PosType != Position::MAIN || nextRow->next_quest_id > 0)) Call(OnNextQuestExist, next);
        else Call(OnQuestEnd);
        const auto tracker = BattleFieldUI::Instance()->questUI;
        if (tracker && next && nextRow->eQuestType() == eQuestType::MAIN) tracker->SetScenarioGuide();

        if (reply->ContainsKey("mq")) CountMission(row, static_cast<int8_t>(reply->GetInt("mq")));
        TellBriefly(QuestCompleteText, 1.5f);
    };
    const auto refused = [=](const RequestGuard::Answer& answer) {
        if (answer) return;
        TellOfFullBag(answer.code);
        Call(failedWork);
    };
    static PerRun<RequestGuard> guard;
    AskAndTell(*guard, Protocol::QUEST_REWARD, Keys({{"1", quest->Data->quest_id}}), rewarded, refused);
}

void QuestCommands::SendQuestGiveUpReq(const Quest& quest, Action onSuccess) {
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::QUEST_GIVEUP, Keys({{"1", quest->Data->quest_id}}), [=](const Record& reply) {
        const Position place{reply->GetInt("2")};
        MyQuests().GiveUpQuest(place);
        if (place == Position::HIDDEN_PORTAL_QUEST) {
            ForgetHiddenQuest();
            RefreshPortals();
        }
        Call(onSuccess);
    });
}

void QuestCommands::RequestDailyQuestInfo(Action OnAfterWork) {
    Protocol::QUEST_DAILY_INFO->Send([=, cid = OwnData().CID](bool isSuccess, const Record& reply, auto) {
        if (IsOwnCharacter(cid)) OwnData().CharQuestInfo.RefreshDailyQuestInfo(isSuccess, reply);
        Call(OnAfterWork);
    });
}

// Quests that open portals.

void QuestCommands::SendHiddenQuestAccept(int mapEventNo, int pos) {
    const auto* row = QuestDataManager::Instance()->GetQuestData_FieldOpen_ByStep(eQuestType::HIDDEN_FIELD_OPEN, pos);
    if (!row) return;
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::HIDDEN_QUEST_ACCEPT, Keys({{"1", mapEventNo}}), [=](const Record&) {
        Accept(Position::HIDDEN_PORTAL_QUEST, row);
        AccountDataManager::Instance()->hiddenPortalQuestPos = static_cast<uint8_t>(pos);
        AccountDataManager::Instance()->hiddenPortalQuestState = 1;
        RefreshPortals();
    });
}

void QuestCommands::SendHiddenQuestAcceptAfterGiveUp(int mapEventNo, int pos) {
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::HIDDEN_QUEST_GIVEUP, Keys({}), [=](const Record&) {
        MyQuests().GiveUpQuest(Position::HIDDEN_PORTAL_QUEST);
        const auto account = AccountDataManager::Instance();
        if (const int held = account->hiddenPortalQuestPos; held >= 1 && held <= 32)
            account->hiddenPortalQuestInfo &= ~(1 << (held - 1));
        ForgetHiddenQuest();
        SendHiddenQuestAccept(mapEventNo, pos);
    });
}

static PerRun<int> waitsForMap; // id of the event handler that accepts the portal quest on its map

static const QuestData* FieldOpenRow(int step) {
    return QuestDataManager::Instance()->GetQuestData_FieldOpen_ByStep(eQuestType::FIELD_OPEN, step);
}

static void AcceptFieldOpenQuest() {
    const QuestData* row = FieldOpenRow(AccountDataManager::Instance()->portalQuestStep);
    if (Accept(Position::PORTAL_QUEST, row)) RefreshPortals();
}

void QuestCommands::NewFieldOpenMissionProcess(int step, int mapIndex) {
    AccountDataManager::Instance()->portalQuestStep = step;
    AccountDataManager::Instance()->portalQuestState = 1;
    const auto world = GameSettingsManager::Instance();
    if (world->CurCurMapData() && world->CurCurMapData()->MapIndex == mapIndex) return AcceptFieldOpenQuest();
    world->OnProcessAfterMapChangeComplete.Remove(*waitsForMap);
    *waitsForMap = world->OnProcessAfterMapChangeComplete.Add(nullptr, [cid = OwnData().CID] {
        GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Remove(std::exchange(*waitsForMap, 0));
        if (IsOwnCharacter(cid)) AcceptFieldOpenQuest();
    });
}

void QuestCommands::BeginToldPortalQuest(const GSObject& told) {
    const int step = told.ContainsKey("fq") ? told.GetInt("fq") : 0;
    if (const QuestData* row = FieldOpenRow(step)) NewFieldOpenMissionProcess(step, row->request_map_index);
}

bool QuestCommands::IsForMultiDungeonQuest() {
    const Quest quest = MyQuests().GetDCharQuest(Position::MAIN, false);
    if (!quest || quest->StateType != eQuestState::PROCESS) return false;
    const MAPDATA* map = MapDataManager::Instance()->GetMAPDataByMapIndex(quest->Data->quest_progress_map_index);
    if (!map || map->eMapInfoType != MapInfoType::DUNGEON) return false;
    const DungeonData* dungeon = DungeonDataManager::Instance()->GetFirstMapIndexOfMultiDungeon(map->MapIndex);
    return dungeon && dungeon->DungeonType() == DungeonData::Type::MultiDungeon;
}

int QuestCommands::MainQuestID() {
    const Quest quest = MyQuests().GetDCharQuest(Position::MAIN, false);
    return quest ? quest->Data->quest_id : 0;
}

// Back to the character list.

void QuestCommands::Send_REQUEST_GOTO_CHAR_LIST(Protocol::OnGSEvent onResponse) {
    Protocol::REQUEST_GOTO_CHAR_LIST->Send(std::move(onResponse));
}

FIELD_PUSH(REQUEST_GOTO_CHAR_LIST, OnRequest_GotoCharList) {
    const auto parties = PartyManager::Instance();
    parties->DestroyParty(parties->g_ClientParty);
}
