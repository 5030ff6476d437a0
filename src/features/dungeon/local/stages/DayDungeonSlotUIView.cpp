#include "features/dungeon/local/stages/DayDungeonSlotUIView.h"

#include "engine/Format.h"
#include "game/Window.h"
#include "ground/data/tables/dungeons/LocalDungeonDatas.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"

COMPONENT(DayDungeonSlotUIView);

static constexpr int LowestLevelText = 262962;

namespace {

struct Grade {
    int text;
    Color top, bottom;
};
constexpr Grade grades[] = {{260027, {1, 1, 1}, {0.5f, 0.5f, 0.5f}},
                            {260026, {0.74f, 1, 0.74f}, {0, 0.74f, 0}},
                            {260025, {1, 0.74f, 0.74f}, {0.74f, 0.2f, 0.2f}},
                            {263630, {0.56f, 0.28f, 1}, {0.03f, 0.34f, 0.37f}}};
const Grade& Of(int difficulty) { return grades[std::clamp(difficulty, 0, 3)]; }

} // namespace

std::string Difficulty::Text(int difficulty) { return cText::GetText(Of(difficulty).text); }

void Difficulty::Show(CustomTextMesh& text, int difficulty) {
    text.SetText(Text(difficulty));
    text.SetColor(Of(difficulty).top, Of(difficulty).bottom);
}

void DayDungeonSlotUIView::NameFields(Fields& f) {
    f("LevelValueTextMesh", LevelValueTextMesh);
    f("TitleTextMesh", TitleTextMesh);
    f("LevelLimitationText", LevelLimitationText);
    f("RecomAttackTextMesh", RecomAttackTextMesh);
    f("LockedTextMesh", LockedTextMesh);
    f("SelectGO", SelectGO);
    f("LockedGO", LockedGO);
    f.Action("Touch", &DayDungeonSlotUIView::Touch);
}

void DayDungeonSlotUIView::Init(const LocalDungeonDatas& stage, const std::string& lockCondition) {
    TitleTextMesh->SetText(stage.dungeonName);
    RecomAttackTextMesh->SetText(
        FilledText(ValueTexts::SuggestedAttack, {{ReplacingValueType::VALUE, Format("{0:n0}", stage.suggestAtk)}}));
    Difficulty::Show(*LevelValueTextMesh, static_cast<int>(stage.diff));
    LevelLimitationText->SetText(
        stage.lvLimit >= 1 ? FilledText(LowestLevelText, {{ReplacingValueType::LEVEL, std::to_string(stage.lvLimit)}})
                           : "");
    LockedTextMesh->SetText(lockCondition);
}

void DayDungeonSlotUIView::Lock(bool locked) {
    LockedGO->SetActive(locked);
    for (const auto& fact : {RecomAttackTextMesh, LevelLimitationText}) fact->Object().SetActive(!locked);
}
