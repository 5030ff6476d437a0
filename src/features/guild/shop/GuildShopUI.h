#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"
#include "user/account/AccountLimitInfo.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;
class PriceButton;
struct GuildShopData;

/// A product, and the condition that prevents the player from buying it, if any.
class GuildShopSlotTemplate : public Component {
public:
    using OnBuy = std::function<void(const GuildShopData&)>;
    void Init(const GuildShopData* product, const AccountLimitInfo::Counts& bought, const OnBuy& onBuy);
    void NameFields(Fields& f) override;

private:
    bool IsConditionMet(); // if not, shows the condition
    void OnClickBuyButton();
    void OnClickDetail();

    const GuildShopData* shopData = nullptr;
    OnBuy onClickBuyButton;
    bool canBuy = true;
    Ref<CustomTextMesh> goodsName, buyLimitationText, bonusText, limitGuildLevelText, limitGuildSkillLevelText;
    Ref<Kit2dSprite> sprite, limitGuildSkillLevelIcon;
    Ref<PriceButton> buyButton;
    Ref<SceneObject> beside;                                // parent of the texts next to the picture
    Ref<SceneObject> limitGuildLevel, limitGuildSkillLevel; // each covers the rest of the slot
};

/// The shop for guild members; most products cost guild coins.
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
    const AccountLimitInfo::Counts* itemPurchasesCountDic = nullptr; // null until loaded; until then, taps are ignored
    int curSelectedTabIndex = 0;
};
