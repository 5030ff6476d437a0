#pragma once
#include "features/shop/group/GroupPurchaseInfo.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CountdownText;
class CustomTextMesh;
class CustomUIProgressBar;
class GiftSlots;
class PriceButton;

namespace GroupPurchase {
/// A product in the side list.
struct SideSlotData {
    std::string Text;
    bool IsFocus = false;
    std::function<void()> Action;
};
} // namespace GroupPurchase

class GroupPurchaseSideTemplate : public Component, public IWrapContentChild<GroupPurchase::SideSlotData> {
public:
    Ref<CustomTextMesh> text;
    Ref<SceneObject> focus;
    void SetData(const GroupPurchase::SideSlotData& data) override;
    void NameFields(Fields& f) override;

private:
    void Select();
    std::function<void()> action;
};

/// A discount step, shown as a mark on the bar.
class GroupPurchaseProgressPair : public Component {
public:
    Ref<CustomTextMesh> top, bottom;
    Ref<SceneObject> line; // the part of the bar between this step and the next one
    void Show(const GroupPurchase::DiscountPair& step, bool isCurrent, bool isLast);
    void NameFields(Fields& f) override;
};

/// The group purchase: the more all players buy of a product, the more of its price comes back by mail.
class GroupPurchaseUI : public OrvaneUIPopup {
public:
    bool showsRest = false; // set by the template: shows the remaining stock and a description instead of the steps
    Ref<SceneObject> mainRoot, emptyRoot;
    Ref<WrapContent> sideList;
    Ref<CountdownText> leftTime;
    Ref<GiftSlots> product;
    Ref<CustomTextMesh> productName, tradable, description, soldCount, myCount, payback;
    std::vector<Ref<GroupPurchaseProgressPair>> steps;
    Ref<CustomUIProgressBar> progress;
    Ref<PriceButton> buyButton;

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    using ProductInfo = GroupPurchase::ProductInfo;
    void TakeSeason(const Record& reply);
    void ShowWhetherOpen();
    void OnClickSideBtn(int index);
    void Refresh();
    void ShowCounts(const ProductInfo& shown);
    void ShowSteps(const ProductInfo& shown);
    void OnClickBuyBtn();
    void Buy(int index);
    GroupPurchase::SeasonInfo season;
    int curSelectedIndex = 0;
    IWrapContentHelper<GroupPurchaseSideTemplate, GroupPurchase::SideSlotData> sides;
    RequestGuard guard;
};
