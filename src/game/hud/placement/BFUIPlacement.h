#pragma once
#include "engine/SceneObject.h"

class RootRectTransform;

/// The positions of the widgets that move when the screen is rotated: two layout trees, one for landscape and one for
/// portrait, with a slot for each widget.
class BFUIPlacement : public Component {
public:
    enum class LayoutType : int { Landscape = 0, Portrait = 1 };
    /// Returns the layout for the current screen. Landscape also for a portrait screen whose game part has shrunk to
    /// make room for the chat.
    static LayoutType GetProperLayoutType();

    /// Each member is the child with the same name in both layout trees (autoButton's is "auto"). A new one also needs
    /// a line in SlotsOf.
    struct PlacementReference {
        using Slot = Ref<SceneObject>;
        Slot chatting, controller, expBar, feverBar, playerStatus; // these slots also have a size
        Slot returnMap, eventButton, webViewButton, screenModeSwitch, autoButton, potion, bfMenuToggle,
            bfDynamicMenuList, monsterHealthUI, bannerUI, pushBarUI, contentsNotiUI, monsterBookUI, guideAhieveShortCut,
            upperBar, goods, buffIcons, timer;
    };
    const PlacementReference& Slots(LayoutType layout = GetProperLayoutType()) const {
        return layout == LayoutType::Portrait ? portrait : landscape;
    }

    /// Shows the tree for the current screen mode, and fits it to the screen.
    void SyncToScreenMode();

    void NameFields(Fields& f) override;

private:
    Ref<RootRectTransform> landscapeLayout, portraitLayout;
    PlacementReference landscape, portrait;
};

/// A widget in a slot of BFUIPlacement.
class IBFUIUsingPlacement : public Component {
public:
    using Slots = BFUIPlacement::PlacementReference;

    virtual bool RequireDestroy() const { return false; } // if false, the widget is destroyed together with its slot
    virtual void LoadView(BFUIPlacement& placement) = 0;  // called once, when the HUD is built
    virtual void SyncToScreenMode(BFUIPlacement& placement) = 0;
    virtual void BeforePlacementDestroy() {}
};

/// A widget that simply stays in its slot, in both orientations:
///     class PotionButtonUI : public InSlot<&BFUIPlacement::PlacementReference::potion>
template <Ref<SceneObject> BFUIPlacement::PlacementReference::*place>
class InSlot : public IBFUIUsingPlacement {
public:
    void LoadView(BFUIPlacement& placement) override { MoveUI(placement); }
    void SyncToScreenMode(BFUIPlacement& placement) override { MoveUI(placement); }
    void MoveUI(BFUIPlacement& placement) { Object().SetParent(placement.Slots().*place, false); }
};
