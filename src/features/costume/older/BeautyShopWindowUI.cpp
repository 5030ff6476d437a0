/*
 * Adapts the shared beauty shop tabs and rows, mostly by overriding steps that their base classes
 * provide. The tabs fill their lists first, and the cosmetic and motion tabs then remove goods
 * that should not be offered. The costume tab hands its rows three callbacks through GetButtons
 * and prices the costumes tried on with PlainTotalOf. Its BuyEvent chains the notice about a full
 * bag, the offer to wear the costumes and BuyEndEvent, in that order. The cosmetic lists depend on
 * the hero's present look, so they are rebuilt after a purchase.
 */
#include "features/costume/older/BeautyShopWindowUI.h"

#include "features/costume/CostumeTexts.h"
#include "features/costume/shop/BeautyTill.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/account/Balance.h"
#include "user/character/CostumePart.h"
#include "user/goods/Letters.h"
#include "user/items/CanWear.h"
#include "user/items/UserItemData.h"

COMPONENT(BeautyShopWindowUI);
COMPONENT(BeautyShopItemSlot);
COMPONENT(BeautyShopBuyPopup);
COMPONENT(BeautyShop_CostumeInventory);
COMPONENT(BeautyShop_CosmeticInventory);
COMPONENT(BeautyShop_SocialInventory);

void BeautyShopWindowUI::SetScreen(const OpenRequest&) {
    BeautyShopNUI::SetScreen(nullptr); // always opens with the costumes
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::BeautyShop, false);
}

// A row.

void BeautyShopItemSlot::ShowTags() {
    // The tags exclude each other: a sale hides the new tag, and either of them hides the hot tag.
    // For example, sale 0 with state 5 has both bits set, but shows just the new tag.
    const bool isSale = Data()->sale >= 1, isNew = !isSale && Data()->state & 4;
    saleTag->SetActive(isSale);
    newTag->SetActive(isNew);
    hotTag->SetActive(!isSale && !isNew && Data()->state & 1);
}

// A sale that still runs for 365 days or more gets no text.
std::string BeautyShopItemSlot::TimeLeft() const { return SaleTimeLeft(*Data(), 365); }

void BeautyShopItemSlot::SetViewBtn() {
    // Rows without data must stop here, since IsCostume needs the goods. Other goods keep the base
    // button.
    if (!Data() || !IsCostume(*Data())) return BeautyShopNListSlot::SetViewBtn();
    BeautyShopNListSlot::SetViewBtn(isSelect(), isSelect() ? CostumeTexts::TakeOff : CostumeTexts::TryOn);
}

std::string InfoOf(const ItemGameData& costume) {
    constexpr int forText = 263130;
    std::string text =
        FilledText(forText, {{"{job_name}", Constants::GetItemJobText(static_cast<int>(costume.m_eJobBaseType))}});
    // GetButtons fills this gap with jobWarningIcon after the same CanWearItem check. Both checks
    // must agree, or the gap stays empty or the icon covers text.
    text += CommonUtil::CanWearItem(costume.m_eJobBaseType) ? "\n" : "[t]  　[/t]\n"; // space for the warning icon
    const int count = costume.m_nItemRandOptionCount;
    // Without random options there is no group to list, so the text ends here.
    if (count == 0) return text + cText::GetText(ThingTexts::None);
    text += Format("{0} {1}", cText::GetText(count == 1 ? ImproveTexts::EachPieceGets : ImproveTexts::SomeOfThese),
                   Format(cText::GetText(ImproveTexts::SureOptions), count));
    for (const auto& row : BuffDataManager::Instance()->GetItemRandOptionGroup(costume.m_nItemRandOptionId))
        text += Format("\n[F70FF70F]{0}[/c]", BuffDataManager::Instance()->GetOptionData(row.option_id)->desc);
    return text;
}

// Confirmation.

void BeautyShopBuyPopup::NameFields(Fields& f) {
    BeautyShopNBuyPopup::NameFields(f);
    f("setEffectText", setEffectText);
}

