#include "features/gacha/shops/GachaMenuShop.h"
#include "game/events/FreeDrawTimers.h"

#include "engine/Clock.h"
#include "features/gacha/draws/FreeDraw.h"
#include "features/gacha/shops/DropEvents.h"
#include "game/Window.h"
#include "game/events/EventManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

/// In the same order as `tabs`.
static constexpr struct {
    ShopTabType tab;
    E_GAME_EVENT_TYPE event;
    int title;
} Kinds[] = {{ShopTabType::GachaShop_Pet, E_GAME_EVENT_TYPE::CashShopPetDrop, 260032},
             {ShopTabType::GachaShop_Item, E_GAME_EVENT_TYPE::CashShopItemDrop, 260030},
             {ShopTabType::GachaShop_Costume, E_GAME_EVENT_TYPE::CashShopCostumeDrop, 263333}};

void GachaMenuShop::Tab::NameFields(Fields& f) {
    f("hotTag", hotTag);
    f.Optional("freeNotice", freeNotice);
    f("dropEventSprite", dropEventSprite);
}

void GachaMenuShop::NameFields(Fields& f) {
    GachaShopWindow::NameFields(f);
    f("GachaMenuScene", GachaMenuScene);
    f("GachaProductScene", GachaProductScene);
    f("textTitle", textTitle);
    f("tabs", tabs);
    f("gridArea", gridArea);
    f("rowArea", rowArea);
    f("LeftArrow", LeftArrow);
    f("RightArrow", RightArrow);
    f("GachaProduct", GachaProduct);
    f.Action("StepBack", &GachaMenuShop::StepBack);
    f.Action("OpenPets", &GachaMenuShop::OpenPets);
    f.Action("OpenGear", &GachaMenuShop::OpenGear);
    f.Action("OpenCostumes", &GachaMenuShop::OpenCostumes);
}

void GachaMenuShop::OnWake() {
    GachaShopWindow::OnWake();
    const auto free = [this] { return std::pair(HasFreePet(), FreeDrawTimers::Instance()->IsItemGachaActive()); };
    Follow(this, free, &GachaMenuShop::ShowFreeNotices);
    Follow(this, [this] { return ProductOfOdds(true); }, &GachaMenuShop::ShowBonusButton);
}

void GachaMenuShop::Init(const OpenRequest& data, bool bInitLocalPos) {
    GachaShopWindow::Init(data, bInitLocalPos);
    for (size_t i = 0; i < tabs.size(); i++) {
        const auto rows = CashShopDataManager::Instance()->GetCashShopDataList(static_cast<int>(Kinds[i].tab));
        tabs[i].hotTag->SetActive(std::ranges::any_of(rows, [](const CashShopData& row) { return row.state != 0; }));
        tabs[i].dropEventSprite->Object().SetActive(false);
    }
    gridArea->Object().SetActive(!ShowsInOneRow());
    rowArea->Object().SetActive(ShowsInOneRow());
    SetScene(true);
    FreeDrawTimers::Instance()->NoticeFreeGacha();
    EventManager::Instance()->Init(true, Bound(this, [this] { LoadDropEvent(); }));
}

void GachaMenuShop::SetScene(bool isGachaMenuScene) {
    GachaMenuScene->SetActive(isGachaMenuScene);
    GachaProductScene->SetActive(!isGachaMenuScene);
    if (isGachaMenuScene) textTitle->SetText(cText::GetText(ThingTexts::Draws));
    ShowFreeNotices();
}

void GachaMenuShop::ShowFreeNotices() {
    tabs.at(0).freeNotice->SetActive(HasFreePet());
    tabs.at(1).freeNotice->SetActive(FreeDrawTimers::Instance()->IsItemGachaActive());
}

int GachaMenuShop::ProductOfOdds(bool withBonus) const {
    if (GachaMenuScene->ActiveSelf()) return GrandPetDraw;
    return withBonus ? bonusDraw : shownDraw;
}

void GachaMenuShop::ShowBonusButton() {
    const auto &odds = probabilityButtons.at(0), &bonusOdds = probabilityButtons.at(1);
    bonusOdds->SetActive(odds->ActiveSelf() && ProductOfOdds(true));
}

