#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/slots/lists/DetailItemListUIView.h"

class UserItemData;

class UseGrindingProtectUIView : public DetailItemListUIView<std::shared_ptr<UserItemData>> {
public:
    Ref<CustomTextMesh> ConditionText, ItemDescText;
    Ref<CommonSlot> CreateSlot(const std::shared_ptr<UserItemData>& ticket) override { return TakeItemSlot(ticket); }
    void ShowDesc(const std::shared_ptr<UserItemData>& ticket) override;
    void NameFields(Fields& f) override;
};

/// Lets the player choose one of the "items" as protection from breaking; "onClickUseButton" is an OnUse.
class UseGrindingProtectUI : public OrvaneUIPopup {
public:
    using Item = std::shared_ptr<UserItemData>;
    using OnUse = std::function<void(const Item& ticket)>;
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void UseProtectTicket();
    Ref<UseGrindingProtectUIView> view;
    OnUse onClickUseButton;
};
