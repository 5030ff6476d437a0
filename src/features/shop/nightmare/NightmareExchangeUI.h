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

/// A product: its price in seeds, and how many of the available number the player has bought.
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

/// The shop where the player spends the season's seeds.
class NightmareExchangeUI : public OrvaneUIWindow {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    bool IsBusy() const { return isLoading || !guard.IsOpen(); }
    void Load(); // the season's products, and how many of each were bought
    void ShowTabs();
    void ShowList();
    int Bought(const CashShopData& goods) const;
    void AskToBuy(const CashShopData& goods);
    void StartBuyingProcess(const CashShopData& goods);

    INightmareQuestService* service = nullptr; // exists as long as the game runs
    RequestGuard guard;
    bool isLoading = false; // while the purchase counts are loading
    std::vector<const CashShopData*> goodsList;
    std::map<int, int> purchaseCounts; // by product id
    int curTab = 0;
    RowList<NightmareExchangeUISlot> list;
    Ref<Kit2dUIToggleButtonGroup> tabMenu;
    Ref<CustomTextMesh> morpSeedCount;
    Ref<RemainTimeText> remainTimeText;
};
