// The quests of the main tutorial.
#include "engine/Clock.h"
#include "game/Window.h"
#include "game/character/player/UIInputManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/npc/NPCManager.h"
#include "game/quest/QuestCommands.h"
#include "game/travel/MapEventManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialScripts.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/services/TrackedEvents.h"

static constexpr int OtherNpcText = 250078, PortalsOpenLaterText = 250079, TeleportText = 250080;

/// Returns the quest of the current step. A step that only finishes the previous lesson has the same quest as that
/// lesson.
const QuestData* MainTutorial::QuestOfStep() {
    using enum eTutorialStep;
    const bool endsLesson =
        etutorialStep() == AfterItemEnchant || etutorialStep() == AfterPetDraw || etutorialStep() == AfterPetEnchant;
    for (const QuestData* each : QuestDataManager::Instance()->GetQuestDataList_ByQuestType({eQuestType::TUTORIAL}))
        if (each->quest_title_count == step - endsLesson) return each;
    return nullptr;
}

static std::shared_ptr<DCharQuest> Begun(const QuestData* row) {
    return std::make_shared<DCharQuest>(eQuestPositionType::TUTORIAL, row, -1, Clock::RealTime());
}

MainTutorial::Quest MainTutorial::CurrQuest() {
    if (hero->CashingQuest || !isPlayingMainTutorial()) return hero->CashingQuest;
    const QuestData* row = QuestOfStep();
    if (!row) return nullptr;
    CharacterQuestInfo& held = OwnData().CharQuestInfo;
    hero->CashingQuest = held.GetDCharQuest(row->quest_id);
    if (hero->CashingQuest) return hero->CashingQuest;
    const Quest quest = Begun(row);
    held.AcceptQuest(quest);
    return quest;
}

MainTutorial::Quest MainTutorial::FirstMainQuest() {
    Quest& held = OwnData().CharQuestInfo.firstMainQuest;
    if (!held)
        if (const QuestData* row =
                QuestDataManager::Instance()->GetQuestData_ByQuestID(BasisType::QUEST_START_ID->GetInt()))
            held = std::make_shared<DCharQuest>(row, eQuestState::NONE);
    return held;
}

void MainTutorial::SetCurrQuestComplete() { OwnData().CharQuestInfo.FulfillQuest(eQuestPositionType::TUTORIAL); }

void MainTutorial::InitTutorialQuest(bool isForce) {
    if (!isForce && step == 0) return;
    if (const auto side = BattleFieldUI::Instance()->sideToggleMenu; side && side->SelectedIndex() != 0)
        side->SetSelectedIndex(0);
    const Quest quest = CurrQuest();
    if (!quest) return;
    for (const int npc : {quest->Data->request_npc_id, quest->Data->complete_npc_id})
        if (const auto control = NPCManager::Instance()->GetNpcControl(npc)) control->OnQuestChanged(quest);
}

void MainTutorial::CompleteTutorialQuest(const Quest& completeQuest, std::function<void(const Quest&)> startNextQuest,
                                         Action onFailed) {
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

void QuestCommands::CompleteTutorialQuest(const Quest& quest, const OnQuest& startNextQuest, const Action& onFailed) {
    Tutorial()->CompleteTutorialQuest(quest, startNextQuest, onFailed);
}

bool MainTutorial::IsPersonOfQuest(const MAPEVENT& mapEvent) {
    const Quest quest = isFieldSceneTutorial() ? CurrQuest() : nullptr;
    return quest && mapEvent.eEventType() == eMAPEVENTType::NPC && mapEvent.EventTypeID == quest->Data->complete_npc_id;
}

bool MainTutorial::BlockEvent(const MAPEVENT& mapEvent) {
    const Quest quest = isPlayingMainTutorial() && !mainScript->canPortalMove ? CurrQuest() : nullptr;
    if (!quest) return false;
    int text = 0;
    if (IsPersonOfQuest(mapEvent)) return false;
    switch (mapEvent.eEventType()) {
    case eMAPEVENTType::NPC: text = OtherNpcText; break;
    case eMAPEVENTType::PORTAL: text = PortalsOpenLaterText; break;
    case eMAPEVENTType::TELEPORT: text = TeleportText; break;
    default: return false;
    }
    if (OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_POPUP_INFOR_POPUP)) return true;
    TellBriefly(text, 3);
    StopAuto();
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    return true;
}

bool IsPersonOfLesson(const MAPEVENT& event) { return Tutorial()->IsPersonOfQuest(event); }
bool IsRefusedByLesson(const MAPEVENT& event) { return Tutorial()->BlockEvent(event); }
