#pragma once
#include "engine/BoxCollider.h"
#include "engine/Signal.h"
#include "features/housing/placement/FObject.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

class ParticleSystem;

/// Draws something in a house, and receives touches on it.
class IFurnitureShower : public Component {
public:
    Ref<FObject> fObject;
    std::function<void(FObject&)> onTouchDown, onTouchRelease;
    static int TouchedNodeCount(); // number of objects that are pressed now
    Ref<Kit2dUIItem> uiItem;
    void SetTouchable(bool on) { boxCollider->SetEnabled(on); }

    /// The visible object, next to which popups are placed.
    virtual Ref<SceneObject> visualPosTrans() const = 0;
    /// Draws the object in front of everything else, while it is dragged or doesn't fit.
    virtual void SetPlacingRenderOrder(int) {}
    virtual void SetHighlightColor(Color) {}
    virtual void OnFurniturePlacingStateChanged() {}
    /// Effects during and after an upgrade.
    virtual void ShowUpgradingEffect() = 0;
    virtual void ShowUpgradeFinishedEffect() = 0;
    void HideUpgradeEffect() { StartDisappear(); }

    static constexpr int PlacingOrder = 3 * Constants::HousingValues::FloorSortingOrderOffset - 2;

    void OnFixedStep() override;
    void OnDestroy() override;

protected:
    Ref<BoxCollider> boxCollider;
    /// Makes the object receive touches inside the box.
    void ListenToTouches(SceneObject& object, Vector3 center, Vector3 size);
    /// Creates the effect and adds it to `effects`; null if it has no template.
    Ref<SceneObject> AddEffect(const char* name, SceneObject& parent, Vector3 position);
    /// Stops the effects' emission, and destroys them after five seconds, so that their last particles can fade.
    void StartDisappear();
    std::vector<Ref<SceneObject>> effects;

private:
    void SetPressed(bool pressed);
    std::vector<Ref<SceneObject>> disappearing;
    float disappearingTimer = 0;
    bool isPressed = false;
};
