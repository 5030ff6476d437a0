#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "user/slots/lists/SlotListUI.h"

struct CommonDetailEvent;
class UserItemSlot;

/// Lets the player select and use one of the random boxes in the bag.
class GachaTicketPopupUI : public OrvaneUIControl {
public:
    Ref<SlotListUI> slotListUI;
    void SetScreen(const OpenRequest&) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void OnClickSlot(const std::shared_ptr<UserItemSlot>& slot);
    void CommonDetailEventHandler(const CommonDetailEvent& event);
    void Deselect();
    std::shared_ptr<UserItemSlot> curSelectedSlot; // null if none is selected
};
