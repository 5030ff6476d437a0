/*
 * Draws one row of a market list, either a group with a bookmark button or an offer with its
 * price. Both Show methods first let ShowItem fill the common part and store the handler, then
 * switch their own widgets on and the other kind's off. Clicks go to the stored handler.
 * ExchangeRowView can be given new data again and again by a list, so nothing may be left over
 * from the row before.
 */
#include "features/market/ui/ExchangeItemSlot.h"

#include "features/market/MarketCurrency.h"
#include "game/Window.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ExchangeRowView);

void ExchangeItemSlot::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("tokenPrice", tokenPrice);
    f("minMaxPanel", minMaxPanel);
    f("upperLeftText", upperLeftText);
    f("upperRightText", upperRightText);
    f("middleLeftText", middleLeftText);
    f("middleRightText", middleRightText);
    f("lowerLeftText", lowerLeftText);
    f("lowerRightText", lowerRightText);
    f("priceText", priceText);
    f("minMaxText", minMaxText);
    f("middleRightIcon", middleRightIcon);
    f("priceIcon", priceIcon);
    f("bookmarkButtonIcon", bookmarkButtonIcon);
    f("bookmarkButton", bookmarkButton);
    f.Action("OnClick", &ExchangeItemSlot::OnClick);
    f.Action("OnBookMarkClick", &ExchangeItemSlot::OnBookMarkClick);
}

void ExchangeItemSlot::ShowItem(const IExchageUISlotItem& item, Handler handler) {
    eventHandler = std::move(handler);
    SlotIn(slot, slotPos).Init(CommonSlot::Showable(item.slot));
    // Holds references into `item`, which is enough, as the table is used up within this call.
    const std::pair<Ref<CustomTextMesh>, const IExchageUISlotItem::Words&> texts[] = {
        {upperLeftText, item.upperLeft},     {upperRightText, item.upperRight}, {middleLeftText, item.middleLeft},
        {middleRightText, item.middleRight}, {lowerLeftText, item.lowerLeft},   {lowerRightText, item.lowerRight},
    };
    for (const auto& [mesh, words] : texts) {
        mesh->Object().SetActive(!words.text.empty());
        mesh->SetText(words.text);
        mesh->SetColor(words.color);
    }
    // Without a name the icon is hidden and keeps its old sprite.
    middleRightIcon->Object().SetActive(!item.middleRightIcon.empty());
    if (!item.middleRightIcon.empty()) middleRightIcon->SetSprite(item.middleRightIcon);
}

void ExchangeItemSlot::Show(const IGroupSlotItem& group, Handler handler) {
    ShowItem(group, std::move(handler));
    tokenPrice->SetActive(false);
    minMaxPanel->SetActive(false);
    bookmarkButton->Object().SetActive(true);
    bookmarkButtonIcon->SetSprite(group.groupData.isBookMarked ? "c_icon_111" : "c_icon_110");
}

void ExchangeItemSlot::Show(const IProductSlotItem& offer, Handler handler) {
    ShowItem(offer, std::move(handler));
    bookmarkButton->Object().SetActive(false);
    tokenPrice->SetActive(true);
    minMaxPanel->SetActive(true);
    priceText->SetText(Format("{0:n0}", offer.product->sellPrice));
    PriceButton::ShowIcon(*priceIcon, *MarketCurrency::UsingPriceTokenType());
    // A lowest price of 0 is shown as 1, so 0 and 5000 give "1 ~ 5,000".
    minMaxText->SetText(Format("{0:n0} ~ {1:n0}", std::max(offer.minPrice, 1), offer.maxPrice));
}

void ExchangeItemSlot::OnClick() {
    // A copy is called, because the handler may refill this row and so replace eventHandler while
    // it runs.
    if (const auto handler = eventHandler) handler(ExchangeItemSlotEvent::Clicked);
}
void ExchangeItemSlot::OnBookMarkClick() {
    if (const auto handler = eventHandler) handler(ExchangeItemSlotEvent::BookMarkClicked);
}
void ExchangeItemSlot::OnDestroy() { ReleaseSlot(slot); }

void ExchangeRowView::SetData(const ExchangeRow& row) {
    // `group` wins if set; otherwise `offer` is read unchecked and must be set.
    if (row.group) Show(*row.group, row.handler);
    else Show(*row.offer, row.handler);
}
