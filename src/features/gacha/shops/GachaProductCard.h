#pragma once
#include "engine/Component.h"
#include "game/events/E_GAME_EVENT_TYPE.h"

#include <functional>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dSpriteFromTexture;
class Kit2dUIItem;
class PriceButton;
struct CashShopData;
struct FreeDraw;

/// A gacha draw in the shops with tabs. Three of the draws are also free from time to time.
class GachaProductCard : public Component {
public:
    Ref<CustomTextMesh> ProductTMesh, DescribeTMesh, leftTimeTMash;
    Ref<Kit2dSprite> Product;
    Ref<PriceButton> GachaButton;
    Ref<SceneObject> freeIcon, newIcon;
    Ref<Kit2dUIItem> freeBtn;
    Ref<Kit2dSpriteFromTexture> dropEventSprite;
    // called after the player has confirmed
    std::function<void(const CashShopData&product)> OnGachaButtonEvent, onFreeDraw;

    void Init(const CashShopData& row);
    const CashShopData& Data() const { return *data; }
    // shows the event's picture if the event is running and the picture is downloaded
    void SetDropEvent(E_GAME_EVENT_TYPE kind);

    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

protected:
    virtual void SetLook(const CashShopData& row) = 0;
    virtual bool TakesBlueDia() const = 0;

private:
    void OnClick();
    void OnClickFree();
    void RefreashFreeBtn();
    const CashShopData* data = nullptr;
    const FreeDraw* free = nullptr;
};
