/*
 * Feeds the market window with made-up data in place of a server. Each request marks the model as
 * busy and starts a routine, which waits for the answer time, builds its rows, calls EndRequest
 * and then passes the rows to the window if it is still there. The window and the model refer to
 * each other, so closing the window clears the model's reference and decides when the model may
 * go.
 */
#include "devtools/market/ExchangeUITestModel.h"

#include "engine/Fields.h"
#include "engine/Numbers.h"
#include "features/market/ui/ExchangeUI.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Records.h"

COMPONENT(ExchangeUITestModel);

static constexpr int RowsOfAPage = 20;
static constexpr float AnswerTime = 1, Patience = 10;
static const Yield answerTime{Yield::Until::Seconds, AnswerTime};

// An idle model is destroyed at once. A busy one is left to its pending reply, whose EndRequest
// destroys it after about one second; the ten seconds of Patience are the fallback.
void ExchangeUITestModel::OnUIDestroy() {
    exchangeUI = nullptr;
    destroySelf = true;
    if (isProcessingPacket) Destroy(Ref(&Object()), Patience);
    else DestroyNow(Ref(&Object()));
}

// Runs before the rows are delivered, so IsBusy is already false when the window receives them.
void ExchangeUITestModel::EndRequest() {
    isProcessingPacket = false;
    if (destroySelf) Destroy(Ref(&Object()));
}

void ExchangeUITestModel::RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                                            E_ITEM_DETAIL_TYPE, bool) {
    isProcessingPacket = true;
    StartRoutine(REQUEST_MARKET_SEARCH(searchName, itemType, subType, page));
}

Routine ExchangeUITestModel::REQUEST_MARKET_SEARCH(std::string, uint8_t itemType, uint8_t subType, int page) {
    co_yield answerTime;
    // Only the subtype selects the items. The search name is ignored, and itemType is just copied
    // into the rows.
    auto items = ItemDataManager::Instance()->GetItemByType(ItemBaseType{subType});
    std::vector<GroupData> groups;
    if (const int count = static_cast<int>(items.size())) {
        ItemDataManager::ItemList picked;
        // Draws with repetition, so an item can appear in several rows; with a single item, all 20
        // rows show it.
        for (int i = 0; i < RowsOfAPage; i++) picked.push_back(items[static_cast<size_t>(Random::Range(0, count))]);
        std::ranges::stable_sort(picked, {}, &ItemGameData::m_nLevel);
        for (const ItemGameData* item : picked)
            groups.push_back({item->m_group_id, itemType, Random::Range(1, 11), false});
    }
    EndRequest();
    // The flag is true up to page 3 if there are rows, and false from page 4 on.
    if (exchangeUI) exchangeUI->ProcessGroupDatas(groups, !groups.empty() && page < MaxPage);
}

void ExchangeUITestModel::RequestItemList(int groupID, uint8_t itemType, int page, uint8_t, uint8_t, bool) {
    isProcessingPacket = true;
    StartRoutine(REQUEST_USER_MARKET_LIST(groupID, itemType, page));
}

// Only items get data; rows of other kinds are empty.
Routine ExchangeUITestModel::REQUEST_USER_MARKET_LIST(int id, uint8_t itemType, int) {
    co_yield answerTime;
    // The list has 20 entries from the start; those that aren't filled below stay null.
    std::vector<std::shared_ptr<IProductData>> products(RowsOfAPage);
    const auto& items = ItemDataManager::Instance()->GetItemListByGroupId(id);
    if (E_GIFT_TYPE{itemType} == E_GIFT_TYPE::ITEM && !items.empty())
        for (size_t i = 0; i < products.size(); i++)
            products[i] = std::make_shared<ProductItemData>(*GetRandomProductItemData(items[i % items.size()]->m_nId));
    EndRequest();
    if (exchangeUI) exchangeUI->ProcessItemDatas(products, false);
}

std::shared_ptr<GSObject> ExchangeUITestModel::GetRandomProductItemData(int id) {
    // Shared by all models and never reset, so each offer gets a new serial number.
    static int64_t serial = 0;
    OwnedItem item;
    item.serial = ++serial;
    item.id = id;
    const auto offer = WireRecords::PackedItem(item);
    // A multiple of 10, from 10 to 990.
    offer->PutInt("sg", Random::Range(1, 100) * 10);
    offer->PutLong("se", serial);
    return offer;
}

void ExchangeUITestModel::RequestMyMarketList(uint8_t, int page, bool) {
    isProcessingPacket = true;
    StartRoutine(REQUEST_MY_MARKET_LIST(page));
}

Routine ExchangeUITestModel::REQUEST_MY_MARKET_LIST(int) {
    co_yield answerTime;
    EndRequest();
    // The reply is an empty list on any page.
    if (exchangeUI) exchangeUI->ProcessMyProductDatas({}, false);
}

/// Opens the market's real window with this model.
class MarketBench : public Component {
public:
    void OpenMarket() {
        const auto window = As<ExchangeUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE));
        const auto model = SceneObject::Create("ExchangeUITestModel")->Add<ExchangeUITestModel>();
        // Replies go through this reference, so it is set before the window gets a model to send
        // requests to.
        model->exchangeUI = window.Get();
        window->SetModel(model.Get());
    }
    void NameFields(Fields& f) override { f.Action("OpenMarket", &MarketBench::OpenMarket); }
};
COMPONENT(MarketBench);
