#pragma once
#include "features/market/ui/ExchangeSlotItems.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;

enum class ExchangeItemSlotEvent : int { Clicked = 0, BookMarkClicked = 1 };

/// A row in a list of groups or offers.
class ExchangeItemSlot : public Component {
public:
    Ref<SceneObject> slotPos, tokenPrice, minMaxPanel;
    Ref<CustomTextMesh> upperLeftText, upperRightText, middleLeftText, middleRightText, lowerLeftText, lowerRightText,
        priceText, minMaxText;
    Ref<Kit2dSprite> middleRightIcon, priceIcon, bookmarkButtonIcon;
    Ref<CommonButton> bookmarkButton;

    using Handler = std::function<void(ExchangeItemSlotEvent)>;
    void Show(const IGroupSlotItem& group, Handler handler);
    void Show(const IProductSlotItem& offer, Handler handler);
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void ShowItem(const IExchageUISlotItem& item, Handler handler);
    void OnClick();
    void OnBookMarkClick();
    Ref<CommonSlot> slot;
    Handler eventHandler;
};

/// The data of a row of groups or offers, for a list that reuses its rows.
struct ExchangeRow {
    std::shared_ptr<IGroupSlotItem> group; // either `group` or `offer` is set
    std::shared_ptr<IProductSlotItem> offer;
    ExchangeItemSlot::Handler handler;
};
class ExchangeRowView : public ExchangeItemSlot, public IWrapContentChild<ExchangeRow> {
public:
    void SetData(const ExchangeRow& row) override;
};
