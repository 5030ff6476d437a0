#pragma once
#include "engine/Component.h"

#include <functional>

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
struct CashShopData;

/// Shows goods of the beauty shop in a common slot.
class BeautyShopNSlot : public Component {
public:
    using OnClick = std::function<void(const CashShopData& goods)>;

    void Init(const CashShopData* goods, OnClick click = {}); // null empties the slot
    const CashShopData* Data() const { return data; }
    virtual void SetDisplayData();

    void NameFields(Fields& f) override;
    void OnDestroy() override;

protected:
    void OnClickSlot();
    Ref<SceneObject> slotPos;
    float slotWidth = 52; // in pixels
    const CashShopData* data = nullptr;
    OnClick onClick;

private:
    Ref<CommonSlot> slot;
};

/// A slot for goods that are being tried on.
class BeautyShopNEquipSlot : public BeautyShopNSlot {
public:
    void SetDisplayData() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> close; // null for slots that only show the goods to buy
};

/// A row in the list of goods.
class BeautyShopNListSlot : public BeautyShopNSlot {
public:
    /// The callbacks of the row's buttons. A button without a callback is hidden or disabled.
    struct Buttons {
        OnClick view, set, info;
    };
    void InitBtnEvent(Buttons events);
    void SetSelect(bool on);
    void SetPreViewPlaying(bool on);
    bool isSelect() const { return selected; }
    bool isPreViewPlaying() const { return playing; }

    Ref<CommonButton> viewBtn;

    void SetDisplayData() override;
    void NameFields(Fields& f) override;

protected:
    // Overridden by the older shop.
    virtual void ShowTags();
    virtual std::string TimeLeft() const;
    virtual void SetViewBtn();
    void SetViewBtn(bool lit, int textId);
    Ref<SceneObject> hotTag, newTag, saleTag;
    Buttons buttons;

private:
    void ShowPrice();
    Ref<SceneObject> itemPriceBox, setOnlyObj, notForSale, ownedTag;
    Ref<CustomTextMesh> itemName, itemPrice, d_DayText;
    Ref<Kit2dSprite> itemPriceIcon;
    Ref<SceneObject> selectEdgeSprite;
    Ref<Kit2dSlicedSprite> selectBackSprite;
    Ref<CommonButton> setBtn, infoBtn;
    bool selected = false, playing = false;
};
