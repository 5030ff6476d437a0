#pragma once
#include "features/gacha/shops/GachaProductCard.h"
#include "features/gacha/shops/GachaShopWindow.h"
#include "ground/data/bundles/AsyncImageLoader.h"

#include <array>

class Kit2dUIScrollableArea;

/// A gacha shop with a menu of pets, gear and outfits, each of which opens a list of draws.
class GachaMenuShop : public GachaShopWindow {
public:
    /// An entry of the menu. Its picture advertises the event that adds prizes of this kind.
    struct Tab {
        Ref<SceneObject> hotTag, freeNotice;
        Ref<Kit2dSpriteFromTexture> dropEventSprite;
        void NameFields(Fields& f);
    };
    Ref<SceneObject> GachaMenuScene, GachaProductScene;
    Ref<CustomTextMesh> textTitle;
    std::vector<Tab> tabs;
    Ref<Kit2dUIScrollableArea> gridArea, rowArea; // each edition uses only one of these two
    Ref<SceneObject> LeftArrow, RightArrow;
    Ref<GachaProductCard> GachaProduct; // copied for each draw

    void ChangeShop(ShopTabType tabType) override; // ignores tabs of other shops
    const std::vector<Ref<GachaProductCard>>& Product_List() const { return g_product_list; }

    void OnWake() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnFrame() override;
    void StepBack(); // goes back from the draws to the menu, or closes the shop
    bool OnClickBackBtn() override {
        StepBack();
        return false;
    }
    void NameFields(Fields& f) override;

protected:
    virtual bool ShowsInOneRow() const = 0;
    virtual bool HasFreePet() const = 0;
    virtual bool SendsAsFreeGatcha() const = 0;
    int ProductOfOdds(bool withBonus) const override;
    void OnEventsEnded() override { LoadDropEvent(); }

private:
    void SetScene(bool isGachaMenuScene);
    void ShowFreeNotices();
    void ShowBonusButton();
    void SetProduct(ShopTabType tab);
    void OpenPets() { SetProduct(ShopTabType::GachaShop_Pet); }
    void OpenGear() { SetProduct(ShopTabType::GachaShop_Item); }
    void OpenCostumes() { SetProduct(ShopTabType::GachaShop_Costume); }
    void LoadDropEvent();
    void ShowDropEvent(size_t tab);

    std::vector<Ref<GachaProductCard>> g_product_list;
    // The draws whose odds are shown for the open tab: the last one that costs diamonds, and the last one with a bonus
    // (0 if there is none).
    int shownDraw = GrandPetDraw, bonusDraw = 0;
    std::array<AsyncImageLoader, 3> loaders;
};
