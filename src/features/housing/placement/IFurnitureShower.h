#pragma once
#include "engine/BoxCollider.h"
#include "engine/Signal.h"
#include "features/housing/placement/FObject.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

class ParticleSystem;

/// Draws something in a house, and hears the touches on it.
class IFurnitureShower : public Component {
public:
    Ref<FObject> fObject;
    std::function<void(FObject&)> onTouchDown, onTouchRelease;
    static int TouchedNodeCount(); // how many are pressed
    Ref<Kit2dUIItem> uiItem;
    void SetTouchable(bool on) { boxCollider->SetEnabled(on); }

    /// What is seen of it stands here: popups are put beside it.
    virtual Ref<SceneObject> visualPosTrans() const = 0;
    /// Above all else, while it is dragged or has no place. It stays where it is in the base.
    virtual void SetPlacingRenderOrder(int) {}
    virtual void SetHighlightColor(Color) {}
    virtual void OnFurniturePlacingStateChanged() {}
    /// Effects of the work on it, above all it hides.
    virtual void ShowUpgradingEffect() = 0;
    virtual void ShowUpgradeFinishedEffect() = 0;
    void HideUpgradeEffect() { StartDisappear(); }

    static constexpr int PlacingOrder = 3 * Constants::HousingValues::FloorSortingOrderOffset - 2;

    void OnFixedStep() override;
    void OnDestroy() override;

protected:
    Ref<BoxCollider> boxCollider;
    /// Makes the object hear touches inside the box.
    void ListenToTouches(SceneObject& object, Vector3 center, Vector3 size);
    /// One more copy of the effect, as part of those shown; null where it has no template.
    Ref<SceneObject> AddEffect(const char* name, SceneObject& parent, Vector3 position);
    /// What is shown lets its last particles live, and goes after five seconds.
    void StartDisappear();
    std::vector<Ref<SceneObject>> effects;

private:
    void SetPressed(bool pressed);
    std::vector<Ref<SceneObject>> disappearing;
    float disappearingTimer = 0;
    bool isPressed = false;
};