void GachaMenuShop::StepBack() {
    if (GachaMenuScene->ActiveSelf()) Close();
    else SetScene(true);
}

void GachaMenuShop::ChangeShop(ShopTabType tabType) {
    if (std::ranges::find(Kinds, tabType, [](const auto& kind) { return kind.tab; }) != std::end(Kinds))
        SetProduct(tabType);
}

void GachaMenuShop::SetProduct(ShopTabType tab) {
    SetScene(false);
    const auto kind = std::ranges::find(Kinds, tab, [](const auto& each) { return each.tab; });
    textTitle->SetText(cText::GetText(kind->title));
    for (const auto& card : std::exchange(g_product_list, {})) Destroy(&card->Object());
    std::vector<const CashShopData*> rows;
    for (const CashShopData& row : CashShopDataManager::Instance()->GetCashShopDataList(static_cast<int>(tab)))
        if (row.visable) rows.push_back(&row);
    if (rows.empty())
        OrvaneUIManager::DebugPopup(Format("[GachaShopUI] 상품 리스트가 존재하지 않습니다. shop_teb:{0}", static_cast<int>(tab)));
    std::ranges::stable_sort(rows, {}, &CashShopData::tab_order);
    const auto area = ShowsInOneRow() ? rowArea : gridArea;
    area->SetValue(0); // the previous tab may have been scrolled
    bonusDraw = 0;
    for (const CashShopData* row : rows) {
        if (ePayType{row->pay_type} == ePayType::DIA) shownDraw = row->id;
        if (row->drop_value) bonusDraw = row->id;
        const auto card = g_product_list.emplace_back(Instantiate(GachaProduct, area->contentContainer));
        card->Object().SetActive(true);
        card->OnGachaButtonEvent = [this](const CashShopData& product) { RequestChoiceItemShop(product); };
        card->onFreeDraw = [this](const CashShopData& product) { RequestFreeGacha(product, SendsAsFreeGatcha()); };
        card->Init(*row);
        card->SetDropEvent(Way().eventOf(row->id));
    }
    ShowBonusButton(); // now, as another finger may be on it
}

/// An arrow blinks while there are more draws in its direction.
void GachaMenuShop::OnFrame() {
    const bool scrolls = ShowsInOneRow() && GachaProductScene->ActiveSelf();
    const float at = rowArea->Value();
    const float alpha = 0.5f + 0.5f * std::sin(Clock::Time() * 4);
    for (const auto& [arrow, hasMore] : {std::pair{LeftArrow, at > 0.01f}, {RightArrow, at < 0.99f}}) {
        arrow->SetActive(scrolls && hasMore);
        arrow->Get<Kit2dSprite>()->SetAlpha(alpha);
    }
}

// Events.

void GachaMenuShop::LoadDropEvent() {
    for (size_t i = 0; i < tabs.size(); i++) {
        tabs[i].dropEventSprite->Object().SetActive(false);
        const auto event = DropEvents::Find(Kinds[i].event);
        if (!event || event->ShopImageURL.empty()) continue;
        if (DropEvents::Picture(Kinds[i].event)) {
            ShowDropEvent(i);
            continue;
        }
        loaders[i].OnLoadFinish = [this, i, event](const AsyncImageLoader::Response& response) {
            DropEvents::Keep(*event, *response.Texture);
            ShowDropEvent(i);
        };
        loaders[i].OnLoadError = [event] {
            OrvaneUIManager::DebugPopup(Format("{0} 이벤트의 이미지를 받아오는데 실패하였습니다!\n{1}",
                                               EnumName(event->eventType), event->ShopImageURL));
        };
        loaders[i].StartLoad_WWW(event->ShopImageURL);
    }
    for (const auto& card : g_product_list) card->SetDropEvent(Way().eventOf(card->Data().id));
}

void GachaMenuShop::ShowDropEvent(size_t tab) {
    if (const auto picture = DropEvents::Picture(Kinds[tab].event))
        DropEvents::Show(*tabs[tab].dropEventSprite, picture);
    for (const auto& card : g_product_list) card->SetDropEvent(Way().eventOf(card->Data().id));
}
