#pragma once
#include "game/hud/MenuItemType.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class BFMenuUIData;
class BFMenuUIView;
class Kit2dUIItem;
class TutorialButton;
enum class TutorialTag : int;

/// The field's menu: two rows of entries, and of containers that unfold more. BFMenuUIData says which stand where; how
/// each looks and what it opens is a row in MenuEntries.cpp.
class BFMenuUI : public OrvaneUIPopup {
public:
    static Ref<OrvaneUIControl> OpenUI(MenuItemType type); // this is OpenMenuItem
    static void OpenDisablePopup();                        // "not here"

    Ref<TutorialButton> GetTutoButton(TutorialTag tag) const;
    Ref<Kit2dUIItem> GetTutoContainerButton(MenuItemType type) const; // of the first container that holds the entry

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OnClickMenuItem(MenuItemType type);
    void OnClickContainer(int instanceID, int containerID);
    void OpenCorrespondingUI(MenuItemType type);
    void Fold();

    Ref<BFMenuUIView> View;
    Ref<BFMenuUIData> settings;
    std::vector<MenuItemType> transparencyTypes; // the menu hides while their window is open
    int nowShowingContainer = -1;
};
