#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class INightmareQuestService;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;
class RemainTimeText;
struct CashShopData;

/// One of the goods: its price in seeds, and how often it was bought of how often it can be.
class NightmareExchangeUISlot : public Component {
public:
    void SetData(const CashShopData& goods, int bought, std::function<void()> onBuy);
    void NameFields(Fields& f) override;

private:
    void Buy() { onBuy(); }
    void OnClickDetail();
    const CashShopData* data = nullptr;
    std::function<void()> onBuy;
    Ref<Kit2dSprite> goodsSprite;
    Ref<CustomTextMesh> goodsName, morpSeedCount, LimitCount;
};

/// Where the season's seeds buy things.
class NightmareExchangeUI : public OrvaneUIWindow {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    bool IsBusy() const { return isLoading || !guard.IsOpen(); }
    void Load(); // what a season has, and how much of it was bought
    void ShowTabs();
    void ShowList();
    int Bought(const CashShopData& goods) const;
    void AskToBuy(const CashShopData& goods);
    void StartBuyingProcess(const CashShopData& goods);

    INightmareQuestService* service = nullptr; // it lives as long as the game
    RequestGuard guard;
    bool isLoading = false; // the counts of what was bought
    std::vector<const CashShopData*> goodsList;
    std::map<int, int> purchaseCounts; // by product
    int curTab = 0;
    RowList<NightmareExchangeUISlot> list;
    Ref<Kit2dUIToggleButtonGroup> tabMenu;
    Ref<CustomTextMesh> morpSeedCount;
    Ref<RemainTimeText> remainTimeText;
};
