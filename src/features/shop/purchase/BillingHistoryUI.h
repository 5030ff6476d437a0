/*
 * Declares the popup that lists an account's payments, together with its item and its slot.
 * Payments arrive through the pager, become BillingHistoryItem values and reach the slots through
 * the list helper. The pager, the helper and the back action are set in SetScreen, so the window
 * has to be opened before they can be used.
 */
#pragma once
#include "engine/DateTime.h"
#include "ground/core/util/Pager.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class Kit2dSlicedSprite;

/// A payment with real money.
struct BillingHistoryItem {
    std::string CharacterName, ProductTitle;
    DateTime TimeStamp;
    // Assigned after sorting and used to pick the slot's background; the value from loading stays
    // 0.
    int Row = 0; // index in the list
};

class BillingHistorySlot : public Component, public IWrapContentChild<BillingHistoryItem> {
public:
    Ref<CustomTextMesh> _titleText, _characterNameText, _timeStampText;
    Ref<Kit2dSlicedSprite> _backgroundSprite;
    void SetData(const BillingHistoryItem& item) override;
    void NameFields(Fields& f) override;
};

/// The account's payments, newest first. Scrolling to the end loads more.
class BillingHistoryUI : public OrvaneUIPopup {
public:
    Ref<WrapContent> _wrapContent;
    Ref<SceneObject> _emptyText;
    static Ref<OrvaneUIControl> Open(std::function<void()> onBack); // additional action of the back button
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void GoBack();
    // Takes the complete list, not just the new page, and replaces what is shown.
    void SetBillingHistoryItems(std::vector<BillingHistoryItem> items);
    Observable<Page<BillingHistoryItem>> GetBillingHistoryItemStream(int page);
    RequestGuard guard;
    // Null until SetScreen runs; each opening creates a new one and so starts again with no pages
    // loaded.
    std::unique_ptr<Pager<BillingHistoryItem>> _pager;
    // May be empty, in which case going back just closes the window.
    std::function<void()> _backButtonAction;
    IWrapContentHelper<BillingHistorySlot, BillingHistoryItem> helper;
};
