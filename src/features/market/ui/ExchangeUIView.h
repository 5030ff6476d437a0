#pragma once
#include "features/market/data/MarketOffers.h"
#include "features/market/ui/ExchangeSlotItems.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class ExchangeUI;
class ExchangeUISettledItemListShower;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;

/// What shows of the market: a page behind each tab, the day's purchases in a balloon, and what has been sold.
class ExchangeUIView : public Component {
public:
    using Groups = std::vector<std::shared_ptr<IGroupSlotItem>>;
    using Products = std::vector<std::shared_ptr<IProductSlotItem>>;

    /// A page. It says to the ExchangeUI where the player goes, and hears of the answers while it shows.
    class ViewState {
    public:
        virtual void OnEnterState() = 0;
        virtual void OnExitState() {}
        virtual void ShowItemGroup(const Groups&) {}
        virtual void ShowProducts(const Products&) {}
        virtual void ShowRegisteredItems(const std::vector<MyProductData>&) {}
        virtual bool HasRoomBelow() const { return false; }  // its rows don't fill the window, so it can't be pulled
        virtual bool BackBtnEventHandler() { return false; } // whether it used the key up

    protected:
        ~ViewState() = default;
    };
    ViewState& Page();

    void Open();
    void OnClose();
    bool BackbtnEventHandler(); // whether something used the key up
    void ShowSettledItems(const std::vector<MyProductData>& sold);
    /// The offers of a bookmark, on the first page.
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
