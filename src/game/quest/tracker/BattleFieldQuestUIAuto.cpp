// Handles taps on the tracker, and keeps it in sync with auto play.
#include "engine/SeenTime.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/MenuItemType.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static constexpr int LeaveHouseFirstText = 262545;
static constexpr int PortalOpenText = 262492;
static constexpr int GoalReachedText = 262491;

namespace {

constexpr float ContinueButtonSeconds = 3;

bool InScene(const GameScene* scene) { return GameSceneManager::Instance()->CurScene() == scene; }

void RecommendDungeon(const MAPDATA& map) {
    if (InScene(GameScene::House)) return OrvaneUIManager::YesPopup(LeaveHouseFirstText);
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_DUNGEON_RECOMMENDATION);
    request->Put("MAP", &map);
    OrvaneUIManager::OpenUIControl(request);
}

/// The number of the first open condition that requires crafting an item, or 0.
int OpenCraftCondition(const DCharQuest& quest) {
    if (quest.completeType01() == eQuestCompleteType::MAKE && !quest.isCompleteQuestCount_01()) return 1;
    return quest.completeType02() == eQuestCompleteType::MAKE && !quest.isCompleteQuestCount_02() ? 2 : 0;
}

void OfferRecipe(int questCompleteID) {
    const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(questCompleteID);
    if (!recipe) return;
    const auto request = std::make_shared<CreateData>(UIControlType::DIRECT_CRAFT_POPUP);
    request->Put("TARGET_MAKE_DATA_ID", recipe->make_id);
    OrvaneUIManager::OpenUIControl(request);
}

/// If the quest needs a window instead of auto play, opens that window and returns false.
bool CanBePlayed(const BattleFieldQuestTemplate& slot) {
    if (slot.m_eStyle == E_QUEST_TEMPLATE_STYLE::LEVEL_LIMITATION) {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FIELD_RECOMMENDATION);
        return false;
    }
    const DCharQuest& quest = *slot.m_Data;
    const int index = quest.Data->quest_progress_map_index;
    const MAPDATA* map = MapDataManager::Instance()->GetMAPData(index / 100, index % 100, {});
    const bool isDone = quest.StateType == eQuestState::FULFILL_CONDITION;
    if (!map) OrvaneUIManager::DebugBreakPopup("Cannot find quest progress map index.");
    else if (map->eMapInfoType == MapInfoType::DUNGEON && !isDone) RecommendDungeon(*map);
    // without a house, this tells the player who sells one
    else if (map->eMapInfoType == MapInfoType::HOUSE && !isDone) OpenMenuItem(MenuItemType::MyRoom);
    else if (const int number = OpenCraftCondition(quest)) OfferRecipe(quest.Data->GetCondition(number).target);
    else return true;
    return false;
}

void WalkToDungeonNpc() {
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    const auto player = OwnCharacter();
    if (!here || !player) return;
    const auto maps = MapDataManager::Instance();
    for (const MAPDATA& map : maps->GetMAPDataList(here->Stage))
        for (const MAPEVENT& event : maps->GetDataList_MAPEVENT(here->Stage))
            if (event.MapGroupID == map.Group && event.eEventType() == eMAPEVENTType::NPC) {
                const auto npc =
                    std::make_shared<MapNodeEventLeap>(here->MapIndex, eMAPEVENTType::NPC, event.EventTypeID);
                player->playerAI->StartAutoMove(npc, AUTO_TYPE::MOVING);
                return;
            }
}

} // namespace

int BattleFieldQuestUI::nowPlayingAutoQuestID() const {
    return nowPlayingAutoQuest ? nowPlayingAutoQuest->QuestID() : 0;
}

void BattleFieldQuestUI::QuestClickProcess(int questID) {
    const Slot slot = GetBattleFieldQuestSlot(questID);
    if (!slot || DoubleTap::IsSecondHalf()) return; // the first tap has already started or stopped auto play
    if (InScene(GameScene::MultiDungeon) && continueButtonQuest) ContinueAutoPlaying();
    if (!InScene(GameScene::Field) && !InScene(GameScene::House)) return;
    const auto player = OwnCharacter();
    if (!player || player->CharacterState().IsProposing) return;
    if (slot == nowPlayingAutoQuest) return OnAutoPlayedSlotTouched();

    slot->SetContinuingRequiredFlag(false);
    if (!CanBePlayed(*slot)) return;
    if (uiView->continueButtonToggle->IsOn()) HideContinueButton();
    StopAuto();
    gathering.End();
    StartAuto(slot);
}

void BattleFieldQuestUI::OnAutoPlayedSlotTouched() {
    if (nowPlayingAutoQuest->isContinuingRequired()) return ContinueNowAutoPlaying();
    if (IsGathering()) {
        StopAuto();
        gathering.End();
    }
    StopAutoMode();
    if (uiView->continueButtonToggle->IsOn()) HideContinueButton();
}

void BattleFieldQuestUI::Mark(Slot slot) {
    nowPlayingAutoQuest = slot;
    slot->SetAutoView(true);
}

void BattleFieldQuestUI::StartAuto(Slot slot) {
    if (const Slot guided = std::exchange(assertlyEffectingQuest, nullptr)) guided->SetActivationOfArrowEffect(false);
    Mark(slot); // mark the slot first: if auto play can't start, it removes the mark again
    FindOwnData()->CharQuestInfo.StartAuto(slot->m_Data->PosType);
}

