#include "app/services/tracking/AppsFlyerPlugin.h"
#include "app/services/tracking/InAppTracker.h"
#include "engine/Clock.h"
#include "features/tutorial/TutorialManager.h"
#include "features/tutorial/manager/FieldGuidance.h"
#include "features/tutorial/overlay/TutorialGameWorldUI.h"
#include "features/tutorial/scripts/main/MainTutorialStepController.h"
#include "game/Window.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/field/Resubscribe.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/InducingObject.h"
#include "game/npc/NPCManager.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/user/items/UserItemData.h"
#include "game/user/pets/AccountPetInfo.h"
#include "game/user/pets/UserPetData.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/events/MapEventManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"

using Quest = TutorialManager::Quest;
using enum eTutorialStep;

static constexpr float RestartDelay = 3;
static constexpr int OtherNpcText = 250078, PortalText = 250079, TeleportText = 250080;

// The way through the steps.

void TutorialManager::InitInGameTutorial() {
    MapEventManager::Instance()->OnMapEventInitialized.Remove(this, &TutorialManager::InitInGameTutorial);
    GameSettingsManager::Instance()->OnStartGame.Remove(this, &TutorialManager::InitInGameTutorial);
    Resubscribe(NetworkManager::Instance()->OnRestartApp, Ref(this), &TutorialManager::OnResetAppTutoSetting);
    if (IsPlayingStepController()) return;

    OrvaneUIManager::Instance()->CloseAllUI();
    ReleaseTutorial();
    if (!isPlayingMainTutorial()) return;
    InitTutorialQuest(true);
    if (const auto tracker = BattleFieldUI::Instance()->questUI) tracker->InitQuestList();
    if (starting) CoroutineManager::Instance()->RemoveCoroutine(this, starting);
    starting = PlayOnceTheMapStands();
    CoroutineManager::Instance()->AddCoroutine(this, starting);
}

/// Its words and its darkness would lie over the loading picture.
Routine TutorialManager::PlayOnceTheMapStands() {
    while (GameSettingsManager::Instance()->IsDuringMapProcess()) co_yield nullptr;
    if (isPlayingMainTutorial() && !IsPlayingStepController()) mainScript->Play(etutorialStep());
}

void TutorialManager::ReleaseTutorial() {
    const auto guidance = FieldGuidance::Instance();
    if (const auto overlay = OpenTutorialUI()) {
        overlay->ActivateBattleFieldBlackScr(false);
        overlay->ActivateGameUIBlackScr(false);
        overlay->ActivateFieldBlackScr(false);
        overlay->ActivateInfoMsg(false);
        overlay->ActivateFloatingArrow(false);
        overlay->ClearHighlightUI();
    }
    guidance->ForgetArrival();
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    guidance->ClearFrameUpdate();
    guidance->RemoveAllFieldHighlightByRenderQueue();
}

void TutorialManager::OnResetTuto() {
    if (starting) CoroutineManager::Instance()->RemoveCoroutine(this, std::exchange(starting, nullptr));
    mainScript->Stop();
    FieldGuidance::Instance()->ClearFrameUpdate();
    FieldGuidance::Instance()->ClearMonsterPosDic();
    if (const auto controls = UIInputManager::Instance(); !controls->isEnabled) controls->SetInput(true);
    CashingQuest = nullptr;
}

void TutorialManager::OnResetAppTutoSetting() {
    OnResetTuto();
    if (const auto overlay = std::exchange(_tutorialUI, nullptr)) overlay->CloseIfNotDestoried();
}

/// A step that can't be saved must not leave the player under the mask.
Routine TutorialManager::StartOver() {
    const int failed = step;
    co_yield CoroutineManager::Wait(RestartDelay);
    if (isFieldSceneTutorial() && step == failed) InitInGameTutorial();
}

void TutorialManager::RequestTutorialStep(int finished, Action AfterWork, Action onFailed) {
    if (!stepRequest->IsOpen()) return;
    InAppTracker::TutorialComplete(etutorialStep());
    const auto store = [finished](const Record& reply) {
        const auto tutorial = TutorialManager::Instance();
        const RecordReader read("tutorial step", *reply);
        tutorial->SetTutorialStep(read.Get<uint8_t>("1"));
        const Record drop = read.Get<Record>("2");
        if (!drop) return;
        using enum ProjectType;
        const bool byMail =
            Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Pollworth_TW, Pollworth_TW_WebShop);
        if (!byMail && eTutorialStep{finished} == Gathering) tutorial->completeReward = drop;
        GetDropItem(*drop);
    };
    stepRequest->Ask(Protocol::REQUEST_TUTORIAL_STEP, Keys({{"1", static_cast<uint8_t>(finished)}}), store,
                     [this, AfterWork, onFailed](const RequestGuard::Answer& answer) {
                         if (answer) return AfterWork ? AfterWork() : void();
                         mainScript->Stop();
                         if (onFailed) onFailed();
                         CoroutineManager::Instance()->AddCoroutine(this, StartOver());
                     });
}

