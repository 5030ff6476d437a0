#include "game/Window.h"
#include "game/hud/placement/BFUIPlacement.h"
#include "ground/ui/framework/manager/UIControlType.h"

/// A HUD button that opens the event board. Currently the menu is used instead.
class EventButton : public InSlot<&BFUIPlacement::PlacementReference::eventButton> {
public:
    void OnStart() override {
        uiItem->OnClick.Add(this, [] { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EVENTBOARD); });
    }
    void NameFields(Fields& f) override { f("uiItem", uiItem); }

private:
    Ref<Kit2dUIItem> uiItem;
};

COMPONENT(EventButton);
