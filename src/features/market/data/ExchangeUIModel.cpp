/*
 * Sends the market's requests and passes the results to the IExchangeUI. The list requests go
 * through Load, which answers from a page cache if it can, and otherwise asks the server, reads
 * the records and shows the page. Selling, buying and cancelling each give the guard two
 * callbacks: one changes the account and doesn't touch this object, and the other reports to the
 * window. A busy guard must stop a list request before it touches its cache, because the pending
 * reply will be stored there.
 */
#include "features/market/data/ExchangeUIModel.h"

#include "features/market/MarketCurrency.h"
#include "game/Window.h"
#include "ground/core/CatchAndLog.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/account/Balance.h"
#include "user/account/DailyTradeInfo.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/house/AccountHouseInfo.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/saved/BookMarkData.h"
#include "user/saved/PlayerPrefsManager.h"

using enum E_GIFT_TYPE;
using Answer = RequestGuard::Answer;

static constexpr int BoughtText = 263413;

// Commands and codes are compared by address. A refusal that isn't in the table shows no popup,
// apart from a lack of money, which is handled at the end.
static void Explain(const Protocol* command, const ResultCode* code) {
    constexpr int cantPayText = 263396;
    static const struct {
        const Protocol* command;
        const ResultCode* code;
        int text;
    } refusals[] = {
        {Protocol::REQUEST_USER_MARKET_REG, ResultCode::NOT_USED_COMMAND, 263349},
        {Protocol::REQUEST_USER_MARKET_REG, ResultCode::IMPOSSIBLE, 263403},
        {Protocol::REQUEST_USER_MARKET_BUY, ResultCode::NOT_EXISTS, 263354},
        {Protocol::REQUEST_USER_MARKET_BUY, ResultCode::IMPOSSIBLE, 263355},
        {Protocol::REQUEST_USER_MARKET_BUY, ResultCode::NOT_ENOUGH_INVENTORY, 260422},
        {Protocol::REQUEST_USER_MARKET_BUY, ResultCode::NOT_ENOUGH_PET_INVENTORY, 260448},
        {Protocol::REQUEST_USER_MARKET_REG_CANGEL, ResultCode::NOT_EXISTS, 263356},
    };
    for (const auto& row : refusals)
        if (row.command == command && row.code == code) OrvaneUIManager::YesPopup(row.text);
    // Two different currencies can be missing: ELLY for the fee when listing something, and the
    // currency of the prices when buying. Only the second leads to MarketCurrency's shop.
    if (code != ResultCode::NOT_ENOUGHT_GOLD) return;
    if (command == Protocol::REQUEST_USER_MARKET_REG)
        OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_ELLY);
    if (command == Protocol::REQUEST_USER_MARKET_BUY) OrvaneUIManager::YesPopup(cantPayText, MarketCurrency::OpenShop);
}

// Lists.

template <class Query, class Row>
struct ExchangeUIModel::Search {
    const Protocol* command;
    Record payload;
    const char* hasNext; // key of the field that says whether there is another page
    // May throw on a bad record; Load then leaves out that record and goes on with the others.
    std::function<Row(const GSObject&)> read;
    std::function<void(const typename ExchangePages<Query, Row>::Page&)> show;
};

// Shows a page from the cache at once, or requests it. `pages` is captured by reference and must
// outlive the request, which holds because the caches are members declared before the guard.
template <class Query, class Row>
void ExchangeUIModel::Load(ExchangePages<Query, Row>& pages, const Query& query, int page,
                           const Search<Query, Row>& search) {
    if (page < 1) return;
    if (const auto* known = pages.Find(query, page)) return search.show(*known);
    guard.Ask(search.command, search.payload, {}, [&pages, page, search](const Answer& answer) {
        typename ExchangePages<Query, Row>::Page got{.seq = page};
        if (answer) {
            const RecordReader reply("a page of the market", *answer.reply);
            // A missing flag is caught separately, so it leaves hasNextPage false and the rows are
            // still read.
            CatchAndLog("a page of the market", [&] { got.hasNextPage = reply.Get<bool>(search.hasNext); });
            for (const auto& record : reply.Objects("1"))
                CatchAndLog("an entry of the market", [&] { got.rows.push_back(search.read(*record)); });
        }
        // A refusal is kept as an empty last page, so asking again gives the same result until the
        // cache is cleared.
        if (answer || answer.outcome == RequestGuard::Outcome::Refused) search.show(pages.Keep(std::move(got)));
        else search.show(got); // not cached, so the next attempt sends a new request
    });
}

