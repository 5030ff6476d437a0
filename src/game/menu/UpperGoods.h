#pragma once
#include "engine/Component.h"
#include "ground/core/NamedEnum.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class UserCharacterData;

/// Shows one balance, such as gold, with an optional button that leads to where the player can get more.
class GoodsCell : public Component {
public:
    NAMED_MEMBER_ENUM(Kind, int, Elly, Dia, BuddyPoint, GuildCoin, Mileage, SkillPoint, SkillEnchantPoint, BlueDia,
                      GuildPoint, )
    Kind type{};
    Ref<CustomTextMesh> value;
    Ref<Kit2dSprite> icon; // icon and the next member may be null
    Ref<Kit2dUIItem> shopBtn;

    void ClickShopBtn();
    void NameFields(Fields& f) override;
    void OnStart() override;
};

/// Keeps the cells in its children (Kit/Goods) up to date. Hides those that the edition doesn't have.
class UpperGoods : public Component {
public:
    static int64_t GetValue(GoodsCell::Kind goodsType); // 0 if no hero is being played
    bool takesMileage = false; // if true, mileage is shown in every edition, because this window's shop accepts it
    void ShowValues();
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void FitToEdition(GoodsCell& cell) const;
    void FollowCharacter();

    std::vector<Ref<GoodsCell>> goods;
    Ref<UserCharacterData> character;
};
