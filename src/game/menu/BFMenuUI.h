#pragma once
#include "game/hud/MenuItemType.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class BFMenuUIData;
class BFMenuUIView;
class Kit2dUIItem;
class TutorialButton;
enum class TutorialTag : int;

/// The field's menu: two rows of entries, and of containers that open to show more. BFMenuUIData defines their order;
/// the look and action of each is a row in MenuEntries.cpp.
class BFMenuUI : public OrvaneUIPopup {
public:
    static Ref<OrvaneUIControl> OpenUI(MenuItemType type); // does the same as OpenMenuItem
    static void OpenDisablePopup();                        // tells the player that this isn't available here

    Ref<TutorialButton> GetTutoButton(TutorialTag tag) const;
    // the button of the first container that has this entry
    Ref<Kit2dUIItem> GetTutoContainerButton(MenuItemType type) const;

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OnClickMenuItem(MenuItemType type);
    void OnClickContainer(int instanceID, int containerID);
    void OpenCorrespondingUI(MenuItemType type);
    void Fold();

    Ref<BFMenuUIView> View;
    Ref<BFMenuUIData> settings;
    std::vector<MenuItemType> transparencyTypes; // the menu is hidden while the window of one of these entries is open
    int nowShowingContainer = -1;
};
