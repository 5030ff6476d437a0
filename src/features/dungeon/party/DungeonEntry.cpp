// Entering party dungeons, and leaving any dungeon.
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/local/GameScene_PlayLocal.h"
#include "features/dungeon/party/DungeonUI.h"
#include "features/dungeon/party/DungeonWaitingRoomUI.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyManager.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/travel/CommonUtilScene.h"
#include "game/travel/PortalManager.h"
#include "game/travel/WayOut.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/services/InAppTracker.h"
#include "user/services/ReviewFeedbackUI.h"

static bool InPartyDungeon() { return GameSceneManager::Instance()->CurScene() == GameScene::MultiDungeon; }

// Entering.

static void LoadDungeonScene(std::function<void(GameScene_PlayDungeon&)> then = {}) {
    GameSceneManager::Instance()->LoadScene(GameScene::MultiDungeon, [then] {
        const auto scene = GameScene_PlayDungeon::Current();
        scene->InitDungeon();
        if (then) then(*scene);
    });
}

static void OnEntryRefused(const ResultCode* code) {
    OwnChannel().OnRefused();
    const auto me = OwnCharacter();
    if (me && code == ResultCode::PLAYER_ALREADY_DIE) me->playerHealth->StartPlayDeath(0);
}

void DungeonCommands::Request_EnterMultiDungeon(eMultiDungeonEnterType type, const DungeonData& dungeon) {
    const auto me = OwnCharacter();
    if ((me && me->CharacterState().isDying) || !DungeonTerms::HoldsWeapon()) return;
    PartyManager::Instance()->g_OnPartyInviteRequestCancel();
    if (!OwnChannel().OnChoice()) return;

    const bool makesRoom = type == eMultiDungeonEnterType::ENTER;
    const Protocol* command =
        makesRoom ? Protocol::REQUEST_ENTER_MULTI_DUNGEON : Protocol::REQUEST_AUTOENTER_MULTI_DUNGEON;
    const auto answered = [&dungeon](bool isSuccess, const Record&, const ResultCode* code) {
        if (!isSuccess) return OnEntryRefused(code);
        InAppTracker::MultiDungeonStart(dungeon.dungeon_id);
        *GameScene_PlayDungeon::dungeonCreateData = DungeonCreateData(dungeon);
        GameScene_PlayDungeon::dungeonCreateData->ForMultiDungeonQuest = QuestCommands::IsForMultiDungeonQuest();
        LoadDungeonScene();
    };
    if (!command->Send(Keys({{"1", dungeon.dungeon_id}, {"2", dungeon.dungeon_grade}}), answered))
        OwnChannel().OnResponse(false);
}

// Enters the room after the player has accepted an invitation, or joined a room advertised in the chat. Inside a
// dungeon, the scene handles this message itself.
FIELD_RESULT(RESULT_DUNGEONMAP_ALL_CHARINFO, OnResult_DungeonMap_AllCharInfo) {
    if (InPartyDungeon()) return;
    if (!isSuccess) {
        hub.channelInfo.OnRefused();
        return;
    }
    LoadDungeonScene([push](GameScene_PlayDungeon& scene) {
        scene.OrLeave([&] { scene.OnResult_DungeonMap_AllCharInfo(true, push, ResultCode::SUCCESS); });
    });
}

// Leaving.

void DungeonCommands::AskToLeave(UIPriorType priorType) {
    static constexpr int leaveText = 260389, notBeforeStartText = 264301;
    const auto solo = GameScene_PlayLocal::Current();
    if (solo && solo->waitingStart) return TellInField(notBeforeStartText);
    const auto leave = [] {
        BattleDisplay::Instance()->bd_OnScreenAlert.Reset();
        if (const auto scene = GameScene_Base::Current()) scene->Leave();
    };
    WayOut::Ask(leaveText, leave, priorType);
}

bool GameScene_PlayDungeon::AskToLeave() {
    DungeonCommands::AskToLeave(UIPriorType::system);
    return true;
}

