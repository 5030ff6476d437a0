/*
 * Lays the floors out in a scroll area and keeps the scroll position and the selected floor in
 * agreement. Show() rebuilds the rows and selects the next floor, and a tap on a row selects that
 * floor at once. After free scrolling, OnFrame() waits until the movement is slow, picks the
 * nearest floor and glides to it. Each of these ways reports the floor through OnSelect. The
 * scroll value is 0 at the last floor, which is at the top, and 1 at the first.
 */
#include "features/dungeon/local/tower/InfiniteTowerFloors.h"

#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "features/dungeon/local/tower/InfiniteTowerLevelItem.h"
#include "game/Window.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"

COMPONENT(InfiniteTowerFloors);

void InfiniteTowerFloors::NameFields(Fields& f) {
    f("floorTemplate", floorTemplate);
    f("floorScrollArea", area);
    f("dungeonLight", dungeonLight);
    InPixels(f, "rowHeight", rowHeight);
}

void InfiniteTowerFloors::Show(const std::vector<const InfiniteTowerData*>& stages, int next) {
    for (const auto& row : std::exchange(rows, {})) Destroy(Ref(&row->Object()));
    const PlayerLocalGameData_InfiniteTower& own = OwnLocalGames->tower;
    const float middle = area->VisibleAreaLength() / 2;
    for (int i = 0; i < std::ssize(stages); i++) {
        const auto row = Instantiate(floorTemplate, area->contentContainer);
        // Half a view of space at both ends lets the first and last floors reach the middle. With
        // 10 floors, a row height of 100 and a view of 600, index 9 lies at -300 and index 0 at
        // -1200.
        row->Object().SetLocalPosition({0, -middle - rowHeight * static_cast<float>(std::ssize(stages) - 1 - i), 0});
        row->Show(*stages[i], i < next ? InfiniteTowerLevelItem::Cleared : i == next ? InfiniteTowerLevelItem::Next
                                                                                     : InfiniteTowerLevelItem::Closed,
                  own.BestTime(stages[i]->GetMonsterTowerFloor()));
        row->OnTouch.Add(this, [this, i] { Select(i); });
        rows.push_back(row);
    }
    area->SetContentLength(area->VisibleAreaLength() + rowHeight * static_cast<float>(std::max(Last(), 0)));
    dungeonLight->SetActive(!rows.empty());
    // No scroll position equals -1, so the next frame calls ShowNearRows() for the new rows.
    shownValue = -1;
    // When the last floor is cleared, next equals the number of floors, and the clamp selects the
    // last one.
    if (!rows.empty()) Select(std::clamp(next, 0, Last()));
}

float InfiniteTowerFloors::ValueOf(int index) const {
    // With 5 floors, index 1 gives 1 - 1/4 = 0.75. A single floor would divide by 0, so it gets 1.
    return Last() > 0 ? 1 - static_cast<float>(index) / static_cast<float>(Last()) : 1;
}

void InfiniteTowerFloors::Select(int index) {
    targetScroll = ValueOf(index);
    area->SetValue(targetScroll);
    // Ends a glide in progress, which would otherwise keep running after a tap.
    motion = Resting;
    dungeonLight->SetActive(true);
    OnSelect(index);
}

void InfiniteTowerFloors::OnFrame() {
    constexpr float slow = 2, near = 0.0001f;
    if (rows.empty()) return;
    if (area->Value() != shownValue) ShowNearRows();
    if (area->IsScrolling()) {
        motion = Free;
        dungeonLight->SetActive(false);
    } else if (motion == Gliding) {
        const float left = targetScroll - area->Value();
        const bool arrives = std::abs(left) < near;
        // Covers a fifth of the remaining way per frame: 0.1 becomes 0.08, then 0.064. This alone
        // wouldn't arrive, so the last bit is a jump to the target.
        area->SetValue(arrives ? targetScroll : area->Value() + left / 5);
        if (arrives) motion = Resting;
    } else if (motion == Free && area->ScrollSpeed() < slow) {
        // Rounds to the nearest floor: with 5 floors, a value of 0.7 gives 2.8 + 0.5, cut to 3,
        // and so index 4 - 3 = 1.
        const int index = std::clamp(Last() - ToInt(area->Value() * static_cast<float>(Last()) + 0.5f), 0, Last());
        targetScroll = ValueOf(index);
        motion = Gliding;
        dungeonLight->SetActive(true);
        OnSelect(index);
    }
}

void InfiniteTowerFloors::ShowNearRows() {
    shownValue = area->Value();
    const float middle = (1 - shownValue) * static_cast<float>(Last());
    // Half the rows that fit in the view, plus one to spare: a view of 600 with rows of 100 gives
    // 4, so rows less than 4 from the middle stay active.
    const float reach = area->VisibleAreaLength() / rowHeight / 2 + 1;
    for (int i = 0; i <= Last(); i++) rows[i]->Object().SetActive(std::abs(static_cast<float>(i) - middle) < reach);
}
