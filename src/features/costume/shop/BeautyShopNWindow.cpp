#include "features/costume/shop/BeautyShopNWindow.h"

#include "features/costume/CostumeTexts.h"
#include "features/costume/shop/BeautyShopNBuyPopup.h"
#include "features/costume/shop/BeautyTill.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/TellBriefly.h"

void BeautyShopNWindow::NameFields(Fields& f) {
    f("slotMenuToggle", slotMenuToggle);
    list.NameFields(f, "slotScroll", "listSlotTemplate");
    f("equipRow", equipRow);
    f("till", till);
    f.Action("Reset", &BeautyShopNWindow::OnClickReset);
    f.Action("Buy", &BeautyShopNWindow::OnClickBuy);
}

void BeautyShopNWindow::Init(Shop shared) {
    shop = std::move(shared);
    equipSlot = equipRow->GetAllInChildren<BeautyShopNEquipSlot>(true);
    for (const auto& slot : equipSlot) slot->Init(nullptr);
    dataArray.assign(slotMenuToggle->ToggleBtns().size(), {});
    slotMenuToggle->OnChange.Add(this, [this](auto) {
        PoseFigure();
        RefreshSlotList();
        list.scrollArea->SetValue(0);
    });
    Follow(this, [] { return AccountDataManager::Instance()->Dia(); }, &BeautyShopNWindow::RefreshDisplayData);
    // Sales may end while the window is open.
    Follow(this, [] { return ServerTime().Ticks() / TimeSpan::PerMinute; }, &BeautyShopNWindow::RefreshSlotList);
    InitData();
}

void BeautyShopNWindow::ShowWindow() {
    Object().SetActive(true);
    PoseFigure();
    if (const auto& figure = shop.figure->Figure())
        figure->PlayAnimation(UICharacterBuildData::IdleAnimationKey, 0, WrapMode::Loop);
    RefreshSlotList();
    RefreshDisplayData();
}

void BeautyShopNWindow::PoseFigure() {
    const Pose pose = PoseOfFigure();
    shop.figure->Resize(pose.scale, pose.lift);
    if (const auto& figure = shop.figure->Figure()) figure->ShowWeapon(pose.showsWeapon);
}

// Goods.

static bool IsFor(const CashShopData& goods, const UserCharacterData& character) {
    return goods.gender == 0 || goods.gender == static_cast<int>(character.Gender);
}

BeautyGoods BeautyShopNWindow::GoodsOf(int shopTab, bool (*fitsJob)(JobBaseType)) {
    BeautyGoods fitting;
    for (const CashShopData& goods : CashShopDataManager::Instance()->GetCashShopDataList(shopTab))
        if (goods.visable != 0 && IsFor(goods, OwnData()) && fitsJob(JobBaseType{goods.job})) fitting.push_back(&goods);
    return fitting;
}

void BeautyShopNWindow::SortByOrder(BeautyGoods& goods) {
    std::ranges::stable_sort(goods, {}, &CashShopData::tab_order);
}

void BeautyShopNWindow::RefreshSlotList() {
    const int tab = slotMenuToggle->SelectedIndex();
    const bool hasGoods = tab >= 0 && tab < std::ssize(dataArray);
    list.Fill(hasGoods ? dataArray[static_cast<size_t>(tab)] : BeautyGoods(),
              [this](BeautyShopNListSlot& slot, const CashShopData* goods) {
                  slot.Init(goods, Bound(this, [this](const CashShopData& touched) { OnClickListSlot(touched); }));
                  slot.InitBtnEvent(GetButtons());
              });
    RefreshDisplayData();
    shop.refreshListEvent();
}

// Trying on.

const CashShopData* BeautyShopNWindow::InSlot(int slot) const {
    return equipSlot.at(static_cast<size_t>(slot))->Data();
}

BeautyGoods BeautyShopNWindow::TriedOn() const {
    BeautyGoods goods;
    for (const auto& slot : equipSlot)
        if (slot->Data()) goods.push_back(slot->Data());
    return goods;
}

void BeautyShopNWindow::FillEquipSlot(int slot, const CashShopData* goods) {
    equipSlot.at(static_cast<size_t>(slot))->Init(goods, [this](const CashShopData& held) { ChangeEquipSlot(held); });
    SetCharacterData(slot);
}

bool BeautyShopNWindow::ChangeEquipSlot(const CashShopData& goods) {
    const int slot = GetEquipSlotIndex(goods);
    if (slot < 0 || slot >= SlotCount()) return false;
    const CashShopData* held = InSlot(slot);
    const bool takesOff = IsOwnLook(goods) || (held && IsSame(*held, goods));
    FillEquipSlot(slot, takesOff ? nullptr : &goods);
    RefreshDisplayData();
    return true;
}

void BeautyShopNWindow::OnClickListSlot(const CashShopData& goods) {
    using enum E_SOUND_PLAY_CONDITION;
    if (!ChangeEquipSlot(goods) || !SoundsWhenTouched()) return;
    SoundManager::Instance()->PlayUISE(std::ranges::count(TriedOn(), &goods) > 0 ? UI_ITEM_EQUIP : UI_ITEM_UNEQUIP);
}

void BeautyShopNWindow::ResetEquipSlot() {
    for (int slot = 0; slot < SlotCount(); slot++) FillEquipSlot(slot, nullptr);
    if (const auto& figure = shop.figure->Figure())
        figure->PlayAnimation(UICharacterBuildData::IdleAnimationKey, 0, WrapMode::Loop);
    RefreshDisplayData();
}

void BeautyShopNWindow::OnClickReset() {
    ResetEquipSlot();
    TellBriefly(CostumeTexts::OwnThingsAgain);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_UNEQUIP);
}

// Prices.

bool BeautyShopNWindow::IsBuyBlocked(const BeautyTotal& total) const {
    return SoldOf(TriedOn()).empty() || AccountDataManager::Instance()->Dia() < total.price;
}

void BeautyShopNWindow::RefreshDisplayData() {
    const BeautyGoods worn = TriedOn();
    for (const auto& slot : GetSlotList()) slot->SetSelect(std::ranges::count(worn, slot->Data()) > 0);
    const BeautyTotal total = GetTotal();
    till->SetTotalPrice(total, IsBuyBlocked(total));
}

// Buying.

void BeautyShopNWindow::OnClickBuy() {
    const BeautyGoods goods = SoldOf(TriedOn());
    const BeautyTotal total = GetTotal();
    shop.buyPopup->Show(goods, total, Bound(this, [=, this] { BuyEvent(goods, total); }));
}

/// Removes the goods that were bought, so that they can't be ordered again; refused ones stay tried on.
void BeautyShopNWindow::BuyEndEvent(const BeautyGoods& paid) {
    if (paid.empty()) return;
    const auto isPaid = [&](const CashShopData* goods) { return std::ranges::count(paid, goods) > 0; };
    const bool isAllPaid = std::ranges::all_of(SoldOf(TriedOn()), isPaid);
    if (isAllPaid) ResetEquipSlot();
    for (int slot = 0; slot < SlotCount(); slot++)
        if (isPaid(InSlot(slot))) FillEquipSlot(slot, nullptr);
    RefreshSlotList();
    if (isAllPaid) TellBriefly(PurchaseTexts::Bought); // otherwise the reason for the refusal is shown
}
