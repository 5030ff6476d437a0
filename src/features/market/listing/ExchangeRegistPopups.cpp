/*
 * Runs the two popups that lead to a listing. The first takes a count and a price through one
 * shared number pad, which writes into Count or Price, and Show redraws the texts and the button
 * after each change. The second shows the agreed numbers with the fee and the duration. SetScreen
 * must come first, as it stores the request that the other handlers read. Each popup answers
 * through a callback from its request, called after the popup has closed.
 */
#include "features/market/listing/ExchangeRegistPopups.h"

#include "engine/Fields.h"
#include "features/market/MarketCurrency.h"
#include "features/market/data/ExchangableItem.h"
#include "game/Window.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/controls/QuantityPickers.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ExchangeUIRegistSettingPopup);
COMPONENT(ExchangeUIRegistPopup);

static constexpr int ChooseText = 106085, NoCountText = 263419, NoPriceText = 263420, TooDearText = 263421,
                     DurationText = 263410, FeeText = 263411;
// The largest 32-bit signed integer. A total that reaches it is refused, so 2147483646 is the most
// that can be asked.
static constexpr int64_t TooMuch = 2147483647;

static std::string Number(int64_t value) { return Format("{0:n0}", value); }

static void ShowCurrency(const std::vector<Ref<Kit2dSprite>>& icons) {
    for (const auto& icon : icons) PriceButton::ShowIcon(*icon, *MarketCurrency::UsingPriceTokenType());
}

// Number and price.

void ExchangeUIRegistSettingPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("slotPos", slotPos);
    f("feeRoot", feeRoot);
    f("nameText", nameText);
    f("countText", countText);
    f("priceText", priceText);
    f("totalPriceText", totalPriceText);
    f("feeText", feeText);
    f("maxPrice", maxPrice);
    f("minPrice", minPrice);
    f("priceIcons", priceIcons);
    f("registButton", registButton);
    f("numberPad", numberPad);
    f.Action("PickCount", &ExchangeUIRegistSettingPopup::OpenCountPad);
    f.Action("PickPrice", &ExchangeUIRegistSettingPopup::OpenPricePad);
    f.Action("Regist", &ExchangeUIRegistSettingPopup::OnClickRegistButton);
}

void ExchangeUIRegistSettingPopup::SetScreen(const OpenRequest& data) {
    request = std::dynamic_pointer_cast<ExchangeRegistSetting>(data);
    if (!request) throw ArgumentError("a listing wants an ExchangeRegistSetting", "data");
    const ExchangableItem& thing = *request->thing;
    const int fee = BasisType::MARKET_ELLY_FEES->GetInt();
    SlotIn(slot, slotPos).Init(CommonSlot::Showable(request->thing));
    ShowCurrency(priceIcons);
    nameText->SetText(thing.Name);
    maxPrice->SetText(Number(thing.MaxPrice));
    minPrice->SetText(Number(thing.MinPrice));
    feeRoot->SetActive(fee > 0);
    feeText->SetText(Number(fee));
    // A single thing needs no choice: MaxCount 0 or 1 gives a count of 1. With 50 it starts at 0,
    // which blocks the button until the player picks.
    Count = thing.MaxCount < 2 ? 1 : 0;
    Price = 0;
    // A pad left active would make OpenNumberPad return at once.
    numberPad->Object().SetActive(false);
    Show();
}

void ExchangeUIRegistSettingPopup::Show() {
    // Widened before multiplying: 50,000 pieces at 50,000 make 2,500,000,000, too much for an int.
    const int64_t total = int64_t{Count} * Price;
    const auto shown = [](int value) { return value > 0 ? Number(value) : cText::GetText(ChooseText); };
    countText->SetText(shown(Count));
    priceText->SetText(shown(Price));
    totalPriceText->SetText(total < TooMuch ? Number(total) : "[f00ff00f]" + Number(total) + "[/c]");
    registButton->SetBlockDisplay(Price < 1 || Count < 1 || total >= TooMuch);
}

void ExchangeUIRegistSettingPopup::OpenCountPad() {
    // With MaxCount 0 there is no number to choose, and Count stays 1.
    if (request->thing->MaxCount > 0)
        OpenNumberPad(Count, 1, request->thing->MaxCount, &ExchangeUIRegistSettingPopup::Count);
}

