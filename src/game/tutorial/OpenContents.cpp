#include "game/tutorial/OpenContents.h"

#include "engine/Format.h"
#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/tutorial/GuideTutorialData.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "user/character/OwnData.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/HousingTexts.h"

using Guide = eGuideTutorial;

static constexpr int LevelClosedText = 262803, NoSellerText = 269483;
static constexpr Color Open{1, 1, 1, 1}, Closed{0.5f, 0.5f, 0.5f, 1};

Ref<TutorialButton> OpenContents::FindTutorialButton(TutorialTag tag) {
    for (const auto& each : BattleFieldUI::Instance()->tutoButtons)
        if (each && each->TutoTag == tag) return each;
    return nullptr;
}

Ref<TutorialButton> OpenContents::FindTutorialButton(eGuideTutorial key) {
    using enum eGuideTutorial;
    switch (key) {
    case Party: return FindTutorialButton(TutorialTag::Party);
    case Friend: return FindTutorialButton(TutorialTag::Friend);
    case Achieve: return FindTutorialButton(TutorialTag::Achieve);
    case PetBook:
    case MonsterBook:
    case ItemBook: return FindTutorialButton(TutorialTag::PetBook);
    case Dungeon: return FindTutorialButton(TutorialTag::Dungeon);
    case PVP: return FindTutorialButton(TutorialTag::PVP);
    case Guild: return FindTutorialButton(TutorialTag::Guild);
    case Housing: return FindTutorialButton(TutorialTag::Housing);
    default: return nullptr;
    }
}

int OpenContents::GetOpenContentsLevel(eGuideTutorial key) {
    const GuideTutorialData* guide = GuideTutorialData::Of(key);
    return guide ? guide->level : 0;
}

/// Whether the feature is unlocked, according to the colour of its button.
static bool IsAbleBattleFieldMenuFunc(eGuideTutorial key) {
    const auto button = OpenContents::FindTutorialButton(key);
    return !button || !button->IconImage || button->IconImage->Color().r > 0.98f;
}

static void PlayPlayerAutoToFurnitureSellerNPC() {
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    const auto maps = MapDataManager::Instance();
    const MAPDATA* town = here ? maps->GetMAPDataByMapIndex(here->ReturnMapIndex) : nullptr;
    if (!town)
        return OrvaneUIManager::DebugPopup(
            Format("Not exist return_map_index in MAPDATA({0}).", here ? here->MapIndex : 0));
    for (const auto& event : maps->GetDataList_MAPEVENT(town->Stage)) {
        if (event.eEventType() != eMAPEVENTType::NPC) continue;
        const NpcDatas* npc = NPCDataManager::Instance()->GetNpcDatas(event.EventTypeID, {});
        if (!npc || !std::ranges::count(npc->evtTypeArr, eNPCEventType::FURNI_SHOP_BUY)) continue;
        const auto way = std::make_shared<MapNodeEventLeap>(here->MapIndex, eMAPEVENTType::NPC, event.EventTypeID);
        OwnCharacter()->playerAI->StartAutoMove(way, AUTO_TYPE::MOVING);
        return;
    }
    OrvaneUIManager::YesPopup(NoSellerText);
}

bool OpenContents::GetOpenContents(eGuideTutorial key, bool showPopup) {
    const GuideTutorialData* guide = GuideTutorialData::Of(key);
    if (!guide || (key == Guide::Housing && OwnHouse().HasHouse())) return true;
    if (const int level = guide->level; LevelOfHero() < level) {
        if (showPopup) OrvaneUIManager::YesPopup(FilledText(LevelClosedText, {{"{level}", level}}));
        return false;
    }
    if (guide->quest_id == 0 || Tutorial()->IsDone(key)) return IsAbleBattleFieldMenuFunc(key);
    if (showPopup) OrvaneUIManager::YesPopup(HousingTexts::WalkToSeller, PlayPlayerAutoToFurnitureSellerNPC);
    return false;
}

void OpenContents::SetDisableBattleFieldMenu() {
    using enum eGuideTutorial;
    for (const eGuideTutorial each : {Party, Friend, Achieve, PetBook, Dungeon, PVP, Guild, Housing})
        SetDisableBattleFieldMenu(each);
}

void OpenContents::SetDisableBattleFieldMenu(eGuideTutorial key) {
    const auto button = FindTutorialButton(key);
    const GuideTutorialData* guide = GuideTutorialData::Of(key);
    if (!button || !guide) return;
    if (key == Guide::Party) return button->UiItem->Object().SetActive(LevelOfHero() >= guide->level);
    const bool isOpen = key == Guide::Housing ? OwnHouse().HasHouse()
                        : guide->level < 1    ? Tutorial()->IsDone(key)
                                              : LevelOfHero() >= guide->level;
    if (button->IconImage) button->IconImage->SetColor(isOpen ? Open : Closed);
}

void OpenContents::ResetGuideTutorialExistEffect() {
    const auto isDue = [](const GuideTutorialData& each) { // ignores guides that only a quest can start
        return each.level > 0 && each.quest_id == 0 && !Tutorial()->IsDone(each.id) && each.level <= LevelOfHero();
    };
    const GuideTutorialData* due = nullptr;
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    // a guide wouldn't start here, among monsters
    const bool wouldWait = here && here->eMapInfoType == MapInfoType::FIELD;
    if (!wouldWait && !Tutorial()->isPlayingTutorial() && !GuideTutorials::IsIgnoreGuide() &&
        UserGameSettings::TutoPlay())
        for (const GuideTutorialData& each : GuideTutorialData::All())
            if (isDue(each) && (!due || each.level > due->level)) due = &each;
    if (!due) return ClearBattleFieldMenuFX();
    const auto button = FindTutorialButton(due->id);
    const auto shown = button ? button : FindTutorialButton(TutorialTag::MenuButton);
    if (shown) Overlay()->SetBattleFieldMenu(true, &shown->Object());
}

void OpenContents::ClearBattleFieldMenuFX() {
    if (const auto overlay = Tutorial()->OpenTutorialUI()) overlay->SetBattleFieldMenu(false);
}
