/*
 * Draws one floor in the state its owner passes in, and answers input by raising OnTouch or
 * opening a popup about the stage. Show() keeps the stage's address for Describe(), so it must run
 * first and the stage must outlive this row.
 */
#include "features/dungeon/local/tower/InfiniteTowerLevelItem.h"

#include "engine/Format.h"
#include "game/Window.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(InfiniteTowerLevelItem);

void InfiniteTowerLevelItem::NameFields(Fields& f) {
    f("Door", Door);
    f("FloorText", FloorText);
    f("ClearTimeText", ClearTimeText);
    f("ClearObject", ClearObject);
    f("gifts", gifts);
    f.Action("Touch", &InfiniteTowerLevelItem::Touch);
    f.Action("Describe", &InfiniteTowerLevelItem::Describe);
}

void InfiniteTowerLevelItem::Show(const InfiniteTowerData& shown, State state, int bestTime) {
    // Indexed by State, so the order must stay Closed, Next, Cleared.
    static constexpr const char* doors[] = {"클리어 하지 않은 층", "입장 가능 층", "클리어한 층"};
    stage = &shown;
    Door->SetSprite(doors[state]);
    FloorText->SetText(std::to_string(shown.GetMonsterTowerFloor()));
    ClearObject->SetActive(state == Cleared);
    // A bestTime of 12345 is shown as 123.45 seconds, without minutes.
    if (state == Cleared) ClearTimeText->SetText(Format("{0:0.00}", bestTime * 0.01));
    gifts->Show(shown.GetGifts());
}

void InfiniteTowerLevelItem::Describe() {
    const auto request = std::make_shared<CreateData>(UIControlType::DUNGEON_SUGGEST_STATS_POPUP);
    request->Put("dungeonData", stage);
    OrvaneUIManager::OpenUIControl(request);
}
