/*
 * Lets a player manage their own market offers on one page and look through sold things in a
 * second list. Both lists hand their entries to rows through IWrapContentHelper: a row implements
 * SetData and shows the entry it is given. A listing row receives its cancel action together with
 * its data, so it needs no link to the page. The page itself is a state of ExchangeUIView and is
 * driven through OnEnterState, OnExitState and ShowRegisteredItems.
 */
#pragma once
#include "features/market/listing/MarketListing.h"
#include "features/market/ui/ExchangeUI.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class Kit2dUIScrollableArea;

/// One of the player's listings, and the action of its cancel button.
struct ExchangeUIRegisteredItem {
    MyProductData data;
    // Travels with the data, so that whoever fills the list decides what cancelling does; calling
    // it while empty would throw std::bad_function_call.
    std::function<void()> onCancel;
};
class ExchangeUIRegisteredItemSlot : public Component, public IWrapContentChild<ExchangeUIRegisteredItem> {
public:
    void SetData(const ExchangeUIRegisteredItem& entry) override;
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    static constexpr float Second = 1;
    void ShowState();
    std::string GetSellingStateText() const;
    void OnClickCancelButton();
    Ref<SceneObject> slotPos, cancelButton;
    Ref<CustomTextMesh> nameText, priceText, stateText;
    Ref<Kit2dSprite> priceIcon;
    Ref<CommonSlot> slot;
    // Value-initialised, so that it is defined even before the first SetData.
    E_SELL_STATUS status{};
    DateTime expiringTime;
    float nextCheck = Second;
    std::function<void()> cancelReqEventHandler;
};

/// The market's second page: the player's listings at the top, and things that could be sold below.
class ExchangeUIViewRegist : public Component, public ExchangeUIView::ViewState {
public:
    void OnEnterState() override;
    void OnExitState() override;
    void ShowRegisteredItems(const std::vector<MyProductData>& listed) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    // Counted from 0 as int, so Item is 0, Pet 1 and Furniture 2; turning an int tab into this
    // type takes a cast.
    enum ShowingItemType : int { Item, Pet, Furniture };
    using Things = std::vector<std::shared_ptr<ExchangableItem>>;

    void SetUp();
    void OnChange(int tab);
    void ShowListed(const std::vector<MyProductData>& listed);
    void UpdateList();
    void ShowThings(const Things& things);
    void ShowDetail(std::shared_ptr<ExchangableItem> thing);
    void Sell(std::shared_ptr<ExchangableItem> thing);
    void RequestDeregist(const MyProductData& data);

    Ref<ExchangeUI> ui;
    Ref<WrapContent> registered;
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<Kit2dUIToggleButtonGroup> tab;
    Ref<CustomTextMesh> itemCountText;
    Ref<SceneObject> commonDetailPos;
    IWrapContentHelper<ExchangeUIRegisteredItemSlot, ExchangeUIRegisteredItem> rows;
    std::vector<Ref<CommonSlot>> slots;
    // Being optional, it keeps "no reply yet" apart from a reply of 0 listings.
    std::optional<int> nowRegisteredItemCount; // empty until the server has replied
    ShowingItemType curType = Item;
    MarketListing listing;
};

/// A row for something that was sold.
class ExchangeUISettledItemListItem : public Component, public IWrapContentChild<MyProductData> {
public:
    Ref<CustomTextMesh> text, priceText;
    Ref<Kit2dSprite> priceIcon;
    void SetData(const MyProductData& data) override;
    void NameFields(Fields& f) override;
};
/// The list of sold things, in front of the current page.
class ExchangeUISettledItemListShower : public Component {
public:
    // Set from outside; a std::function that was left empty has to be tested before it is called.
    std::function<void()> onHide, onScrollEnd;
    void Show();
    void ShowItems(const std::vector<MyProductData>& sold);
    void Hide();
    void NameFields(Fields& f) override;

private:
    Ref<WrapContent> scroll;
    IWrapContentHelper<ExchangeUISettledItemListItem, MyProductData> helper;
};
