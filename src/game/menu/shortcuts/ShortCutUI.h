#pragma once
#include "game/hud/IBFUI.h"
#include "user/badges/NewIcon.h"

#include <map>

class Kit2dUIItem;

/// Marks an object in the HUD as a "new" badge that ShortCutUI shows and hides.
class ShortCutUINewIcon : public Component {
public:
    Ref<SceneObject> newIcon;
    // parentOrderType: a badge that is also shown while this one is
    E_SHORTCUT_ORDER_TYPE orderType{}, parentOrderType{};
    void NameFields(Fields& f) override;
};

/// A row of four buttons (daily quests, items, pets, mail) with badges for what is new, and marks for full bags.
class ShortCutUI : public Component, public IBFUI {
public:
    void Init(); // call after the HUD's container has been created
    void AddOrder(E_SHORTCUT_ORDER_TYPE kind) { Refresh(true, kind); }
    void OnMenuOpen(E_SHORTCUT_ORDER_TYPE kind) { Refresh(false, kind); }
    void Refresh(bool isNew, E_SHORTCUT_ORDER_TYPE kind); // a full bag never shows the "new" badge
    void RefreshInvenFullDisPlay();
    void UpdateShow(bool show) { Object().SetActive(show); }
    NewIcon& GetNewIcon(E_SHORTCUT_ORDER_TYPE kind); // creates an empty badge if there is none

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;
    void OnEnable() override { RefreshInvenFullDisPlay(); }

private:
    std::map<E_SHORTCUT_ORDER_TYPE, NewIcon> newIconDic;
    Ref<Kit2dUIItem> daily, btnItem, btnPet, btnMail;
    Ref<SceneObject> itemFull, petFull;
};
