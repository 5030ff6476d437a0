#include "game/character/combat/buffs/BuffIcon.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "user/character/BuffTimeData.h"

COMPONENT(BuffIcon);

static constexpr float inTheField = 0.08f; // scale of the pictures, which were made for windows
static PerRun<std::shared_ptr<SpriteCollection>> spriteCollection;

void BuffIcon::Init(std::shared_ptr<BuffTimeData> debuff) {
    buffTimeData = std::move(debuff);
    if (!*spriteCollection)
        *spriteCollection = BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(
            AssetBundleGroupName::PublicIcon, "BUFF_ICON00");
    if (!*spriteCollection) return;
    iconSprite = Object().Get<Kit2dSprite>();
    if (!iconSprite) iconSprite = Object().Add<Kit2dSprite>();
    iconSprite->SetSprite(*spriteCollection, static_cast<int>(buffTimeData->BuffOption()));
    iconSprite->SetScale({inTheField, inTheField, 1});
    Object().SetLocalPosition({});
}

float BuffIcon::IconHalfWidth() const { return iconSprite ? iconSprite->GetBounds().extents.x : 0; }
float BuffIcon::IconHalfHeight() const { return iconSprite ? iconSprite->GetBounds().extents.y : 0; }

int BuffIcon::CompareTo(const BuffIcon& other) const {
    const double mine = buffTimeData->buffAddTime, theirs = other.buffTimeData->buffAddTime;
    return (mine > theirs) - (mine < theirs);
}
