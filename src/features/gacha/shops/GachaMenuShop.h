#pragma once
#include "features/gacha/shops/GachaProductCard.h"
#include "features/gacha/shops/GachaShopWindow.h"
#include "ground/data/bundles/AsyncImageLoader.h"

#include <array>

class Kit2dUIScrollableArea;

/// A draw shop with a menu of pets, gear and outfits, which each lead to their draws.
class GachaMenuShop : public GachaShopWindow {
public:
    /// One of the three. Its picture is that of an event with more of these prizes.
    struct Tab {
        Ref<SceneObject> hotTag, freeNotice;
        Ref<Kit2dSpriteFromTexture> dropEventSprite;
        void NameFields(Fields& f);
    };
    Ref<SceneObject> GachaMenuScene, GachaProductScene;
    Ref<CustomTextMesh> textTitle;
    std::vector<Tab> tabs;
    Ref<Kit2dUIScrollableArea> gridArea, rowArea; // of which the edition uses one
    Ref<SceneObject> LeftArrow, RightArrow;
    Ref<GachaProductCard> GachaProduct; // copied for each draw

    void ChangeShop(ShopTabType tabType) override; // takes only its own
    const std::vector<Ref<GachaProductCard>>& Product_List() const { return g_product_list; }

    void OnWake() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnFrame() override;
    void StepBack(); // from the draws to the menu, and from there out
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
    // Whose odds stand for the open kind's: the last that costs diamonds, and the last with a bonus. 0: it has none.
    int shownDraw = GrandPetDraw, bonusDraw = 0;
    std::array<AsyncImageLoader, 3> loaders;
};
