#pragma once
#include "features/market/data/ExchangeUIModel.h"
#include "features/market/ui/CategoryHandle.h"
#include "features/market/ui/ExchangeUIView.h"
#include "ground/core/util/PagedList.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

/// What each page of the market shows, and the state of its requests.
namespace ExchangeUINamespace {

using Groups = ExchangeUIView::Groups;
using Products = ExchangeUIView::Products;

struct Context : Mortal {};
struct Purchase1Context : Context, PageCount {
    const CategoryHandle* category = nullptr;
    uint8_t subType = 0;
    std::string searchName;
    bool ignoreOverLevel = false;
    Groups groupListCache;
    Groups Filtered() const;
};
struct Purchase2Context : Context, PageCount {
    const CategoryHandle* category = nullptr;
    int groupID = 0;
    uint8_t grade = 0, sortType = 0;
    Products prodcutListCache;
};
struct RegisteredItemContext : Context {
    std::vector<MyProductData> myProductDataList;
};
struct SettlePageContext : Context, PageCount {
    static constexpr int LastPage = 3;
    std::vector<MyProductData> itemList;
};

} // namespace ExchangeUINamespace

/// The player market: offers of other players, the player's own listings, and bookmarks. The view's pages tell this
/// class where the player goes, and replies are passed to the visible page. Only one request is sent at a time; further
/// ones wait, and are dropped when the player leaves their page.
class ExchangeUI : public OrvaneUIWindow, public IExchangeUI {
public:
    using Groups = ExchangeUINamespace::Groups;
    using Products = ExchangeUINamespace::Products;

    /// Uses another data source instead of the server, as long as it exists.
    void SetModel(Ref<IExchangeUIModel> other) { otherModel = other; }

    const std::vector<CategoryHandle>& Categories() const { return categories; }

    // Buying.
    void GotoMain();
    void GotoPurchase1(const CategoryHandle& category, uint8_t subType, bool ignoreOverLevel, const std::string& name);
    void RefreshItemList(); // repeats the search
    void ApplyPurchase1FilterSetting(bool ignoreOverLevel, const std::string& name);
    void GotoPurchase2(int groupID, uint8_t grade, uint8_t sortType, const CategoryHandle& category);
    void ApplyPurchase2FilterSetting(uint8_t grade, uint8_t sortType);
    void RequestItemList();                              // loads the next page of the visible list
    // returns false if the request can't be sent; the player is told why
    bool RequestBuyProduct(const IProductData& product);

    void GoToBookMarkPage();

    // Selling.
    void GoToRegisteringPage();
    void RequestCancelProduct(const MyProductData& product);
    void AddSettlePageContext(); // opens the list of sold things in front of the current page
    void RemoveSettlePageContext() { settled.reset(); }

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    using Context = ExchangeUINamespace::Context;

    void ProcessGroupDatas(const std::vector<GroupData>& groupDatas, bool hasNextPage) override;
    void ProcessItemDatas(const std::vector<std::shared_ptr<IProductData>>& itemDatas, bool hasNextPage) override;
    void ProcessMyProductDatas(const std::vector<MyProductData>& myProductDatas, bool hasNextPage) override;
    void ProcessBuyProduct(bool isSuccess, int64_t productSeq) override;
    void ProcessCancelRegProduct(bool isSuccess, int64_t seq, uint8_t itemType) override;
    void ProcessBookmarkProduct(const std::vector<GroupData>& groupDatas) override;

    void LeavePage();
    void Ask(const Context& context, std::function<void()> request);
    void SendWaiting();
    bool IsFor(const Context& context) const { return nowProcessingContext == Life(&context); }
    void RequestGroups();
    void ShowGroups();
    void RequestProducts();
    void ShowOffers();
    void RequestSettled();
    void RefreshOwnListings(); // called when something has been sold

    void SetUp();

    std::vector<CategoryHandle> categories;
    std::optional<ExchangeUINamespace::Purchase1Context> groups;
    std::optional<ExchangeUINamespace::Purchase2Context> offers;
    std::optional<ExchangeUINamespace::RegisteredItemContext> registered;
    std::optional<Context> bookmarks;
    std::optional<ExchangeUINamespace::SettlePageContext> settled;
    std::optional<Context> purchase;
    std::vector<std::pair<Life, std::function<void()>>> waiting;
    Life nowProcessingContext; // the page that sent the last request

    Ref<ExchangeUIView> view;
    IExchangeUIModel& Model() { return otherModel ? *otherModel : model; }
    Ref<IExchangeUIModel> otherModel;
    ExchangeUIModel model{*this}; // must be the last member, since its callbacks use the other members
};