static GroupData ReadGroup(const GSObject& record) {
    GroupData group;
    RecordReader("a group of offers", record)("1", group.groupID)("2", group.type)("3", group.productCount);
    return group;
}

void ExchangeUIModel::RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                                        E_ITEM_DETAIL_TYPE detailType, bool needReset) {
    // Must come before Clear and Load: with a reply pending, another query could take over the
    // cache, and the reply would then be kept under the wrong query.
    if (IsBusy()) return;
    if (needReset) groups.Clear();
    std::string name = searchName;
    // The cleaned name goes into both the request and the query, so "sw*ord" and "sword" share
    // their pages. A name with nothing left is not sent.
    std::erase_if(name, [](char c) { return std::string_view("*'\",_&#^@").find(c) != std::string_view::npos; });
    const Record payload = Keys({{"2", itemType}, {"4", page}});
    if (!name.empty()) payload->PutString("1", name);
    if (subType != FirstSearchMetaData::EverySubType) payload->PutByte("3", subType);
    // Relies on the numbers of the enum: 1 to 4 are sent, while ETC, PET and FURNITURE (5 to 7)
    // are not.
    if (detailType >= E_ITEM_DETAIL_TYPE::WEAPON && detailType <= E_ITEM_DETAIL_TYPE::COSTUME)
        payload->PutByte("5", static_cast<uint8_t>(detailType));

    const FirstSearchMetaData query{name, itemType, subType, detailType};
    const auto show = [this, query](const auto& got) {
        // Works on a copy, so the added groups and the bookmark marks don't end up in the cache
        // and are worked out again for each view.
        std::vector<GroupData> all = got.rows;
        const auto marks = PlayerPrefsManager::GetMyMarketBookMark();
        if (!got.hasNextPage) std::ranges::copy(AssembleDummyData(query), std::back_inserter(all));
        for (GroupData& group : all)
            group.isBookMarked = std::ranges::count(marks, BookMarkData{group.groupID, group.type}) > 0;
        exchangeUI.ProcessGroupDatas(all, got.hasNextPage);
    };
    Load(groups, query, page, {Protocol::REQUEST_MARKET_SEARCH, payload, "2", ReadGroup, show});
}

static std::shared_ptr<IProductData> ReadOffer(uint8_t itemType, const GSObject& record) {
    switch (E_GIFT_TYPE{itemType}) {
    case ITEM: return std::make_shared<ProductItemData>(record);
    case PET: return std::make_shared<ProductPetData>(record);
    case FURNI_ITEM: return std::make_shared<ProductFurniData>(record);
    default: throw FormatError("the market has no such goods");
    }
}

void ExchangeUIModel::RequestItemList(int groupID, uint8_t itemType, int page, uint8_t grade, uint8_t sortType,
                                      bool needReset) {
    if (IsBusy()) return;
    if (needReset) offers.Clear();
    const Record payload = Keys({{"1", groupID}, {"2", itemType}, {"3", page}, {"4", grade}, {"5", sortType}});
    Load(offers, SecondSearchMetaData{groupID, itemType, grade, sortType}, page,
         {Protocol::REQUEST_USER_MARKET_LIST, payload, "3",
          [itemType](const GSObject& record) { return ReadOffer(itemType, record); },
          [this](const auto& got) { exchangeUI.ProcessItemDatas(got.rows, got.hasNextPage); }});
}

void ExchangeUIModel::RequestMyMarketList(uint8_t infoType, int page, bool needReset) {
    if (IsBusy()) return;
    if (needReset) own.Clear();
    Load(own, MyProductMetaData{infoType}, page,
         {Protocol::REQUEST_MY_MARKET_LIST, Keys({{"1", infoType}, {"2", page}}), "2",
          [](const GSObject& record) { return MyProductData(record); },
          [this](const auto& got) {
              // Sorts a copy, highest seq first; the order holds within one page, not across
              // pages.
              auto rows = got.rows;
              std::ranges::sort(rows, std::greater(), &MyProductData::seq);
              exchangeUI.ProcessMyProductDatas(rows, got.hasNextPage);
          }});
}

