#pragma once
#include "features/market/data/ExchangeUIModel.h"
#include "features/market/ui/CategoryHandle.h"
#include "features/market/ui/ExchangeUIView.h"
#include "ground/core/util/PagedList.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

/// What the player looks at on the market, and what is on its way.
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

/// The player market: offers of others, own listings and bookmarks, which its view shows. The view's pages say where
/// the player goes; the answers come back to the page that shows. One request is out at a time; what a page asks for
/// meanwhile waits, and is dropped with the page.
class ExchangeUI : public OrvaneUIWindow, public IExchangeUI {
public:
    using Groups = ExchangeUINamespace::Groups;
    using Products = ExchangeUINamespace::Products;

    /// Another one than the server answers, as long as it lives.
    void SetModel(Ref<IExchangeUIModel> other) { otherModel = other; }

    const std::vector<CategoryHandle>& Categories() const { return categories; }

    // Buying.
    void GotoMain();
    void GotoPurchase1(const CategoryHandle& category, uint8_t subType, bool ignoreOverLevel, const std::string& name);
    void RefreshItemList(); // that search, anew
    void ApplyPurchase1FilterSetting(bool ignoreOverLevel, const std::string& name);
    void GotoPurchase2(int groupID, uint8_t grade, uint8_t sortType, const CategoryHandle& category);
    void ApplyPurchase2FilterSetting(uint8_t grade, uint8_t sortType);
    void RequestItemList();                              // the next page of what shows
    bool RequestBuyProduct(const IProductData& product); // whether it is on its way

    void GoToBookMarkPage();

    // Selling.
    void GoToRegisteringPage();
    void RequestCancelProduct(const MyProductData& product);
    void AddSettlePageContext(); // what has been sold, over whatever page shows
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
    void RefreshOwnListings(); // one has been sold

    void SetUp();

    std::vector<CategoryHandle> categories;
    std::optional<ExchangeUINamespace::Purchase1Context> groups;
    std::optional<ExchangeUINamespace::Purchase2Context> offers;
    std::optional<ExchangeUINamespace::RegisteredItemContext> registered;
    std::optional<Context> bookmarks;
    std::optional<ExchangeUINamespace::SettlePageContext> settled;
    std::optional<Context> purchase;
    std::vector<std::pair<Life, std::function<void()>>> waiting;
    Life nowProcessingContext; // who asked last

    Ref<ExchangeUIView> view;
    IExchangeUIModel& Model() { return otherModel ? *otherModel : model; }
    Ref<IExchangeUIModel> otherModel;
    ExchangeUIModel model{*this}; // the last: what it still calls is there
};