/// What a step brings. Only the keys of its kind are there; gold and experience come with any.
void TutorialManager::GetDropItem(const GSObject& drop) {
    const RecordReader read("gift of the tutorial", drop);
    UserCharacterData& own = OwnData();
    switch (E_GIFT_TYPE{read.Get<uint8_t>("1")}) {
    case E_GIFT_TYPE::ITEM:
        if (const Record item = read.Get<Record>("5"))
            own.CharItemInfo.GainItem(std::make_shared<UserItemData>(item)); // marked as new
        break;
    case E_GIFT_TYPE::PET: {
        if (!read.Has("2")) break;
        const int id = read.Get<int>("2");
        const auto tutorial = TutorialManager::Instance();
        if (tutorial->etutorialStep() == AfterPetDraw) tutorial->tutoPetID = id;
        const auto pet = std::make_shared<UserPetData>(0, id, read.Get<int64_t>("3"), read.Get<uint8_t>("4"));
        pet->IsNew = true;
        AccountDataManager::Instance()->AccountPet().AddNewUserPetData(pet, true);
        break;
    }
    case E_GIFT_TYPE::HP_POTION:
        own.hp_potion = read.Get<int>("h1");
        own.hp_leftTime = static_cast<float>(read.Get<int>("4"));
        break;
    case E_GIFT_TYPE::PET_TICKET: InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL); break;
    default: break;
    }
    TakeGains(std::make_shared<GSObject>(drop), {.gold = "g", .exp = "e"});
}

void TutorialManager::Tracking() {
    InAppTracker::Tutorial(etutorialStep());
    const char* event = etutorialStep() == Control          ? "TutorialNpcTalk"
                        : etutorialStep() == TutorialFinish ? "TutorialComplete"
                                                            : nullptr;
    if (event) AppsFlyerPlugin::TutorialStart(event);
}

void TutorialManager::ShowNPCTalk(PrologStep talk, Action afterTalk) { mainScript->Play(talk, std::move(afterTalk)); }

void TutorialManager::StopAuto() {
    if (const auto button = BattleFieldUI::Instance()->autoButtonUI) button->StopAutoMode();
}

// Its quests.

/// A step that only ends the lesson before it has that one's quest.
const QuestData* TutorialManager::QuestOfStep() {
    const bool endsLesson =
        etutorialStep() == AfterItemEnchant || etutorialStep() == AfterPetDraw || etutorialStep() == AfterPetEnchant;
    for (const QuestData* each : QuestDataManager::Instance()->GetQuestDataList_ByQuestType({eQuestType::TUTORIAL}))
        if (each->quest_title_count == step - endsLesson) return each;
    return nullptr;
}

static Quest Begun(const QuestData* row) {
    return std::make_shared<DCharQuest>(eQuestPositionType::TUTORIAL, row, -1, Clock::RealTime());
}

Quest TutorialManager::CurrQuest() {
    if (CashingQuest || !isPlayingMainTutorial()) return CashingQuest;
    const QuestData* row = QuestOfStep();
    if (!row) return nullptr;
    CharacterQuestInfo& held = OwnData().CharQuestInfo;
    CashingQuest = held.GetDCharQuest(row->quest_id);
    if (CashingQuest) return CashingQuest;
    const Quest quest = Begun(row);
    held.AcceptQuest(quest);
    return quest;
}

Quest TutorialManager::FirstMainQuest() {
    if (!firstMainQuest)
        if (const QuestData* row = QuestDataManager::Instance()->GetQuestData_ByQuestID(BasisType::QUEST_START_ID->GetInt()))
            firstMainQuest = std::make_shared<DCharQuest>(row, eQuestState::NONE);
    return firstMainQuest;
}

void TutorialManager::SetCurrQuestComplete() { OwnData().CharQuestInfo.FulfillQuest(eQuestPositionType::TUTORIAL); }

void TutorialManager::InitTutorialQuest(bool isForce) {
    if (!isForce && step == 0) return;
    if (const auto side = BattleFieldUI::Instance()->sideToggleMenu; side && side->SelectedIndex() != 0)
        side->SetSelectedIndex(0);
    const Quest quest = CurrQuest();
    if (!quest) return;
    for (const int npc : {quest->Data->request_npc_id, quest->Data->complete_npc_id})
        if (const auto control = NPCManager::Instance()->GetNpcControl(npc)) control->OnQuestChanged(quest);
}

void TutorialManager::CompleteTutorialQuest(const Quest& completeQuest,
                                            std::function<void(const Quest&)> startNextQuest, Action onFailed) {
    const int nextId = completeQuest->Data->next_quest_id;
    RequestTutorialStep(
        step,
        [this, nextId, startNextQuest] {
            CharacterQuestInfo& held = OwnData().CharQuestInfo;
            held.CompleteQuest(eQuestPositionType::TUTORIAL);
            Quest next;
            if (nextId == BasisType::QUEST_START_ID->GetInt()) {
                SetTutorialStep(Finished);
                next = FirstMainQuest();
            } else if (const QuestData* row = QuestDataManager::Instance()->GetQuestData_ByQuestID(nextId)) {
                next = Begun(row);
            }
            if (next) held.AcceptQuest(next);
            startNextQuest(next);
            mainScript->Play(etutorialStep());
        },
        std::move(onFailed));
}

bool TutorialManager::IsPersonOfQuest(const MAPEVENT& mapEvent) {
    const Quest quest = isFieldSceneTutorial() ? CurrQuest() : nullptr;
    return quest && mapEvent.eEventType() == eMAPEVENTType::NPC && mapEvent.EventTypeID == quest->Data->complete_npc_id;
}

bool TutorialManager::BlockEvent(const MAPEVENT& mapEvent) {
    const Quest quest = isPlayingMainTutorial() && !mainScript->canPortalMove ? CurrQuest() : nullptr;
    if (!quest) return false;
    int text = 0;
    if (IsPersonOfQuest(mapEvent)) return false;
    switch (mapEvent.eEventType()) {
    case eMAPEVENTType::NPC: text = OtherNpcText; break;
    case eMAPEVENTType::PORTAL: text = PortalText; break;
    case eMAPEVENTType::TELEPORT: text = TeleportText; break;
    default: return false;
    }
    if (OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_POPUP_INFOR_POPUP)) return true;
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP,
                                   std::make_shared<CommonPopup_Infor>(cText::GetText(text), 3.f));
    StopAuto();
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    return true;
}
