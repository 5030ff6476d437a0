#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"

class CommonSlot;
class CustomTextMesh;
class HousingShopGoodsTemplate;
class Kit2dUIToggleButtonGroup;
class PriceButton;
struct HouseShopData;

/// Sells houses, furniture, skins and backgrounds.
class HousingShopUI : public OrvaneUIWindow {
public:
    Ref<SceneObject> ShopMidPos; // meant for guides, but unused

    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest&) override;
    void OnFrame() override;

private:
    using Goods = std::vector<const HouseShopData*>;
    static constexpr int FurnitureTab = 0, HousingTab = 1;

    void Show();
    void ShowGoodsOf(const Record& ownedSkins);
    void OnTabChange();
    void ShowList(const Goods& goods);
    void ShowDescription(const HouseShopData& goods);
    void ShowEndOfSale(const HouseShopData& goods);
    void CloseDescShower();
    void BuyGoods();
    void Pay(const HouseShopData& goods);
    void OnBought(const HouseShopData& goods, bool isSentByMail);
    void FinishHousePurchase();

    Ref<Kit2dUIToggleButtonGroup> tab;
    RowList<HousingShopGoodsTemplate> list;
    Ref<SceneObject> emptyListNotice, descRoot, slotPos;
    Ref<CustomTextMesh> goodsName, goodsType, dday, decoPoint, desc;
    Ref<PriceButton> buyButton;
    Ref<CommonSlot> commonSlot;

    Goods furnitureGoodsList, housingGoodsList;
    const HouseShopData* nowShowingData = nullptr;
    bool isRegistered = false; // whether the handlers of the tabs have been set
    RequestGuard guard;
};
