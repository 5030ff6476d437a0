#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;
struct ItemShopData;
enum class ShopType : int;

/// The name of the groom or bride who receives gifts from this shop; empty outside of the wedding hall.
std::string WeddingGiftsFor(ShopType type); // defined in features/marriage

/// A row of the list: one thing that an NPC sells.
struct NPCShopBuyLine {
    const ItemShopData* data = nullptr;
    bool isSelected = false;
    std::function<void(const ItemShopData&)> onTouch;
};

class NPCShopBuySlot : public Component, public IWrapContentChild<NPCShopBuyLine> {
public:
    Ref<SceneObject> itemPos, Select;
    Ref<CustomTextMesh> Name, Price, Level;
    Ref<Kit2dSprite> tokenIcon;
    void SetData(const NPCShopBuyLine& newLine) override;
    void OnTouch();
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    NPCShopBuyLine line;
    Ref<CommonSlot> itemSlotObj;
};

/// An NPC's shop: everything that the player's hero may buy there, in up to four tabs.
class NPCShop_BuyListUI : public OrvaneUIWindow {
public:
    Ref<Kit2dUIToggleButtonGroup> tabToggleGroup;
    Ref<WrapContent> scrollArea;

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    using Lines = std::vector<const ItemShopData*>;
    struct Tab {
        std::string name;
        Lines lines;
    };
    void FillTabs();
    std::string TabOf(const ItemShopData& line) const;
    void OnChangeTabToggle();
    void Repaint(bool fromTheTop);
    void OnSelectItem(const ItemShopData& line);
    void ShowDetail();
    void HideDetail();
    void BuyShopItem(const ItemShopData& line);
    void OnBought(const ItemShopData& line);

    std::vector<Tab> tabs;
    size_t currentShowIndex = 0;
    const ItemShopData* selected = nullptr;
    IWrapContentHelper<NPCShopBuySlot, NPCShopBuyLine> list;
};
