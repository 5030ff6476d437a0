#include "features/housing/windows/HousingShopUI.h"

#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/windows/HousingSlots.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/TimeWords.h"
#include "user/account/Balance.h"
#include "user/goods/Letters.h"
#include "user/house/FurnitureInvenData.h"
#include "user/house/HousingTexts.h"
#include "user/slots/BasicFurniture.h"

#include <set>

/// A row of the housing shop.
class HousingShopGoodsTemplate : public Component {
public:
    const HouseShopData* shopData = nullptr;
    void Init(const HouseShopData* goods, std::function<void(HousingShopGoodsTemplate&)> onClick);
    void Select(bool selected) { selectedMask->SetActive(selected); }
    void NameFields(Fields& f) override;

private:
    void Click() { onTemplateClicked(*this); }
    Ref<SceneObject> slotPos, selectedMask;
    Ref<Kit2dSprite> tag, token;
    Ref<CustomTextMesh> goodsName, priceValue;
    Ref<CommonSlot> commonSlot;
    std::function<void(HousingShopGoodsTemplate&)> onTemplateClicked;
};

COMPONENT(HousingShopGoodsTemplate);
COMPONENT(HousingShopUI);

static constexpr int TooLowText = 240141, BoughtByMailText = 240110, HouseByMailText = 263112, HouseBoughtText = 240137;
static constexpr int EndDateText = 262697, TypeText = 262696;

namespace {

/// The texts for a product in the tables; 0 if missing.
struct Texts {
    int name = 0, desc = 0, type = 0;
};
Texts TextsOf(const HouseShopData& goods) {
    const auto tables = HousingDataManager::Instance();
    const auto of = [](const auto* row, int type) {
        return row ? Texts{row->name_id, row->desc_id, type} : Texts{0, 0, type};
    };
    switch (goods.goods_type) {
    case HouseShopData::Furniture: {
        const FurniData* row = tables->GetFurniDataByID(goods.goods_index);
        return row ? Texts{row->furni_name_id, row->furni_desc_id, 262187} : Texts{0, 0, 262187};
    }
    case HouseShopData::Skin: return of(tables->GetHouseThemeDataByID(goods.goods_index), 262198);
    case HouseShopData::Background: return of(tables->GetHouseBGDataByID(goods.goods_index), 262169);
    case HouseShopData::TheHouse: return {240138, 240139, 262198};
    }
    return {};
}

} // namespace

// A row.

void HousingShopGoodsTemplate::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("selectedMask", selectedMask);
    f("tag", tag);
    f("token", token);
    f("goodsName", goodsName);
    f("priceValue", priceValue);
    f.Action("Click", &HousingShopGoodsTemplate::Click);
}

void HousingShopGoodsTemplate::Init(const HouseShopData* shown,
                                    std::function<void(HousingShopGoodsTemplate&)> onClick) {
    const HouseShopData& goods = *shown;
    shopData = shown;
    onTemplateClicked = std::move(onClick);
    Select(false);
    if (!commonSlot) commonSlot = SlotAt(slotPos);
    commonSlot->Init(std::make_shared<BasicHousingShop>(goods));
    const std::string name = cText::GetText(TextsOf(goods).name);
    goodsName->SetText(goods.IsSale() ? Format("{0} [3F2F3F2F]({1}% SALE)[/c]", name, goods.ui_sale) : name);
    const char* mark = goods.IsNew() ? "c_tag_4" : goods.IsHot() ? "c_tag_3" : goods.IsSale() ? "c_tag_5" : nullptr;
    tag->Object().SetActive(mark != nullptr);
    if (mark) tag->SetSprite(mark);
    PriceButton::ShowIcon(*token, goods.IsCash() ? *PayType::DIA : *PayType::ELLY);
    priceValue->SetText(Format("{0:n0}", goods.CaculatedPrice()));
}

// Shop.

void HousingShopUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("tab", tab);
    list.NameFields(f, "scroll", "goodsTemplate");
    f("emptyListNotice", emptyListNotice);
    f("descRoot", descRoot);
    f("slotPos", slotPos);
    f("goodsName", goodsName);
    f("goodsType", goodsType);
    f("dday", dday);
    f("decoPoint", decoPoint);
    f("desc", desc);
    f("buyButton", buyButton);
    f("ShopMidPos", ShopMidPos);
    f.Action("CloseDescription", &HousingShopUI::CloseDescShower);
}

void HousingShopUI::OnWake() {
    commonSlot = SlotAt(slotPos);
    buyButton->Init(this, &HousingShopUI::BuyGoods);
    tab->OnChange.Add(this, [this](auto&&) {
        if (isRegistered) OnTabChange();
    });
    emptyListNotice->SetActive(false);
    CloseDescShower();
}

/// Waits until the window is in its place, since a message shown earlier would be behind it.
void HousingShopUI::SetScreen(const OpenRequest&) { OnAfterUISorted.Add(this, &HousingShopUI::Show); }

void HousingShopUI::Show() {
    const auto account = AccountDataManager::Instance();
    if (account->AccountHouse->HasHouse()) {
        const auto shown = [this](const RequestGuard::Answer& answer) {
            if (answer) ShowGoodsOf(answer.reply);
        };
        return HouseCommands::OnRequestMyHouseSkinList(guard, shown);
    }
    if (OwnData().Level() < BasisType::HOUSE_BUY_LEVEL_LIMIT->GetInt())
        return OrvaneUIManager::YesPopup(TooLowText, Bound(this, [this] { Close(); }));
    tab->SetSelectedIndex(HousingTab);
    isRegistered = true;
    if (const HouseShopData* house = HousingDataManager::Instance()->GetHouseGoods()) ShowList({house});
}

void HousingShopUI::ShowGoodsOf(const Record& ownedSkins) {
    std::set<std::pair<int, int>> owned; // with type, since a skin and a background may have the same id
    if (ownedSkins->ContainsKey("1"))
        for (const auto& each : *ownedSkins->GetGSArray("1")) {
            const Record skin = each.GetGSObject();
            owned.emplace(skin->GetByte("1") == HouseShopData::Skin ? HouseShopData::Skin : HouseShopData::Background,
                          skin->GetShort("2"));
        }
    furnitureGoodsList.clear(), housingGoodsList.clear();
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    for (const HouseShopData* goods : HousingDataManager::Instance()->GetNowBuyableGoodsList(map ? map->MapIndex : 0)) {
        if (goods->goods_type == HouseShopData::Furniture) furnitureGoodsList.push_back(goods);
        else if (!owned.contains({goods->goods_type, goods->goods_index})) housingGoodsList.push_back(goods);
    }
    isRegistered = true;
    OnTabChange();
}

void HousingShopUI::OnTabChange() {
    if (OwnHouse().HasHouse())
        return ShowList(tab->SelectedIndex() == FurnitureTab ? furnitureGoodsList : housingGoodsList);
    if (tab->SelectedIndex() == HousingTab) return;
    OrvaneUIManager::YesPopup(HousingTexts::NoHouse);
    tab->SetSelectedIndex(HousingTab);
}

void HousingShopUI::ShowList(const Goods& goods) {
    CloseDescShower();
    emptyListNotice->SetActive(goods.empty());
    list.Show(goods, Bound(this, [this](HousingShopGoodsTemplate& chosen) {
                  for (const auto& other : list.rows) other->Select(other.Get() == &chosen);
                  ShowDescription(*chosen.shopData);
              }));
}

void HousingShopUI::OnFrame() {
    if (nowShowingData && descRoot->ActiveSelf()) ShowEndOfSale(*nowShowingData);
}