void DungeonCommands::ExitMultiDungeon() {
    Ref<OrvaneUIControl> left;
    if (InPartyDungeon()) {
        if (const auto scene = GameScene_PlayDungeon::Current()) scene->Request_ExitMultiDungeon(true);
        if (const auto quests = BattleFieldUI::Instance()->questUI) quests->HideContinueButton();
        left = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_REBIRTH);
    } else {
        left = OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_DUNGEON_WAITING_ROOM);
    }
    if (left) left->Close();
}

void GameScene_PlayDungeon::ExitPlayingMapEvent() {
    GameSceneManager::Instance()->isPlayingMapEvent = false;
    DungeonCommands::ExitMultiDungeon();
}

static void ShowReviewPopup() {
    if (*ReviewFeedbackUI::CompletedReview || !*ReviewFeedbackUI::GetReviewItem) return;
    if (const auto review = As<ReviewFeedbackUI>(OrvaneUIManager::OpenUIControl(UIControlType::REVIEW_FEED_BACK_UI)))
        review->RefreshTextUI(ReviewOpenType::BossPet);
}

static void CloseWaitingRoom(Ref<DungeonWaitingRoomUI> room) {
    if (room) room->CloseIfNotDestoried();
}

void GameScene_PlayDungeon::Request_ExitMultiDungeon(bool moveToField) {
    if (Protocol::REQUEST_OUT_MULTI_DUNGEON->IsRequesting()) return;
    dungeonCreateData->nextStagePortal = nullptr;
    OwnChannel().OnRequest();
    const auto answered = [this, moveToField](bool isSuccess, const Record& reply, const ResultCode*) {
        isReceiveExitPacket = true;
        OrvaneUIManager::Instance()->TurnOnPartyLoadingUI(false);
        if (!isSuccess) { // nothing has changed, so the player can try again
            OwnChannel().OnRefused();
            if (WayOut::LeadsOnFromRefusal()) return DestroyParty();
            const auto bar = BattleFieldUI::Instance()->m_dungeonUI; // this bar was hidden at the end of the run
            if (bar && CurState >= eDungeonState::STAGE_PLAYING) bar->SetActive(true);
            return;
        }
        CharacterManager::Instance()->RemoveAllCharGameObjects(false);
        PortalManager::Instance()->Clear();
        if (const auto bar = BattleFieldUI::Instance()->m_dungeonUI) bar->SetActive(false);
        if (!moveToField) {
            CloseWaitingRoom(waitingRoomUI);
            return ShowReviewPopup();
        }
        CommonUtil::ProcessExitToField(reply);
        ExitMultiDungeon();
    };
    const int dungeon = dungeonCreateData->createData ? dungeonCreateData->createData->dungeon_id : 0;
    if (!Protocol::REQUEST_OUT_MULTI_DUNGEON->Send(Keys({{"1", dungeon}}), Bound(this, answered)))
        answered(false, nullptr, nullptr);
}

/// The main quest that leads into the current dungeon, or 0.
static int QuestOfThisDungeon() {
    const DungeonCreateData& played = *GameScene_PlayDungeon::dungeonCreateData;
    const auto quest = OwnData().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false);
    if (!played.ForMultiDungeonQuest || !quest) return 0;
    const DungeonData* wanted =
        DungeonDataManager::Instance()->GetFirstMapIndexOfMultiDungeon(quest->Data->quest_progress_map_index);
    return wanted && wanted->dungeon_id == played.createData->dungeon_id ? quest->Data->quest_id : 0;
}

void GameScene_PlayDungeon::ExitMultiDungeon() {
    DestroyParty();
    CharacterManager::Instance()->SetCanControlAllCharacter(true);
    GameSceneManager::Instance()->LoadScene(GameScene::Field, [room = waitingRoomUI, quest = QuestOfThisDungeon()] {
        CloseWaitingRoom(room);
        ShowReviewPopup();
        if (quest) InAppTracker::QuestDeathDragonEnterWorldZone(quest);
    });
}
