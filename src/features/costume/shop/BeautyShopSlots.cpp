/*
 * Draws goods of the beauty shop, either as a bare slot for something being tried on or as a list
 * row with price, tags and buttons. Init stores the goods and the click callback and then calls
 * the virtual SetDisplayData, where each subclass first runs the base version and then adds its
 * own parts. Clicks travel the other way, from the common slot or a row's button to the stored
 * callback, which receives the goods. A list row must be given goods by Init before InitBtnEvent
 * is called.
 */
#include "features/costume/shop/BeautyShopSlots.h"

#include "features/costume/CostumeTexts.h"
#include "features/costume/shop/BeautyGoods.h"
#include "features/costume/shop/BeautyShopTabs.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(BeautyShopNEquipSlot);
COMPONENT(BeautyShopNListSlot);

// Shared by all slots.

void BeautyShopNSlot::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("slotWidth", slotWidth);
    f.Action("OnClickSlot", &BeautyShopNSlot::OnClickSlot);
}

void BeautyShopNSlot::Init(const CashShopData* goods, OnClick click) {
    data = goods;
    onClick = std::move(click);
    SetDisplayData();
}

// Also runs for an empty slot: the common slot is set up with null and then hidden, so that
// earlier goods don't stay visible.
void BeautyShopNSlot::SetDisplayData() {
    SlotIn(slot, slotPos).Init(data, CommonSlot::OnSlot(Bound(this, [this](Ref<CommonSlot>) { OnClickSlot(); })));
    slot->FitTo(slotWidth);
    slot->SetActive(data != nullptr);
}

void BeautyShopNSlot::OnClickSlot() {
    const OnClick click = onClick; // copied, since the callback may reuse this slot
    // An empty slot, or one without a callback, ignores the click.
    if (const CashShopData* goods = data; goods && click) click(*goods);
}

void BeautyShopNSlot::OnDestroy() { ReleaseSlot(slot); }

// Slots of goods being tried on.

void BeautyShopNEquipSlot::NameFields(Fields& f) {
    BeautyShopNSlot::NameFields(f);
    f.Optional("close", close);
}

void BeautyShopNEquipSlot::SetDisplayData() {
    BeautyShopNSlot::SetDisplayData();
    if (close) close->Object().SetActive(data != nullptr);
}

// Rows of the list.

void BeautyShopNListSlot::NameFields(Fields& f) {
    BeautyShopNSlot::NameFields(f);
    f("itemPriceBox", itemPriceBox);
    f("setOnlyObj", setOnlyObj);
    f("notForSale", notForSale);
    f("itemName", itemName);
    f("itemPrice", itemPrice);
    f("d_DayText", d_DayText);
    f("itemPriceIcon", itemPriceIcon);
    f("selectEdgeSprite", selectEdgeSprite);
    f("selectBackSprite", selectBackSprite);
    f("viewBtn", viewBtn);
    f("setBtn", setBtn);
    f("infoBtn", infoBtn);
    f("hotTag", hotTag);
    f("newTag", newTag);
    f("saleTag", saleTag);
    f.Optional("ownedTag", ownedTag);
}

// The row must hold goods by now, since the states of the buttons are taken from them.
void BeautyShopNListSlot::InitBtnEvent(Buttons events) {
    buttons = std::move(events);
    // Takes a pointer to the member instead of the callback itself, so that each click looks up
    // what `buttons` holds at that moment.
    const auto run = [this](OnClick Buttons::*event) {
        return [this, event] {
            const OnClick click = buttons.*event;
            if (data && click) click(*data);
        };
    };
    viewBtn->Init(this, run(&Buttons::view));
    setBtn->Init(this, run(&Buttons::set));
    infoBtn->Init(this, run(&Buttons::info));
    setBtn->SetActive(IsCostume(*data));
    // For example, a hair style shows neither the set nor the info button, while a costume that
    // isn't a set item shows the set button blocked.
    setBtn->SetBlock(IsCostume(*data) && !data->IsSetItem());
    infoBtn->SetActive(buttons.info && IsCostume(*data));
    SetViewBtn();
}

