#pragma once
#include "engine/SceneObject.h"

class RootRectTransform;

/// The places of the widgets that move when the screen turns: a layout tree for each way up, with a slot a widget.
class BFUIPlacement : public Component {
public:
    enum class LayoutType : int { Landscape = 0, Portrait = 1 };
    /// A folded upright screen has the landscape one.
    static LayoutType GetProperLayoutType();

    /// Each is the child of its name in a layout tree.
    struct PlacementReference {
        using Slot = Ref<SceneObject>;
        Slot chatting, controller, expBar, feverBar, playerStatus; // nodes of the tree, which have a size
        Slot returnMap, eventButton, webViewButton, screenModeSwitch, autoButton, potion, bfMenuToggle,
            bfDynamicMenuList, monsterHealthUI, bannerUI, pushBarUI, contentsNotiUI, monsterBookUI, guideAhieveShortCut,
            upperBar, goods, buffIcons, timer;
    };
    const PlacementReference& Slots(LayoutType layout = GetProperLayoutType()) const {
        return layout == LayoutType::Portrait ? portrait : landscape;
    }

    /// Switches the tree of the screen mode on, and fits it to the screen.
    void SyncToScreenMode();

    void NameFields(Fields& f) override;

private:
    Ref<RootRectTransform> landscapeLayout, portraitLayout;
    PlacementReference landscape, portrait;
};

/// A widget that lives in a slot of the placement.
class IBFUIUsingPlacement : public Component {
public:
    using Slots = BFUIPlacement::PlacementReference;

    virtual bool RequireDestroy() const { return false; } // else it goes with its slot
    virtual void LoadView(BFUIPlacement& placement) = 0;  // once, when the display is built
    virtual void SyncToScreenMode(BFUIPlacement& placement) = 0;
    virtual void BeforePlacementDestroy() {}
};

/// One that does no more than stand in its slot, whichever way the screen is turned:
///     class PotionButtonUI : public InSlot<&BFUIPlacement::PlacementReference::potion>
template <Ref<SceneObject> BFUIPlacement::PlacementReference::*place>
class InSlot : public IBFUIUsingPlacement {
public:
    void LoadView(BFUIPlacement& placement) override { MoveUI(placement); }
    void SyncToScreenMode(BFUIPlacement& placement) override { MoveUI(placement); }
    void MoveUI(BFUIPlacement& placement) { Object().SetParent(placement.Slots().*place, false); }
};
