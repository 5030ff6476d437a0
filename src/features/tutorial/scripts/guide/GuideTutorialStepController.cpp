#include "features/tutorial/scripts/guide/GuideTutorialStepController.h"

#include "engine/Format.h"
#include "features/tutorial/scripts/guide/WindowParts.h"
#include "game/Window.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/npc/NpcAutoUI.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/npcs/NpcDatas.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

using Type = UIControlType;
using enum HudAnchor;

void GuideTutorialStepController::AddHelp(const std::vector<Help>& parts) {
    AddFrames(3); // a new window is still arranging its parts
    for (const Help& each : parts)
        AddHelper([part = each.part](const Window& window) { return WindowParts::AreaOf(window->Object(), part); },
                  each.text, each.parentAnchor, each.helpAnchor);
}

void GuideTutorialStepController::AddFrames(int count) {
    AddDelay([left = count]() mutable { return left-- <= 0; });
}

void GuideTutorialStepController::Explain(int talk, const UIControlType* window, const std::vector<Help>& parts,
                                          int lastTalk) {
    AddTalk(talk);
    AddUI(window);
    AddHelp(parts);
    if (lastTalk) AddTalk(lastTalk);
}

void GuideTutorialStepController::AddPress(const char* part, const UIControlType* then) {
    const auto caption = [part](const Window& window) { // the whole card can be tapped, but point at its button
        return WindowParts::PartOf(window->Object(), std::string(part) + "/Button");
    };
    AddStep([part](const Window& window) { return WindowParts::ButtonOf(window->Object(), part); },
            {.at = caption, .then = then});
}

// Guides.

IMPLEMENT_HOOK(MakeGuideTutorialScript, []() -> std::unique_ptr<GuideTutorialScript> {
    return std::make_unique<GuideTutorialStepController>();
});

