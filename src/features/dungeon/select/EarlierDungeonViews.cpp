#include "features/dungeon/select/EarlierDungeonViews.h"

#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/select/DungeonSelectUI.h"
#include "features/dungeon/select/DungeonSelectUIView3.h"
#include "features/dungeon/select/DungeonSuggestStats.h"
#include "game/Window.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/helpers/CustomArea.h"

COMPONENT(DungeonSlot);
COMPONENT(DungeonSlotTemplate0);
COMPONENT(DungeonSelectUIView2);
COMPONENT(DungeonInfoUI);

using DungeonCommands::eMultiDungeonEnterType;

static constexpr int EasyText = 262896, HardText = 262897;

// First version of the rows.

void DungeonSlot::NameFields(Fields& f) {
    f("name", name);
    f("limitLevel", limitLevel);
    f("requireAtk", requireAtk);
    f("requireDef", requireDef);
    f("mask", mask);
    f.Action("Create", &DungeonSlot::Create);
    f.Action("QuickJoin", &DungeonSlot::QuickJoin);
}

Color DungeonSlot::ColorOf(int own, int required) {
    constexpr Color danger{1, 0, 0, 1}, proper{0.564f, 1, 0, 1}, tooEasy{1, 1, 0, 1};
    // a double: as a float, 0.1 would be slightly larger, and a difference of exactly one tenth would count as near
    constexpr double near = 0.1;
    const float ratio = static_cast<float>(own - required) / static_cast<float>(own);
    return static_cast<double>(std::abs(ratio)) <= near ? proper : ratio < 0 ? danger : tooEasy;
}

void DungeonSlot::Init(const DungeonData& data, ButtonAction action) {
    _data = &data;
    ButtonClickAction = std::move(action);
    const CharacterStats& own = OwnStats();
    const auto show = [](CustomTextMesh& text, int has, int required) {
        text.SetText(Format("{0:n0}", required));
        text.SetColor(ColorOf(has, required), ColorOf(has, required));
    };
    name->SetText(data.GetDungeonName());
    limitLevel->SetText(std::to_string(data.level_limit));
    show(*requireAtk, own.attack, data.suggest_atk);
    show(*requireDef, own.physicalDefense, data.suggest_def);
    mask->SetActive(OwnData().Level() < data.level_limit);
}

void DungeonSlot::OnClickButtons(const std::string& button) {
    if (ButtonClickAction) ButtonClickAction(this, button);
}

// Second version.

void DungeonSlotTemplate0::NameFields(Fields& f) {
    f("TitleName", TitleName);
    f("RecomAttackName", RecomAttackName);
    f("LockedText", LockedText);
    f("SelectGO", SelectGO);
    f("LockedGO", LockedGO);
    f("gifts", gifts);
    f.Action("OnClicked", &DungeonSlotTemplate0::OnClicked);
}

void DungeonSlotTemplate0::Init(int level, Clicked clicked) {
    playerLevel = level;
    onClicked = std::move(clicked);
    Deselect();
    LockedGO->SetActive(false);
}

void DungeonSlotTemplate0::ShowData(const DungeonData& data) {
    Object().SetActive(true);
    showingData = &data;
    TitleName->SetText(data.GetDungeonName());
    RecomAttackName->SetText(DungeonSuggestStats::AttackOf(data));
    LockedText->SetText(
        FilledText(DungeonTerms::FromLevelText, {{ReplacingValueType::LEVEL, std::to_string(data.level_limit)}}));
    gifts->Show(DungeonTerms::Gifts(data, false));
    LockedGO->SetActive(playerLevel < data.level_limit);
}

void DungeonSlotTemplate0::OnClicked() {
    if (onClicked) onClicked(this);
}

void DungeonSelectUIView2::NameFields(Fields& f) {
    f("closeButton", closeButton);
    f("contentsHighlight", contentsHighlight);
    f("startButtonHighlight", startButtonHighlight);
    f("view", view);
}

void DungeonSelectUIView2::Show(const DungeonData& data, bool isBonus) {
    view->Show(data, isBonus);
    view->Repaint(&data);
    view->selectLevelName->SetText(cText::GetText(data.dungeon_grade == 0 ? EasyText : HardText));
}

// Small panel.

void DungeonInfoUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("DungeonName", DungeonName);
    f("limitLevel", limitLevel);
    f.Action("Hide", &DungeonInfoUI::Hide);
    f.Action("Create", &DungeonInfoUI::Create);
    f.Action("QuickJoin", &DungeonInfoUI::QuickJoin);
}

void DungeonInfoUI::Init(const OpenRequest& request, bool bInitLocalPos) {
    OrvaneUIBase::Init(request, bInitLocalPos);
    data = RequestAs<Game_Popup_DungeonSelect_Info>(request).dungeonData;
    DungeonName->SetText(data->GetDungeonName());
    limitLevel->SetText("LV." + std::to_string(data->level_limit));
}

void DungeonInfoUI::Create() {
    if (selectUI) selectUI->Close();
    DungeonCommands::Request_EnterMultiDungeon(eMultiDungeonEnterType::ENTER, *data);
}

void DungeonInfoUI::QuickJoin() {
    Hide();
    if (selectUI) selectUI->Close();
    DungeonCommands::Request_EnterMultiDungeon(eMultiDungeonEnterType::AUTO_ENTER, *data);
}