/// Whether the hero owns the costume, or already has that look. Motions aren't checked, since they leave the list when
/// bought.
static bool HasAlready(const CashShopData& goods) {
    if (IsCostume(goods)) return OwnData().CharItemInfo.GetUserItem(goods.drop_list_id) != nullptr;
    const ShopTabType tab{goods.shop_tab};
    if (tab != ShopTabType::BeautyShop_Face && tab != ShopTabType::BeautyShop_Dying) return false;
    using enum BeautyShopNCosmeticWindow::eCosmeticType;
    // For costumes drop_list_id is looked up as an item, but here it is the kind of look, and
    // drop_value is the look itself. With drop_list_id 2 and drop_value 7, the result is true when
    // Hair() is 7. Kinds outside the enum fall through to false.
    switch (BeautyShopNCosmeticWindow::eCosmeticType{goods.drop_list_id}) {
    case FACE: return OwnData().Face() == goods.drop_value;
    case HAIR: return OwnData().Hair() == goods.drop_value;
    case HAIR_COLOR: return OwnData().Hair_color() == goods.drop_value;
    }
    return false;
}

void BeautyShopNListSlot::SetDisplayData() {
    BeautyShopNSlot::SetDisplayData();
    if (!data) return;
    ShowTags();
    if (ownedTag) ownedTag->SetActive(HasAlready(*data));
    const std::string left = TimeLeft();
    d_DayText->SetText(left);
    d_DayText->Object().SetActive(!left.empty());
    itemName->SetText(cText::GetText(data->goods_explain_id));
    ShowPrice();
    setOnlyObj->SetActive(SoldOnlyInSet(*data));
    // Reads the states set by ShowPrice and by the line before, so it must come after both. It
    // shows only if there is neither a price nor the hint about sets.
    notForSale->SetActive(!itemPriceBox->ActiveSelf() && !setOnlyObj->ActiveSelf());
    // A refresh clears the mark, so a selected row has to be marked again afterwards. `playing` is
    // kept.
    SetSelect(false);
}

void BeautyShopNListSlot::ShowTags() {
    // `state` holds bit flags: 5 shows both the hot and the new tag, 1 only the hot one.
    hotTag->SetActive(data->state & 1);
    newTag->SetActive(data->state & 4);
    saleTag->SetActive(false);
}

std::string BeautyShopNListSlot::TimeLeft() const {
    constexpr int costumeThatIsSold = 2, tooManyDays = 356;
    // The condition covers both tests before the question mark: a costume with another `visable`
    // gets an empty text, which hides the label, while all other goods get their remaining time.
    return IsCostume(*data) && data->visable != costumeThatIsSold ? "" : SaleTimeLeft(*data, tooManyDays);
}

void BeautyShopNListSlot::ShowPrice() {
    const bool isFree = Project::currentType() == ProjectType::Halden_Japan && data->pay < 1;
    itemPrice->SetText(isFree ? cText::GetText(PurchaseTexts::FreeDiamonds) : Format("{0:n0}", data->pay));
    // Without an icon name the previous sprite stays.
    if (const std::string icon = BeautyCurrencyIcon(data->payType()); !icon.empty()) itemPriceIcon->SetSprite(icon);
    // Only costumes can lose their price box; SetDisplayData derives the "not for sale" note from
    // this.
    itemPriceBox->SetActive(!IsCostume(*data) || data->CanBuyCostume());
}

void BeautyShopNListSlot::SetSelect(bool on) {
    selected = on;
    selectBackSprite->SetSprite(on ? "c_window_1" : "c_window_35");
    selectEdgeSprite->SetActive(on);
    SetViewBtn();
}

void BeautyShopNListSlot::SetPreViewPlaying(bool on) {
    playing = on;
    SetViewBtn();
}

// Motions are lit while their preview plays, whether selected or not. Costumes are never lit and
// lead to the details. Faces and hair switch between trying on and taking off, following
// `selected`.
void BeautyShopNListSlot::SetViewBtn() {
    constexpr int previewText = 262222, detailText = 263593;
    if (!data) return;
    if (ShopTabType{data->shop_tab} == ShopTabType::BeautyShop_SocialMotion) SetViewBtn(playing, previewText);
    else if (IsCostume(*data)) SetViewBtn(false, detailText);
    else SetViewBtn(selected, selected ? CostumeTexts::TakeOff : CostumeTexts::TryOn);
}

void BeautyShopNListSlot::SetViewBtn(bool lit, int textId) {
    viewBtn->SetBackground(lit ? "c_btn_15" : "c_btn_13");
    viewBtn->SetText(textId);
}
