#include "features/shop/cash/PurchasePopups.h"

#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "user/badges/InducingObject.h"
#include "user/services/WebViewPopup.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(PurchaseCheckPopup);
COMPONENT(PurchaseDetailPopupSlot);
COMPONENT(PurchaseDetailPopup);
COMPONENT(DiaDetailPopup);

using namespace TextLocalizerExtensions;

// Notice after a purchase.

void OpenPurchaseCheck(const std::string& goodName) {
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    const auto request = std::make_shared<CreateData>(UIControlType::PURCHASE_DETAIL_MAIL_POPUP);
    request->Put("GOOD_NAME", goodName);
    OrvaneUIManager::OpenUIControl(request);
}

void PurchaseCheckPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("goodsText", goodsText);
    f.Action("OnClickNextBtn", &PurchaseCheckPopup::OnClickNextBtn);
}

void PurchaseCheckPopup::SetScreen(const OpenRequest& data) {
    constexpr int paidText = 264046;
    const auto name = RequestAs<CreateData>(data).GetValue<std::string>("GOOD_NAME");
    goodsText->SetText(FilledText(paidText, {{"{good_name}", name}}));
}

void PurchaseCheckPopup::OnClickNextBtn() {
    Close();
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_MAIL);
}

// Confirmation.

PurchaseDetailPopupData::PurchaseDetailPopupData(std::string name, std::string price, std::vector<SlotData> goodsList,
                                                 std::function<void()> callback)
    : ScreenRequest(UIScreen::PURCHASE_DETAIL_POPUP), name(std::move(name)), price(std::move(price)),
      goodsList(std::move(goodsList)), callback(std::move(callback)) {}

void PurchaseDetailPopupSlot::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("bonusPanel", bonusPanel);
    f("titleText", titleText);
    f("countText", countText);
}

void PurchaseDetailPopupSlot::SetData(const PurchaseDetailPopupData::SlotData& data) {
    SlotIn(slot, slotPos).Init(std::optional(data.good));
    bonusPanel->SetActive(data.isBonus);
    titleText->SetText(CommonUtil::GetGiftDataToName(data.good));
    countText->SetText(Format("{0:n0}", data.good.item_count));
}

void PurchaseDetailPopupSlot::OnDestroy() { ReleaseSlot(slot); }

void PurchaseDetailPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("descText", descText);
    f("scroll", scroll);
    f("tradeLawURL", tradeLawURL);
    f("fundLawURL", fundLawURL);
    f.Action("Buy", &PurchaseDetailPopup::Buy);
    f.Action("OpenTradeLaw", &PurchaseDetailPopup::OpenTradeLaw);
    f.Action("OpenFundLaw", &PurchaseDetailPopup::OpenFundLaw);
}

void PurchaseDetailPopup::SetScreen(const OpenRequest& data) {
    constexpr int sureText = 269890;
    const auto& request = RequestAs<PurchaseDetailPopupData>(data);
    callback = request.callback;
    descText->SetText(FilledText(sureText, {{"{item_name}", request.name}, {"{count}", request.price}}));
    helper = scroll->ToHelper<PurchaseDetailPopupSlot, PurchaseDetailPopupData::SlotData>();
    helper->SetData(request.goodsList, true);
}

void PurchaseDetailPopup::Buy() {
    if (callback) callback();
}
void PurchaseDetailPopup::OpenTradeLaw() {
    WebViewPopup::Open(cText::GetText(PurchaseTexts::TermsOfSale), tradeLawURL);
}
void PurchaseDetailPopup::OpenFundLaw() {
    WebViewPopup::Open(cText::GetText(PurchaseTexts::TermsOfPayment), fundLawURL);
}

// Note about diamonds.

void DiaDetailPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("note", note);
    f("_freeDiaCount", _freeDiaCount);
    f("_paidDiaCount", _paidDiaCount);
}

void DiaDetailPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    const Vector3 place = note->Position();
    note->SetPosition({request.GetValue<Vector3>("UPPER_DIA_POSITION").x, place.y, place.z});
    _freeDiaCount->SetText(Format("{0:n0}", request.GetValue<int>("FREE_DIA_COUNT")));
    _paidDiaCount->SetText(Format("{0:n0}", request.GetValue<int>("PAID_DIA_COUNT")));
}