void ExchangeUIRegistSettingPopup::OpenPricePad() {
    // Price 0 means not chosen, so the pad starts at 1 even if MinPrice is 0.
    OpenNumberPad(Price, std::max(request->thing->MinPrice, 1), request->thing->MaxPrice,
                  &ExchangeUIRegistSettingPopup::Price);
}

void ExchangeUIRegistSettingPopup::OpenNumberPad(int value, int min, int max, int ExchangeUIRegistSettingPopup::*into) {
    // While the pad is open, its handler and target must not be swapped for those of the other
    // field.
    if (numberPad->Object().ActiveSelf()) return;
    numberPad->Init([=, this](NumberPadUI::Event event, const std::any& picked) {
        // The value is read only on Ok; other events just close the pad.
        if (event == NumberPadUI::Event::Ok) this->*into = std::any_cast<int>(picked);
        HideNumberPad();
    });
    numberPad->Object().SetActive(true);
    numberPad->Show(value, min, max);
}

void ExchangeUIRegistSettingPopup::HideNumberPad() {
    numberPad->Object().SetActive(false);
    Show();
}

void ExchangeUIRegistSettingPopup::OnClickRegistButton() {
    // The first unmet condition picks the message, and 0 means that none is unmet. These are the
    // same tests that block the button in Show.
    const int missing = Count < 1                           ? NoCountText
                        : Price < 1                         ? NoPriceText
                        : int64_t{Count} * Price >= TooMuch ? TooDearText
                                                            : 0;
    if (missing) return OrvaneUIManager::YesPopup(missing);
    // Copied first, so that the call after Close doesn't need the popup to be alive.
    const auto done = request->registReqEventHandler;
    const int count = Count, price = Price;
    Close();
    done(count, price);
}

void ExchangeUIRegistSettingPopup::OnDestroy() {
    ReleaseSlot(slot);
    OrvaneUIPopup::OnDestroy();
}

// Confirmation.

void ExchangeUIRegistPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("slotPos", slotPos);
    f("nameText", nameText);
    f("countText", countText);
    f("totalPriceText", totalPriceText);
    f("durationText", durationText);
    f("feeText", feeText);
    f("priceIcons", priceIcons);
    f.Action("Cancel", &ExchangeUIRegistPopup::OnCloseReq);
    f.Action("Regist", &ExchangeUIRegistPopup::RequestRegist);
}

void ExchangeUIRegistPopup::SetScreen(const OpenRequest& data) {
    request = std::dynamic_pointer_cast<ExchangeRegist>(data);
    if (!request) throw ArgumentError("a listing wants an ExchangeRegist", "data");
    // The live time is in milliseconds, so 172,800,000 gives 48 hours. The fee is in tenths, so 50
    // gives 5. Both divisions drop the remainder.
    constexpr int hour = 3'600'000, tenths = 10;
    const ExchangableItem& thing = *request->thing;
    // `item` is read without a check here, so a thing with a MaxCount above 0 must have one.
    if (thing.MaxCount > 0) SlotIn(slot, slotPos).Init(thing.item->m_Data, request->count, false); // a part of the stack
    else SlotIn(slot, slotPos).Init(CommonSlot::Showable(request->thing));
    ShowCurrency(priceIcons);
    nameText->SetText(thing.Name);
    countText->SetText(std::to_string(request->count));
    totalPriceText->SetText(Number(int64_t{request->pricePerEach} * request->count));
    durationText->SetText(FilledText(DurationText, {{"{hour}", BasisType::MARKET_LIVE_TIME->GetInt() / hour}}));
    feeText->SetText(FilledText(FeeText, {{"{value}", BasisType::MARKET_CAL_FEES->GetInt() / tenths}}));
}

void ExchangeUIRegistPopup::OnCloseReq() {
    const auto cancelled = request->onUserReqClose;
    Close();
    // This callback may be empty, unlike the one in RequestRegist, which is called unchecked.
    if (cancelled) cancelled();
}

void ExchangeUIRegistPopup::RequestRegist() {
    const auto agreed = request->registReqEventHandler;
    Close();
    agreed();
}

void ExchangeUIRegistPopup::OnDestroy() {
    ReleaseSlot(slot);
    OrvaneUIPopup::OnDestroy();
}
