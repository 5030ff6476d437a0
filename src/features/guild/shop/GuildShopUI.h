#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"
#include "user/account/AccountLimitInfo.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;
class PriceButton;
struct GuildShopData;

/// A product, and what still keeps the player from buying it.
class GuildShopSlotTemplate : public Component {
public:
    using OnBuy = std::function<void(const GuildShopData&)>;
    void Init(const GuildShopData* product, const AccountLimitInfo::Counts& bought, const OnBuy& onBuy);
    void NameFields(Fields& f) override;

private:
    bool IsConditionMet(); // shows it otherwise
    void OnClickBuyButton();
    void OnClickDetail();

    const GuildShopData* shopData = nullptr;
    OnBuy onClickBuyButton;
    bool canBuy = true;
    Ref<CustomTextMesh> goodsName, buyLimitationText, bonusText, limitGuildLevelText, limitGuildSkillLevelText;
    Ref<Kit2dSprite> sprite, limitGuildSkillLevelIcon;
    Ref<PriceButton> buyButton;
    Ref<SceneObject> beside;                                // what is told next to the picture
    Ref<SceneObject> limitGuildLevel, limitGuildSkillLevel; // cover the rest of it
};

/// What members buy, mostly for guild coins.
class GuildShopUI : public OrvaneUIWindow {
public:
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void Paint();
    void OnTabChanged();
    void SelectTab(int index);
    void ShowGoodsList();
    void OnBuyButtonClicked(const GuildShopData& product);
    void StartBuyingProcess(const GuildShopData& product);

    Ref<Kit2dUIToggleButtonGroup> goodsTypeTab;
    RowList<GuildShopSlotTemplate> goods;
    std::vector<std::pair<int, std::string>> tabInfoList;
    const AccountLimitInfo::Counts* itemPurchasesCountDic = nullptr; // until it is known, nothing can be touched
    int curSelectedTabIndex = 0;
};