void BattleFieldQuestUI::StopAuto() {
    if (const Slot played = std::exchange(nowPlayingAutoQuest, nullptr)) {
        played->SetAutoView(false);
        SetScenarioGuide();
    }
    if (InScene(GameScene::MultiDungeon) && uiView->questContinueButton->Object().ActiveSelf()) HideContinueButton();
}

void BattleFieldQuestUI::StopAutoMode() { StopAutoPlay(); }

void BattleFieldQuestUI::UpdateAutoPlayingState(const Quest& quest) {
    const Slot slot = GetBattleFieldQuestSlot(quest->Data->quest_id);
    if (!slot) return OrvaneUIManager::DebugBreakPopup("Cannot find quest data.");
    if (slot == nowPlayingAutoQuest) return;
    if (nowPlayingAutoQuest) {
        gathering.End();
        nowPlayingAutoQuest->SetAutoView(false);
    }
    Mark(slot);
}

// Quests for which auto play starts automatically.

bool BattleFieldQuestUI::CheckAutoProcessQuest(eQuestType type) const {
    return UserGameSettings::IsProcessQuestAuto() &&
           std::ranges::count(setting.QuestAutoExcute.autoExcuteQuestTypes, type) > 0;
}

void BattleFieldQuestUI::RunQuestClickProcessIfAutoQuest(const Quest& quest, bool force) {
    const eQuestType type = quest->Data->eQuestType();
    if (!CheckAutoProcessQuest(type) || type == eQuestType::TUTORIAL) return;
    if (Lessons::isPlayingGuideTutorial()) return; // the tutorial started with this quest, and guides the player
    const Slot slot = GetBattleFieldQuestSlot(quest->Data->quest_id);
    if (slot && (force || slot == nowPlayingAutoQuest)) slot->m_btnMain->m_btnButton->SimulateClick();
}

void BattleFieldQuestUI::OnAcceptQuest(const Quest& quest) {
    const bool beginsTheStory =
        quest->Data->eQuestType() == eQuestType::MAIN && quest->Data->quest_id == BasisType::QUEST_START_ID->GetInt();
    if (!beginsTheStory) RunQuestClickProcessIfAutoQuest(quest, true);
}

// Gathering.

void BattleFieldQuestUI::OnGatheringStart() {
    if (const Slot slot = gathering.Begin(nowPlayingAutoQuest)) Mark(slot);
}

void BattleFieldQuestUI::OnGatheringCanceled() {
    if (IsGathering()) {
        StopAutoMode();
        StopAuto();
    }
    gathering.End();
}

// The continue button.

void BattleFieldQuestUI::ShowContinueButton(const Quest& quest) {
    const Slot slot = GetBattleFieldQuestSlot(quest->Data->quest_id);
    if (!slot) return;
    continueButtonQuest = slot;
    const BattleFieldQuestUIView& view = *uiView;
    view.continueButtonRoot->SetPosition(slot->continueButtonStartPos->Position());
    view.questContinueButton->Object().SetActive(true);
    view.continueButtonToggle->SetValueWithBlending(true);
    view.clearNotificationText->SetText(cText::GetText(quest->Data->OpensField() ? PortalOpenText : GoalReachedText));
    const bool allDone = quest->completeType02() == eQuestCompleteType::NONE ||
                         (quest->isCompleteQuestCount_01() && quest->isCompleteQuestCount_02());
    view.notificationTypeRoot.at(0)->SetActive(!allDone);
    view.notificationTypeRoot.at(1)->SetActive(allDone);

    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    if (!Lessons::isPlayingMainTutorial() && !GameSceneManager::Instance()->isPlayingMapEvent)
        CoroutineManager::Instance()->AddCoroutine(this, HideContinueButtonLater());
}

Routine BattleFieldQuestUI::HideContinueButtonLater() {
    // The time doesn't run while the player reads a level-up card, which often comes with the end of a quest.
    for (float seen = 0; seen < ContinueButtonSeconds; seen += IsReading() ? 0 : SeenSeconds())
        co_yield nullptr;
    HideContinueButton();
    const Slot main = GetBattleFieldQuestSlotByIdx(QueryIndexOfMainQuest());
    // the quest still waits for a tap
    if (main && main == nowPlayingAutoQuest && main->isContinuingRequired()) SetScenarioGuide();
}

void BattleFieldQuestUI::HideContinueButton() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    const auto switchOff = [this](Ref<MyUIToggle>) { uiView->questContinueButton->Object().SetActive(false); };
    uiView->continueButtonToggle->SetValueWithBlending(false, Bound(this, switchOff));
}

void BattleFieldQuestUI::InitContinueQuest() {
    HideContinueButton();
    continueButtonQuest = nullptr;
}

void BattleFieldQuestUI::OnFinishDungeonQuest() {
    if (const Slot first = GetBattleFieldQuestSlotByIdx(0)) ShowContinueButton(first->m_Data);
}

void BattleFieldQuestUI::ContinueNowAutoPlaying() {
    continueButtonQuest = nowPlayingAutoQuest;
    ContinueAutoPlaying();
}

void BattleFieldQuestUI::ContinueAutoPlaying() {
    HideContinueButton();
    if (continueButtonQuest && InScene(GameScene::MultiDungeon)) return WalkToDungeonNpc();
    StopAutoMode();
    if (!continueButtonQuest) return;
    continueButtonQuest->SetContinuingRequiredFlag(false);
    StartAuto(continueButtonQuest);
}