void GuideTutorialStepController::Play(eGuideTutorial step) {
    Stop();
    SetTouchEffect(false, true);
    AddDelay([] { return !GameSettingsManager::Instance()->IsDuringMapProcess(); });
    AddFrames(1); // the window that starts the guide is still opening, and would cover the dialogue
    using Guide = eGuideTutorial;
    switch (step) {
    case Guide::Party: Party(); break;
    case Guide::Friend: Friend(); break;
    case Guide::Achieve:
        Explain(153000002, Type::GAME_POPUP_ACHIEVEMENT,
                {{"Tabs", 250004, LowerLeft, UpperLeft},
                 {"AchievementSlot", 250005, LowerLeft, UpperLeft},
                 {"AchievementSlot/reward", 250006, LowerRight, UpperRight},
                 {"AchievementSlot/rcvBtn", 250007, LowerRight, UpperRight}},
                153000003);
        break;
    case Guide::PetBook:
        OpenBook(153000004, "PetBook", Type::GAME_POPUP_PET_BOOK);
        AddHelp({{"gradeMenuToggleButtonGroup", 250011, LowerLeft, UpperLeft},
                 {"typeMenuToggleButtonGroup", 250012, UpperRight, UpperLeft}});
        AddTalk(153000006);
        break;
    case Guide::MonsterBook:
        OpenBook(153000008, "MonsterBook", Type::GAME_POPUP_MONSTER_BOOK);
        AddPress("scrollableAreaMain/Monster");
        AddHelp({{"detailUI/Buttons", 250016, UpperRight, LowerRight},
                 {"detailUI/Effect", 250017, UpperRight, LowerRight}});
        AddTalk(153000009);
        break;
    case Guide::ItemBook:
        OpenBook(153000010, "ItemBook", Type::WINDOW_ITEMBOOK);
        AddPress("m_MainScroll/CommonSlotUI", Type::WINDOW_ITEMBOOK_DETAIL);
        AddHelp({{"rows", 250020, UpperLeft, LowerLeft},
                 {"makeButton", 250021, UpperLeft, LowerLeft},
                 {"placeButton", 250022, UpperLeft, LowerLeft}});
        AddTalk(153000011);
        break;
    case Guide::Dungeon: Dungeon(); break;
    case Guide::PVP:
        AddTalk(153000023);
        AddDelay(Type::WINDOW_PVP_MAIN, true, true);
        AddHelp({{"Place", 250046, LowerRight, UpperRight},
                 {"Points", 250047, UpperRight, LowerRight},
                 {"Honour", 250048, UpperRight, LowerRight},
                 {"m_btnGameStart", 250049, UpperRight, LowerRight}});
        AddTalk(153000024);
        break;
    case Guide::Guild:
        Explain(153000026, Type::WINDOW_GUILD_NONE_PARTICIPANT,
                {{"Search", 250053, LowerRight, LowerLeft},
                 {"Recommended", 250054, LowerCenter, UpperCenter},
                 {"Found", 250055, LowerLeft, LowerRight}},
                153000027);
        break;
    case Guide::DailyQuest:
        AddDelay(Type::GAME_POPUP_QUEST, true, true);
        AddTalk(153000028);
        AddHelp({{"Tabs", 250058, LowerRight, UpperLeft},
                 {"questScroll", 250059, MiddleLeft, MiddleRight},
                 {"Sheet", 250060, MiddleRight, MiddleLeft},
                 {"Sheet/Buttons", 250061, UpperRight, LowerCenter}});
        AddTalk(153000029);
        break;
    case Guide::ItemUpgrade:
        Explain(153000030, Type::WINDOW_ITEM,
                {{"Item_Inventory_ListUI", 250064, MiddleLeft, MiddleRight},
                 {"Item_Upgrade_MainUI/Paper", 250065, MiddleRight, MiddleLeft},
                 {"Item_Upgrade_MainUI/Start", 250066, UpperLeft, LowerLeft}});
        break;
    case Guide::ItemGrinding:
        Explain(153000031, Type::WINDOW_ITEM,
                {{"Item_Inventory_ListUI", 250068, MiddleLeft, MiddleRight},
                 {"Item_Grinding_MainUI/Target", 250069, UpperRight, UpperLeft},
                 {"Item_Grinding_MainUI/Start", 250070, UpperLeft, LowerLeft}});
        break;
    case Guide::PetUpgrade: PetUpgrade(); break;
    case Guide::PetEvolve:
        Explain(153000034, Type::WINDOW_PET,
                {{"Pet_Inventory_ListUI", 250095, MiddleLeft, MiddleRight},
                 {"Page/Stage", 250096, UpperRight, UpperLeft},
                 {"Page/Notice", 250097, UpperLeft, LowerLeft},
                 {"Page/growButton", 250098, UpperLeft, LowerLeft}});
        break;
    case Guide::PetSuperLevelUp:
        Explain(153000035, Type::WINDOW_PET,
                {{"Pet_Inventory_ListUI", 250100, MiddleLeft, MiddleRight},
                 {"Page/Stage", 250101, UpperRight, UpperLeft},
                 {"Page/Notice", 250102, UpperLeft, LowerLeft},
                 {"Page/growButton", 250103, UpperLeft, LowerLeft}});
        break;
    case Guide::BeautyShop: BeautyShop(); break;
    case Guide::HotTime:
        Explain(153000046, Type::GAME_POPUP_FIELD_HOT_TIME,
                {{"Glass", 250151, LowerLeft, UpperLeft}, {"m_startBtn", 250152, LowerCenter, UpperCenter}}, 153000047);
        break;
    case Guide::Housing: Housing(); break;
    case Guide::HousingDetail:
        Explain(153000039, Type::GAME_POPUP_HOUSING_DESC,
                {{"Sheet/Tabs", 250118, UpperRight, UpperLeft},
                 {"Info/EffectsBack", 250119, LowerCenter, UpperCenter},
                 {"Info/SkinBack", 250120, UpperLeft, LowerLeft}});
        break;
    case Guide::HousingDetailLayer:
        Explain(153000040, Type::GAME_POPUP_HOUSING_DESC,
                {{"Floors/Furniture", 250122, LowerCenter, UpperCenter},
                 {"Floors/Pets", 250123, UpperCenter, LowerCenter}});
        break;
    case Guide::HousingDetailSkin:
        Explain(153000041, Type::GAME_POPUP_HOUSING_DESC,
                {{"Looks/Kinds", 250125, LowerRight, UpperRight},
                 {"Looks/List", 250126, UpperRight, LowerRight},
                 {"Looks/Chosen/Apply", 250127, MiddleRight, MiddleLeft}});
        break;
    case Guide::HousingUpgrade:
        Explain(153000042, Type::GAME_POPUP_HOUSING_HOUSE_UPGRADE,
                {{"List", 250129, MiddleLeft, MiddleRight},
                 {"About", 250130, LowerLeft, UpperLeft},
                 {"Materials", 250131, LowerRight, LowerLeft},
                 {"Pets", 250132, UpperLeft, LowerLeft},
                 {"Pets", 250133, UpperLeft, LowerLeft},
                 {"Start", 250134, UpperLeft, LowerLeft}});
        break;
    case Guide::FirstLevelLimitMainQuest: FirstLevelLimitMainQuest(); break;
    case Guide::ItemInventory: ItemInventory(); break;
    default: return;
    }
    AddEndStep(true);
    TutorialStepController::Play();
}