void BeautyShopBuyPopup::SetDisplayData(const BeautyGoods& goods) {
    // The first product decides for all of them, so goods must not be empty, nor mix costumes with
    // other goods.
    const ItemGameData* costume = IsCostume(*goods[0]) ? CostumeOf(*goods[0]) : nullptr;
    // For costumes this is the default, which stays unless the whole set is found below. Other
    // goods get an empty text.
    setEffectText->SetText(costume ? cText::GetText(ThingTexts::None) : "");
    if (!costume || costume->m_nSetTableId == 0) return;
    const auto effects = BuffDataManager::Instance()->GetSetTableData(costume->m_nSetTableId);
    const auto& pieces = ItemDataManager::Instance()->GetItemListBySetID(costume->m_nSetTableId);
    // Every item listed for the set must be among the goods, matched by item id. With two items
    // out of three, the default text stays.
    const bool hasAll = std::ranges::all_of(pieces, [&](const ItemGameData* piece) {
        return std::ranges::count(goods, piece->m_nId, &CashShopData::drop_list_id) > 0;
    });
    if (hasAll && effects.begin() != effects.end()) setEffectText->SetText(effects.begin()->set_name);
}

bool BeautyShopBuyPopup::CanPay() const { return HasEnough(PayType::DIA, Price); }

// Costumes.

BeautyTotal PlainTotalOf(const BeautyGoods& goods) {
    BeautyTotal total;
    // SoldOf drops what can't be bought now, so it counts in neither sum. If costumes cost 300 and
    // 200 and the second isn't sold, full and price are both 300. The sale fields keep their
    // defaults, which means no discount.
    for (const CashShopData* each : SoldOf(goods)) total.full += each->pay;
    total.price = total.full;
    return total;
}

BeautyShopNWindow::Pose BeautyShop_CostumeInventory::PoseOfFigure() const {
    constexpr float roomForHat = 0.8f;
    return {Constants::uiCharBuildScale_BeautyShop_CostumeInventory * roomForHat, 0, false};
}

void BeautyShop_CostumeInventory::InitData() {
    BeautyGoods goods = GoodsOf(static_cast<int>(ShopTabType::BeautyShop_Costume), CommonUtil::CanWearItem);
    SortByOrder(goods);
    SplitByPart(goods);
    till->SetBuyIcon(PayType::DIA);
}

void BeautyShop_CostumeInventory::PutOn(const CostumePart& part, const ItemGameData& costume) {
    // The look comes from m_nItemAppear, which is separate from the item's id.
    part.Wear(shop.figure->Wearer(), {costume.m_nItemAppear, 0});
}

BeautyShopNListSlot::Buttons BeautyShop_CostumeInventory::GetButtons() {
    return {.view = Bound(this, [this](const CashShopData& goods) { OnClickListSlot(goods); }),
            .set = Bound(this, [this](const CashShopData& goods) { OnClickItemSetBtn(goods); }),
            .info = Bound(this, [this](const CashShopData& goods) {
                using Anchor = SimpleDescribedUI::ShowingAnchor;
                // Finds the row by the address of its goods, because the callback gets the goods
                // and not the row. The tooltip needs the row's position, so nothing opens if no
                // row shows them.
                const auto slot =
                    std::ranges::find(GetSlotList(), &goods, [](const auto& each) { return each->Data(); });
                const ItemGameData* costume = CostumeOf(goods);
                if (slot == GetSlotList().end() || !costume) return;
                const Vector3 inFront = (*slot)->Object().Position() - Vector3{0, 0, 10};
                const auto tooltip = SimpleDescribedUI::Instance();
                // The icon is a field of this tab and not of the tooltip, so the callback has to
                // hide it.
                tooltip->Show(InfoOf(*costume), inFront, Anchor::UpperRight, false,
                              Bound(this, [this] { jobWarningIcon->SetActive(false); }));
                if (CommonUtil::CanWearItem(costume->m_eJobBaseType)) return;
                jobWarningIcon->SetActive(true);
                // With a slot at z 0, the tooltip is at -10 and the icon at -55.
                jobWarningIcon->SetPosition(inFront - Vector3{0, 0, 45}); // in front of the tooltip's text
                tooltip->Object().GetInChildren<CustomTextMesh>()->MatchCommonButton(0, jobWarningIcon);
            })};
}

