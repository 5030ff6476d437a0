#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class InfiniteTowerLevelItem;
class Kit2dUIScrollableArea;
struct InfiniteTowerData;

/// The tower's floors, with the first at the bottom. Scrolling always stops at a floor, which is then selected.
class InfiniteTowerFloors : public Component {
public:
    Signal<int> OnSelect; // passes the floor's index

    /// `stages`: the season's floors, empty while the tower is closed; `next`: the next one to clear.
    void Show(const std::vector<const InfiniteTowerData*>& stages, int next);
    void Select(int index); // also scrolls to the floor

    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    int Last() const { return static_cast<int>(rows.size()) - 1; }
    float ValueOf(int index) const; // scroll position of the floor
    void ShowNearRows();            // rows that aren't visible are left out, to save time

    Ref<InfiniteTowerLevelItem> floorTemplate;
    Ref<Kit2dUIScrollableArea> area;
    Ref<SceneObject> dungeonLight; // highlights the selected floor
    std::vector<Ref<InfiniteTowerLevelItem>> rows;
    float rowHeight = 1;
    float targetScroll = 0, shownValue = -1;
    enum { Free, Gliding, Resting } motion = Resting;
};
