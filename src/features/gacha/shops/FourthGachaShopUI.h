#pragma once
#include "features/gacha/shops/GachaShopWindow.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

/// A large button for a gacha draw: its name, a description with pictures in the text, and its price or the time until
/// the draw is free.
class FourthGachaShopButton : public Component {
public:
    Ref<SceneObject> pricePanelRoot, freeBuyText, descRoot;
    Ref<Kit2dSprite> priceIconSprite, descSprite; // descSprite is copied for each picture in the text
    Ref<CustomTextMesh> priceText, nameText, descText, leftTimeText;
    Ref<Kit2dUIItem> uiItem, odds;

    void Init(const CashShopData& row);
    const CashShopData* Data() const { return cashShopData; }
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void Describe(std::string text);
    const CashShopData* cashShopData = nullptr;
    std::vector<Ref<Kit2dSprite>> descSpriteList;
};

/// The gacha shop with four large buttons. One of them becomes the free pet draw while that is available.
class FourthGachaShopUI : public GachaShopWindow {
public:
    std::vector<Ref<FourthGachaShopButton>> productButtons;
    Ref<Kit2dUIItem> closeButton;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    // For the main tutorial.
    void ShowTutorialDummy();
    Ref<Kit2dUIItem> GetTutorialGachaButton() const { return productButtons.at(0)->uiItem; }
    Ref<Kit2dUIItem> GetTutorialCloseButton() const { return closeButton; }

protected:
    const Rules& Way() const override;

private:
    std::vector<const CashShopData*> LoadGachaProductList();
    void SetButtons(const std::vector<const CashShopData*>& rows);
    void OnClickProductButton(const CashShopData& row);
    void OpenOddsOf(const CashShopData& row);

    bool useFreeProduct = false;   // whether the free draw exists
    bool freeProductFlags = false; // whether the free draw is currently shown
    bool isShowingForcedList = false;
    float timer = 1; // seconds until the next check of the free draw
};
