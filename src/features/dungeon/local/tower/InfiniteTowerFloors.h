#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class InfiniteTowerLevelItem;
class Kit2dUIScrollableArea;
struct InfiniteTowerData;

/// The tower's floors, the first at the bottom. It comes to rest on one of them, which is then the selected one.
class InfiniteTowerFloors : public Component {
public:
    Signal<int> OnSelect; // the index of a floor

    /// The season's floors, and the next one to clear. None: the tower is closed.
    void Show(const std::vector<const InfiniteTowerData*>& stages, int next);
    void Select(int index); // and scrolls there

    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    int Last() const { return static_cast<int>(rows.size()) - 1; }
    float ValueOf(int index) const; // where the list shows it
    void ShowNearRows();            // the others cost nothing

    Ref<InfiniteTowerLevelItem> floorTemplate;
    Ref<Kit2dUIScrollableArea> area;
    Ref<SceneObject> dungeonLight; // on the floor that it rests on
    std::vector<Ref<InfiniteTowerLevelItem>> rows;
    float rowHeight = 1;
    float targetScroll = 0, shownValue = -1;
    enum { Free, Gliding, Resting } motion = Resting;
};
