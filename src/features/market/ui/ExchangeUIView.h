#pragma once
#include "features/market/data/MarketOffers.h"
#include "features/market/ui/ExchangeSlotItems.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class ExchangeUI;
class ExchangeUISettledItemListShower;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;

/// The visible part of the market: a page for each tab, a balloon with today's purchases, and the list of sold things.
class ExchangeUIView : public Component {
public:
    using Groups = std::vector<std::shared_ptr<IGroupSlotItem>>;
    using Products = std::vector<std::shared_ptr<IProductSlotItem>>;

    /// A page. It tells the ExchangeUI where the player goes, and receives replies while it is visible.
    class ViewState {
    public:
        virtual void OnEnterState() = 0;
        virtual void OnExitState() {}
        virtual void ShowItemGroup(const Groups&) {}
        virtual void ShowProducts(const Products&) {}
        virtual void ShowRegisteredItems(const std::vector<MyProductData>&) {}
        virtual bool HasRoomBelow() const { return false; }  // whether the page has too few rows to scroll
        virtual bool BackBtnEventHandler() { return false; } // true if the page handled the back key

    protected:
        ~ViewState() = default;
    };
    ViewState& Page();

    void Open();
    void OnClose();
    bool BackbtnEventHandler(); // true if the back key was handled
    void ShowSettledItems(const std::vector<MyProductData>& sold);
    /// Opens the purchase page with the offers of a bookmark.
    void ShowProductShortCut(const IGroupSlotItem& group);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    enum Task : int { Purchase, Regist, BookMark };
    void OpenTaskPage(int task);
    void OpenSettledItemListShower();
    void SetGuide(int count);
    void HideGuide();

    Ref<ExchangeUI> ui;
    Ref<Kit2dUIToggleButtonGroup> taskTab;
    std::vector<Ref<SceneObject>> taskPageRoots;
    Ref<ExchangeUISettledItemListShower> settlePopup;
    Ref<SceneObject> guideRoot, diaGoods, blueDiaGoods;
    Ref<CustomTextMesh> guideTMesh;
    Ref<Kit2dSprite> guideSprite;
    int curTaskTabIndex = -1;
};
