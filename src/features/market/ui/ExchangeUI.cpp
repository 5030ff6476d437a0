#include "features/market/ui/ExchangeUI.h"

#include "features/detail/CommonDetail.h"
#include "game/Window.h"
#include "ground/net/Protocol.h"
#include "user/house/AccountHouseInfo.h"
#include "user/saved/BookMarkData.h"
#include "user/saved/PlayerPrefsManager.h"
#include "user/slots/CustomUtilsBag.h"

COMPONENT(ExchangeUI);

// Requests.

void ExchangeUI::Ask(const Context& context, std::function<void()> request) {
    std::erase_if(waiting, [&](const auto& each) { return each.first == Life(&context); });
    waiting.emplace_back(&context, std::move(request));
    SendWaiting();
}

/// For a cached page, the reply comes during the call, and may add another request.
void ExchangeUI::SendWaiting() {
    while (!Model().IsBusy() && !waiting.empty()) {
        const auto [context, request] = std::move(waiting.front());
        waiting.erase(waiting.begin());
        if (context.Ended()) continue;
        nowProcessingContext = context;
        request();
    }
}

void ExchangeUI::OnFrame() { SendWaiting(); }

void ExchangeUI::LeavePage() {
    groups.reset();
    offers.reset();
    registered.reset();
    bookmarks.reset();
}

// Groups.

void ExchangeUI::GotoMain() { LeavePage(); }

void ExchangeUI::GotoPurchase1(const CategoryHandle& category, uint8_t subType, bool ignoreOverLevel,
                               const std::string& name) {
    LeavePage();
    groups.emplace();
    groups->category = &category;
    groups->subType = subType;
    groups->searchName = name;
    groups->ignoreOverLevel = ignoreOverLevel;
    RequestGroups();
}

// nextPageExist is only checked when the request is sent, since an earlier one may have returned the last page.

void ExchangeUI::RequestGroups() {
    Ask(*groups, [this] {
        if (!groups->nextPageExist) return;
        const CategoryHandle& category = *groups->category;
        const bool isFirst = groups->currentPageNumber == 1;
        Model().RequestItemGroups(groups->searchName, category.ItemType, groups->subType, groups->currentPageNumber,
                                  category.CategoryType, isFirst);
    });
}

void ExchangeUI::RefreshItemList() {
    if (!groups) return;
    const auto again = *groups;
    GotoPurchase1(*again.category, again.subType, again.ignoreOverLevel, again.searchName);
}

void ExchangeUI::ApplyPurchase1FilterSetting(bool ignoreOverLevel, const std::string& name) {
    if (!groups) return;
    groups->ignoreOverLevel = ignoreOverLevel;
    if (groups->searchName == name) return ShowGroups();
    groups->searchName = name;
    RefreshItemList();
}

ExchangeUI::Groups ExchangeUINamespace::Purchase1Context::Filtered() const {
    Groups shown = groupListCache;
    const int level = OwnData().Level();
    if (ignoreOverLevel) std::erase_if(shown, [=](const auto& each) { return each->RequireLevel > level; });
    return shown;
}

void ExchangeUI::ProcessGroupDatas(const std::vector<GroupData>& groupDatas, bool hasNextPage) {
    if (!groups || !IsFor(*groups)) return;
    groups->Count(hasNextPage);
    for (const GroupData& group : groupDatas)
        if (auto row = IGroupSlotItem::Make(*groups->category, group, groups->subType))
            groups->groupListCache.push_back(std::move(row));
    ShowGroups();
}

/// If the filter leaves too few rows to scroll, loads the next page automatically.
void ExchangeUI::ShowGroups() {
    view->Page().ShowItemGroup(groups->Filtered());
    if (view->Page().HasRoomBelow()) RequestGroups();
}

// Offers.

void ExchangeUI::GotoPurchase2(int groupID, uint8_t grade, uint8_t sortType, const CategoryHandle& category) {
    LeavePage();
    offers.emplace();
    offers->category = &category;
    offers->groupID = groupID;
    offers->grade = grade;
    offers->sortType = sortType;
    RequestProducts();
}

void ExchangeUI::RequestProducts() {
    Ask(*offers, [this] {
        if (!offers->nextPageExist) return;
        Model().RequestItemList(offers->groupID, offers->category->ItemType, offers->currentPageNumber, offers->grade,
                                offers->sortType, true);
    });
}

void ExchangeUI::ApplyPurchase2FilterSetting(uint8_t grade, uint8_t sortType) {
    if (offers) GotoPurchase2(offers->groupID, grade, sortType, *offers->category);
}

void ExchangeUI::ProcessItemDatas(const std::vector<std::shared_ptr<IProductData>>& itemDatas, bool hasNextPage) {
    if (!offers || !IsFor(*offers)) return;
    offers->Count(hasNextPage);
    for (const auto& product : itemDatas) {
        const auto isIt = [&](const auto& each) { return each->product->seq == product->seq; };
        if (!product || std::ranges::any_of(offers->prodcutListCache, isIt)) continue;
        if (auto row = IProductSlotItem::Make(product)) offers->prodcutListCache.push_back(std::move(row));
    }
    ShowOffers();
}

void ExchangeUI::ShowOffers() {
    view->Page().ShowProducts(offers->prodcutListCache);
    if (view->Page().HasRoomBelow()) RequestProducts();
}

void ExchangeUI::RequestItemList() {
    if (settled) RequestSettled();
    else if (groups) RequestGroups();
    else if (offers) RequestProducts();
}