// Not cached, so there is no IsBusy test to protect a cache. A failed request gives the window an
// empty list.
void ExchangeUIModel::RequestBookmarkList(const std::vector<int>& groupIDList) {
    guard.Ask(Protocol::REQUEST_MARKET_BOOKMARK, Keys({{"1", groupIDList}}), {}, [this](const Answer& answer) {
        std::vector<GroupData> marked;
        if (answer)
            for (const auto& record : RecordReader("the bookmarks", *answer.reply).Objects("1"))
                CatchAndLog("a bookmark", [&] {
                    marked.push_back(ReadGroup(*record));
                    marked.back().isBookMarked = true;
                });
        exchangeUI.ProcessBookmarkProduct(marked);
    });
}

// Selling and buying.

static void TakeListed(int64_t serial, E_GIFT_TYPE kind, int count) {
    auto& bag = OwnData().CharItemInfo;
    AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
    // The kind is tested before each lookup, since the same number could also belong to goods of
    // another kind.
    if (const auto item = kind == ITEM ? bag.GetUserItemByTempKey(serial) : nullptr)
        bag.RemoveUserItemData(item, count);
    if (const auto pet = kind == PET ? pets.GetPetBySeq(serial) : nullptr) pets.DeletePet(pet, true);
    if (const auto house = AccountDataManager::Instance()->AccountHouse; house && kind == FURNI_ITEM)
        house->RemoveFurniture(serial);
    // The fee is taken even if the goods weren't found above, because the server has already
    // accepted the listing.
    DeductPrice(PayType::ELLY, BasisType::MARKET_ELLY_FEES->GetInt());
}

void ExchangeUIModel::RequestRegistProduct(int64_t itemNo, uint8_t itemType, int sellPrice, int sellCount) {
    if (IsBusy()) return;
    const E_GIFT_TYPE kind{itemType};
    if (kind == ITEM) {
        const auto item = OwnData().CharItemInfo.GetUserItemByTempKey(itemNo);
        if (!item) return exchangeUI.ProcessRegProduct(false, itemNo);
        if (item->IsCostume()) sellCount = 1; // for costumes, the count field contains the dye
    }
    // The server gets the total price: 5 pieces at 20 each are sent as 100.
    const Record payload = Keys({{"1", itemNo}, {"2", itemType}, {"3", sellPrice * sellCount}, {"4", sellCount}});
    guard.Ask(
        Protocol::REQUEST_USER_MARKET_REG, payload, [=](const Record&) { TakeListed(itemNo, kind, sellCount); },
        [this, itemNo](const Answer& answer) {
            if (!answer) Explain(Protocol::REQUEST_USER_MARKET_REG, answer.code);
            exchangeUI.ProcessRegProduct(bool(answer), itemNo);
        });
}

// Adds the goods in the reply to the account, marked as new. Null if the reply contains none.
static Goods TakeTraded(const Record& reply, uint8_t itemType) {
    if (!reply->ContainsKey("1")) return nullptr;
    return AccountDataManager::GainExchangeGoods(reply->GetGSObject("1"), itemType, false)->SetNewIcon(true);
}

void ExchangeUIModel::RequestBuyProduct(int64_t productSeq, uint8_t itemType, int buyPrice) {
    // Captures only values, not this, so it still works after the window has closed. The price is
    // deducted even if the reply has no goods to announce.
    const auto bought = [=](const Record& reply) {
        if (const Goods goods = TakeTraded(reply, itemType)) goods->ShowNotification(cText::GetText(BoughtText));
        MarketCurrency::Pay(buyPrice);
        AccountDataManager::Instance()->DailyTradeCount().DecreaseCount();
    };
    guard.Ask(Protocol::REQUEST_USER_MARKET_BUY, Keys({{"1", productSeq}, {"2", itemType}, {"3", buyPrice}}), bought,
              [this, productSeq](const Answer& answer) {
                  if (!answer) Explain(Protocol::REQUEST_USER_MARKET_BUY, answer.code);
                  exchangeUI.ProcessBuyProduct(bool(answer), productSeq);
              });
}

// Takes the goods back into the account; the listing fee isn't returned here.
void ExchangeUIModel::RequestCancelProduct(int64_t regSeq, uint8_t itemType) {
    guard.Ask(Protocol::REQUEST_USER_MARKET_REG_CANGEL, Keys({{"1", regSeq}, {"2", itemType}}),
              [=](const Record& reply) { TakeTraded(reply, itemType); },
              [=, this](const Answer& answer) {
                  if (!answer) Explain(Protocol::REQUEST_USER_MARKET_REG_CANGEL, answer.code);
                  exchangeUI.ProcessCancelRegProduct(bool(answer), regSeq, itemType);
              });
}