void BeautyShop_CostumeInventory::NameFields(Fields& f) {
    BeautyShopNCostumeWindow::NameFields(f);
    f("jobWarningIcon", jobWarningIcon);
}

/// Buys each costume separately. If the hero can wear all of them, the player can then put them on immediately.
void BeautyShop_CostumeInventory::BuyEvent(const BeautyGoods& goods, const BeautyTotal&) {
    purchase.BuyOneByOne(goods, [this](const BeautyPurchase::Result& result) {
        // The paid goods and the costumes are copied into the lambdas, because these can run after
        // the result is gone.
        const auto end = [this, paid = result.paid] { BuyEndEvent(paid); };
        const auto wear = [this, costumes = result.costumes, end] {
            // One costume that doesn't fit is enough to skip the offer. Gender 0 fits every hero,
            // other values must equal the hero's own.
            const bool fit = std::ranges::all_of(costumes, [](const auto& item) {
                const auto gender = item->m_Data->m_nItemGender;
                return CommonUtil::CanWearItem(item->m_Data->m_eJobBaseType) &&
                       (gender == 0 || gender == static_cast<int>(OwnData().Gender));
            });
            if (fit) wearing.Offer(costumes, end);
            else end();
        };
        // Costumes that went to the mail are reported first. The offer to wear the others is
        // passed along as the next step, so the two don't overlap.
        if (result.mailed > 0) TellOfFullBag(result.mailed, Bound(this, wear));
        else wear();
    });
}

void BeautyShop_CostumeInventory::OnClickReset() {
    // With nothing tried on there is nothing to take off, so just the sound is played.
    if (!TriedOn().empty()) return BeautyShopNCostumeWindow::OnClickReset();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_UNEQUIP);
}

// Faces and hair, except those that the hero already has.

void BeautyShop_CosmeticInventory::InitData() {
    BeautyShopNCosmeticWindow::InitData();
    // The order must match the indexes of dataArray: face, hair, hair colour. The loop reads one
    // entry here for each list, so dataArray can't have more than three.
    const int own[] = {OwnData().Face(), OwnData().Hair(), OwnData().Hair_color()};
    for (size_t kind = 0; kind < dataArray.size(); kind++) {
        // Hair 12, for example, removes the first product in dataArray[1] whose drop_value is 12.
        // If the shop doesn't sell the hero's look, the list stays as it is.
        const auto worn = std::ranges::find(dataArray[kind], own[kind], &CashShopData::drop_value);
        if (worn != dataArray[kind].end()) dataArray[kind].erase(worn);
    }
}

void BeautyShop_CosmeticInventory::BuyEndEvent(const BeautyGoods& paid) {
    for (BeautyGoods& kind : dataArray) kind.clear();
    // Must come before the base call, which then finds lists without the look just bought. The
    // look that it replaced is no longer filtered out.
    InitData(); // the hero's face or hair has changed
    BeautyShopNCosmeticWindow::BuyEndEvent(paid);
}

void BeautyShop_CosmeticInventory::OnClickReset() {
    // Without a price to pay, the tap does nothing.
    if (GetTotal().price >= 1) BeautyShopNCosmeticWindow::OnClickReset();
}

// Motions.

void BeautyShop_SocialInventory::UpdateSocialMotionData() {
    CashShopDataManager& products = *CashShopDataManager::Instance();
    // Has to run before the loop below, which reads the list that belongs to this data.
    products.CalcSocialMotionCashShopData();
    const auto anyJob = [](JobBaseType) { return true; };
    const BeautyGoods usable = GoodsOf(static_cast<int>(ShopTabType::BeautyShop_SocialMotion), anyJob);
    for (const auto& [kind, goods] : products.g_SocialMotionCashShopDataList) {
        // The goods are copied, so the filter below doesn't touch the shared shop data. The kind
        // is the index into dataArray, and at() throws if it is too large. A kind missing from the
        // map keeps its former list.
        BeautyGoods& list = dataArray.at(static_cast<size_t>(kind)) = goods;
        std::erase_if(list,
                      [&](const CashShopData* each) { return !IsForSale(*each) || !std::ranges::count(usable, each); });
    }
}
