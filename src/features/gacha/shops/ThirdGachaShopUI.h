#pragma once
#include "features/gacha/shops/GachaShopWindow.h"
#include "ground/data/tables/items/GiftData.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
struct ItemGameData;

/// The button of a gacha draw. Shows a ticket as its price if the player has one.
class ThirdGachaShopButton : public Component {
public:
    Ref<Kit2dUIItem> uiItem;
    Ref<CustomTextMesh> productCountText, priceText, leftTimeText;
    Ref<SceneObject> pricePannelRoot, freeBuyText;
    Ref<Kit2dSprite> tokenSprite;

    void Init(const CashShopData& row);
    const CashShopData* Data() const { return shopData; }
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void ShowPrice();
    const CashShopData* shopData = nullptr;
};

/// The gacha shop with the comet. Its first tab is always visible, the others only while they have something to sell.
/// Each tab has two draws and advertises prizes; an available free draw replaces its paid one.
class ThirdGachaShopUI : public GachaShopWindow {
public:
    struct Tab {
        Ref<Kit2dUIItem> button;
        Ref<Kit2dSlicedSprite> sprite;
        Ref<CustomTextMesh> text;
        void NameFields(Fields& f);
    };
    /// An advertised prize.
    struct Panel {
        Ref<SceneObject> root;
        Ref<CustomTextMesh> title, main, sub;
        void NameFields(Fields& f);
    };
    std::vector<Tab> tabs; // the basic tab, then the tabs of events
    std::vector<Ref<ThirdGachaShopButton>> gachaButtons;
    // three prizes use the first three panels; two prizes use the fourth and the third
    std::vector<Panel> panels;
    Ref<Kit2dSprite> bannerSprite;
    Ref<SceneObject> popupOnRoot, popupOffROot, popupDateRoot;
    Ref<CustomTextMesh> popupDateText;
    Ref<class GiftSlots> popupSlots;
    Ref<Kit2dUIItem> closeButton;
    std::vector<int> jobGachaTabButtonNameIDs; // indexed by the hero's first job

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    // For the main tutorial.
    void ShowTutorialDummy();
    Ref<ThirdGachaShopButton> GetTutorialGachaButtonObj() const { return gachaButtons.at(0); }
    Ref<Kit2dUIItem> GetTutorialCloseButton() const { return closeButton; }

protected:
    const Rules& Way() const override;
    void OnDrawn() override { ShowProducts(); }

private:
    void InitTabView();
    std::string NameOfTab(const CashShopData& row) const;
    void SelectTab(size_t index);
    void ShowProducts();
    void OnClickProductButton(const CashShopData& row);
    void SetBanner();
    void SetMainItems();
    void FillPanel(const Panel& panel, const ItemGameData* item) const;
    void OpenPromotion();
    void ClosePromotion();
    void OpenNotice();
    void OpenShownOdds();

    size_t curTab = 0;
    std::vector<const CashShopData*> curShowingShopDatas;
    bool isShowingForcedList = false;
    float timer = 1; // seconds until the next check of the free draws
};
