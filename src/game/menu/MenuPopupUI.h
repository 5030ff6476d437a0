#pragma once
#include "game/menu/BFMenuUI.h"

class CustomTextMesh;
class Kit2dUIScrollableArea;
class MenuPopupUIButton;
enum class eGuideTutorial : int;

/// Shows one group of the field's menu as cards. The request names the group under "MENU_ITEM_TYPE".
class MenuPopupUI : public OrvaneUIPopup {
public:
    void ShowList(const std::vector<MenuItemType>& list); // in landscape, a list that is wider than the screen scrolls
    Ref<TutorialButton> GetTutoButton(TutorialTag tag) const;

    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void StartGuides();
    void OnClickItem(MenuItemType type);
    void OpenTradeLaw();
    void OpenFundLaw();

    Ref<CustomTextMesh> titleText;
    Ref<MenuPopupUIButton> buttonTemplate;
    Ref<SceneObject> row, lawPanelRoot;
    Ref<Kit2dUIScrollableArea> scroll;
    std::string tradeLawURL, fundLawURL;
    std::vector<Ref<SceneObject>> cards;
    std::vector<eGuideTutorial> guides;
};