bool ExchangeUI::RequestBuyProduct(const IProductData& product) {
    constexpr int oneAtATimeText = 263347;
    const E_GIFT_TYPE kind = product.GetProductType();
    if (purchase) {
        OrvaneUIManager::YesPopup(oneAtATimeText);
        return false;
    }
    if (!CustomUtils::HasRoomFor(kind)) return false;
    purchase.emplace();
    Ask(*purchase, [this, kind, seq = product.seq, price = product.sellPrice] {
        Model().RequestBuyProduct(seq, static_cast<uint8_t>(kind), price);
    });
    return true;
}

/// Removes the offer even if the purchase was refused: usually another player has bought it.
void ExchangeUI::ProcessBuyProduct(bool, int64_t productSeq) {
    purchase.reset();
    if (!offers ||
        !std::erase_if(offers->prodcutListCache, [=](const auto& each) { return each->product->seq == productSeq; }))
        return;
    view->Page().ShowProducts(offers->prodcutListCache);
    if (!offers->nextPageExist) return;
    offers->AskLastPageAgain();
    RequestProducts();
}

// Bookmarks.

void ExchangeUI::GoToBookMarkPage() {
    LeavePage();
    bookmarks.emplace();
    Ask(*bookmarks, [this] {
        std::vector<int> ids;
        for (const BookMarkData& mark : PlayerPrefsManager::GetMyMarketBookMark()) ids.push_back(mark.groupID);
        Model().RequestBookmarkList(ids);
    });
}

/// Groups without offers are shown too; groups that are no longer in the tables are removed.
void ExchangeUI::ProcessBookmarkProduct(const std::vector<GroupData>& groupDatas) {
    if (!bookmarks || !IsFor(*bookmarks)) return;
    Groups shown;
    for (const BookMarkData& mark : PlayerPrefsManager::GetMyMarketBookMark()) {
        const auto subType = ExchangeUIModel::GetItemTypeByGroupId(mark.itemType, mark.groupID);
        if (!subType) {
            PlayerPrefsManager::RemoveMarketBookMark(mark);
            continue;
        }
        GroupData group{mark.groupID, mark.itemType};
        for (const GroupData& each : groupDatas)
            if (each.groupID == mark.groupID) group = each;
        group.isBookMarked = true;
        const auto category = std::ranges::find_if(categories, [&](const CategoryHandle& each) {
            return each.ItemType == group.type && each.ContainSubType(*subType);
        });
        if (category == categories.end()) continue;
        if (auto row = IGroupSlotItem::Make(*category, group, *subType)) shown.push_back(std::move(row));
    }
    view->Page().ShowItemGroup(shown);
}

// The player's own listings.

void ExchangeUI::GoToRegisteringPage() {
    LeavePage();
    registered.emplace();
    Ask(*registered, [this] { Model().RequestMyMarketList(0, 1, true); });
}

void ExchangeUI::RefreshOwnListings() {
    if (registered) GoToRegisteringPage();
}

void ExchangeUI::AddSettlePageContext() {
    settled.emplace();
    RequestSettled();
}

void ExchangeUI::RequestSettled() {
    Ask(*settled, [this] {
        if (!settled->nextPageExist || settled->currentPageNumber > settled->LastPage) return;
        Model().RequestMyMarketList(1, settled->currentPageNumber, settled->currentPageNumber == 1);
    });
}

void ExchangeUI::ProcessMyProductDatas(const std::vector<MyProductData>& myProductDatas, bool hasNextPage) {
    if (registered && IsFor(*registered)) {
        registered->myProductDataList = myProductDatas;
        view->Page().ShowRegisteredItems(myProductDatas);
    }
    if (settled && IsFor(*settled)) {
        settled->Count(hasNextPage);
        settled->itemList.insert(settled->itemList.end(), myProductDatas.begin(), myProductDatas.end());
        view->ShowSettledItems(settled->itemList);
    }
}

void ExchangeUI::RequestCancelProduct(const MyProductData& product) {
    if (!CustomUtils::HasRoomFor(E_GIFT_TYPE{product.itemType}) || !registered || Model().IsBusy()) return;
    nowProcessingContext = &*registered;
    Model().RequestCancelProduct(product.seq, product.itemType);
}

void ExchangeUI::ProcessCancelRegProduct(bool isSuccess, int64_t seq, uint8_t) {
    if (!registered || !IsFor(*registered)) return;
    if (!isSuccess) return GoToRegisteringPage(); // the thing may have been sold in the meantime
    std::erase_if(registered->myProductDataList, [=](const MyProductData& each) { return each.seq == seq; });
    view->Page().ShowRegisteredItems(registered->myProductDataList);
}

// Window.

void ExchangeUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("view", view);
}

void ExchangeUI::SetUp() {
    categories = CategoryHandle::GetAll(OwnData().Job());
    Protocol::RESULT_MARKET_SELL_ALARM->AddEvent(
        this, [this](bool, const auto&, const ResultCode*) { RefreshOwnListings(); });
    if (const auto house = AccountDataManager::Instance()->AccountHouse)
        house->GetHousingInven({}); // buying furniture requires free slots, so load their number
}

void ExchangeUI::SetScreen(const OpenRequest&) {
    if (categories.empty()) SetUp();
    view->Open();
}

bool ExchangeUI::OnClickBackBtn() {
    if (!view->BackbtnEventHandler()) Close();
    return false;
}

void ExchangeUI::Close() {
    view->OnClose();
    const auto panel = CommonDetail::Instance();
    if (panel->IsShowing()) panel->Hide();
    LeavePage();
    Model().OnUIDestroy();
    OrvaneUIWindow::Close();
}