void HousingShopUI::ShowEndOfSale(const HouseShopData& goods) {
    const DateTime lastDay = TimeWords::LastDay(Times::OnDevice(goods.End_Time()));
    const TimeSpan left = goods.End_Time() - ServerTime();
    constexpr int tooManyDays = 3650; // if a product is permanently on sale, no end is shown
    dday->SetText(left.TotalDays() >= tooManyDays
                      ? ""
                      : FilledText(EndDateText, {{ReplacingValueType::YEAR, lastDay.Year()},
                                                 {ReplacingValueType::MONTH, lastDay.Month()},
                                                 {ReplacingValueType::DAY, lastDay.Day()},
                                                 {ReplacingValueType::DDAY, left.Days()},
                                                 {ReplacingValueType::TIME, TimeWords::Lasting(left)}}));
}

void HousingShopUI::ShowDescription(const HouseShopData& goods) {
    nowShowingData = &goods;
    descRoot->SetActive(true);
    ShowEndOfSale(goods);
    const Texts texts = TextsOf(goods);
    const FurniData* furniture = goods.goods_type == HouseShopData::Furniture
                                     ? HousingDataManager::Instance()->GetFurniDataByID(goods.goods_index)
                                     : nullptr;
    decoPoint->Object().SetActive(furniture != nullptr);
    if (furniture) decoPoint->SetText(DecoPointsText(*furniture));
    goodsName->SetText(cText::GetText(texts.name));
    desc->SetText(cText::GetText(texts.desc));
    goodsType->SetText(FilledText(TypeText, {{ReplacingValueType::TYPE_NAME, cText::GetText(texts.type)}}));
    buyButton->SetPrice(goods.IsCash() ? PayType::DIA : PayType::ELLY, goods.CaculatedPrice());
    commonSlot->Init(std::make_shared<BasicHousingShop>(goods));
}

void HousingShopUI::CloseDescShower() {
    nowShowingData = nullptr;
    descRoot->SetActive(false);
    for (const auto& row : list.rows) row->Select(false);
}

// Buying.

void HousingShopUI::BuyGoods() {
    if (!nowShowingData) return;
    const HouseShopData& goods = *nowShowingData;
    const int price = goods.CaculatedPrice();
    const DateTime now = ServerTime();
    if (now < goods.Start_Time() || goods.End_Time() < now) return OrvaneUIManager::YesPopup(PurchaseTexts::OfferEnded);
    if (!HasEnoughInShop(goods.IsCash() ? PayType::DIA : PayType::ELLY, price)) return;
    if (!goods.IsCash()) return Pay(goods);
    AskToPay(cText::GetText(TextsOf(goods).name), price, PayType::DIA, Bound(this, [this, &goods] { Pay(goods); }));
}

void HousingShopUI::Pay(const HouseShopData& goods) {
    HouseCommands::OnRequestBuyHouseShop(guard, goods, [this, &goods](const RequestGuard::Answer& answer) {
        if (answer) OnBought(goods, answer.reply->ContainsKey("m"));
    });
}

void HousingShopUI::OnBought(const HouseShopData& goods, bool isSentByMail) {
    if (goods.goods_type == HouseShopData::TheHouse) {
        if (!isSentByMail) return FinishHousePurchase();
        return TellOfMail(HouseByMailText, Bound(this, [this] { FinishHousePurchase(); }));
    }
    isSentByMail ? TellOfMail(BoughtByMailText) : OrvaneUIManager::YesPopup(PurchaseTexts::Bought);
    CloseDescShower();
    if (goods.goods_type == HouseShopData::Furniture) return;
    std::erase(housingGoodsList, &goods);
    ShowList(housingGoodsList);
}

void HousingShopUI::FinishHousePurchase() {
    const auto guides = TutorialManager::Instance();
    if (guides->isPlayingGuideTutorial()) return Close();
    guides->CheckGuideTutoSkip();
    OrvaneUIManager::YesPopup(HouseBoughtText, Bound(this, [this] { Close(); }));
}
