#pragma once
#include "game/hud/IBFUI.h"
#include "user/badges/NewIcon.h"

#include <map>

class Kit2dUIItem;

/// Makes an object of the field's display a "new" mark that a ShortCutUI switches.
class ShortCutUINewIcon : public Component {
public:
    Ref<SceneObject> newIcon;
    E_SHORTCUT_ORDER_TYPE orderType{}, parentOrderType{}; // the parent counts it as a child
    void NameFields(Fields& f) override;
};

/// A row of four buttons (daily quests, items, pets, mail) that marks what is new and which bag is full.
class ShortCutUI : public Component, public IBFUI {
public:
    void Init(); // after the display's container stands
    void AddOrder(E_SHORTCUT_ORDER_TYPE kind) { Refresh(true, kind); }
    void OnMenuOpen(E_SHORTCUT_ORDER_TYPE kind) { Refresh(false, kind); }
    void Refresh(bool isNew, E_SHORTCUT_ORDER_TYPE kind); // a full bag is never new
    void RefreshInvenFullDisPlay();
    void UpdateShow(bool show) { Object().SetActive(show); }
    NewIcon& GetNewIcon(E_SHORTCUT_ORDER_TYPE kind); // an empty one, if there was none

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;
    void OnEnable() override { RefreshInvenFullDisPlay(); }

private:
    std::map<E_SHORTCUT_ORDER_TYPE, NewIcon> newIconDic;
    Ref<Kit2dUIItem> daily, btnItem, btnPet, btnMail;
    Ref<SceneObject> itemFull, petFull;
};
