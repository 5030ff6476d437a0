#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonSlotPanel;
class CustomTextMesh;
class ValueSelector;
struct ItemGameData;

enum class E_BOOK_POPUP_TYPE : int { EQUIP_ITEM, ETC_ITEM, COSTUME_ITEM, SOUL_ITEM };
enum class E_ITEMBOOK_SUBPANEL_TYPE : int { NONE, MAKE_DETAIL, PLACE_DETAIL, OPTION_DETAIL };

/// An item's page: its stats for any grade and enchantment, and next to it how to craft it, where it drops, or its
/// possible options.
class ItemBookDetailPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    const ItemGameData* GetItemDataByGrade(int grade) const; // null if the book doesn't show that grade
    bool ShowGrade(int grade);
    void ShowValue(int enchant);
    void ShowRows();
    void ShowMake() { OpenSubPanel(E_ITEMBOOK_SUBPANEL_TYPE::MAKE_DETAIL); }
    void ShowPlaces() { OpenSubPanel(E_ITEMBOOK_SUBPANEL_TYPE::PLACE_DETAIL); }
    void ShowOptions() { OpenSubPanel(E_ITEMBOOK_SUBPANEL_TYPE::OPTION_DETAIL); }
    void OpenSubPanel(E_ITEMBOOK_SUBPANEL_TYPE type);
    void CloseSubPanel();

    const ItemGameData* m_Data_Item_Now = nullptr;
    int m_nNameID = 0;
    bool forceShowing = false, m_bMakeable = false;
    E_ITEMBOOK_SUBPANEL_TYPE m_eSubPanelType = E_ITEMBOOK_SUBPANEL_TYPE::NONE;
    Ref<OrvaneUIPopup> m_SubPanel;

    Ref<CommonSlotPanel> m_MainSlotPanel;
    Ref<CustomTextMesh> nameText, descriptionText, optionNameText, optionValueText;
    Ref<ValueSelector> grade, enchant;
    Ref<SceneObject> rows, abilityRow, optionRow, makeButton;
};