void GuideTutorialStepController::AddEndStep(bool clear) {
    AddEvent([clear] { Tutorial()->FinishGuideTutorial(true, clear); });
}

std::string GuideTutorialStepController::ToString() const {
    return Format("가이드 튜토리얼 {0} / {1} 세부 스탭 진행중", Tutorial()->PlayingGuide(), step_number);
}

void GuideTutorialStepController::ResetData() {
    TutorialStepController::ResetData();
    Tutorial()->SetDontDieTutorial(false);
    NPCAUTO_FLAG = false;
}

// Walking to an NPC.

void GuideTutorialStepController::FindAutoNPC(int npc, eNPCEventType NPCType, Action AfterAction) {
    const auto window = [](const Window& top) { return As<NpcAutoUI>(top); };
    const auto slotOf = [=](const Window& top) -> Ref<NpcAutoSlot> {
        const auto& slots = window(top)->SlotList;
        const auto found = std::ranges::find_if(slots, [=](const Ref<NpcAutoSlot>& each) {
            return each->Data.NPCDatas && each->Data.NPCDatas->type == NPCType;
        });
        return found == slots.end() ? nullptr : *found;
    };
    AddStep([] { return WindowParts::ButtonOf(TutorialTag::Auto); }, {.then = Type::GAME_POPUP_NPC_AUTO});
    AddStep([=, this](const Window& top) {
        window(top)->OnSetPetRoom.Add(this, &GuideTutorialStepController::FindHousingNPC);
        window(top)->FindNPCNum = npc;
    });
    AddErrorCheckStep([=](const Window& top) { return bool(slotOf(top)); },
                      [=](const Window& top) { return !window(top)->SlotList.empty(); });
    AddStep([](const Window& top) { top->Object().GetInChildren<Kit2dUIScrollableArea>()->SetValue(1); });
    AddStep([=](const Window& top) { return slotOf(top) ? slotOf(top)->button : nullptr; });
    AddEvent(std::move(AfterAction), [this] { return NPCAUTO_FLAG; });
    RemoveUI();
}

/// The player may have to choose from several NPCs. If there is only one, the hero already walks to it.
void GuideTutorialStepController::FindHousingNPC(Ref<NpcAutoSlot> npcSlot) {
    if (!npcSlot) {
        NPCAUTO_FLAG = true;
        return;
    }
    const auto choose = Bound(this, [this, npcSlot] {
        NPCAUTO_FLAG = true;
        if (npcSlot) npcSlot->button->SimulateClick();
    });
    Tutorial()->TutorialUI()->InitFakeButton(
        {.button = &npcSlot->button->Object(), .touchEffect = useTouchEffect, .arrowEffect = useArrowEffect}, choose);
}
