#include "features/housing/placement/OrvaneResourceData.h"

#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/sprites/Kit2dSprite.h"
#include "engine/sprites/Kit2dSpriteAnimator.h"
#include "game/world/stage/StageAnimations.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/maps/StageTiles.h"
#include "user/house/HouseHole.h"

COMPONENT(OrvaneResourceData);

enum Kind { Still, Rotating, Animated };
static constexpr int Mask = -1;

void OrvaneResourceData::Init(const StageFOM& fom, const StagePAL_Tile* tile, const StagePAL_AniCircle* circle,
                              const StagePAL_AniGroup* group) {
    res = {};
    res.type = tile ? Still : circle ? Rotating : Animated;
    res.graysalpha = tile ? tile->GraysAlpha : circle ? circle->GraysAlpha : group ? group->GraysAlpha : 0;
    res.scalex = fom.XScale;
    res.scaley = fom.YScale;
}

bool OrvaneResourceData::RefreshValues() {
    const Vector3 place = Object().LocalPosition();
    const auto sprite = Object().Get<Kit2dSprite>();
    const auto hole = Object().Get<HouseHole>();
    if (res.specialSetting == Mask && hole) {
        res.resource = "mask";
        res.posx = place.x;
        res.posy = place.y;
        res.scalex = hole->size.x;
        res.scaley = hole->size.y;
        return true;
    }
    if (!sprite) return Debugs::LogError(Format("sprite is missing {0}", Object().name)), false;
    res.resource = sprite->SpriteName();
    res.posx = place.x;
    res.posy = place.y;
    res.scalex = sprite->Scale().x;
    res.scaley = sprite->Scale().y;
    if (const auto turning = Object().Get<RotateAnimation>(); turning && res.type == Rotating)
        res.extra = static_cast<int>(turning->speedRotate * 10000);
    if (res.type != Animated) return true;

    const auto animator = Object().Get<Kit2dSpriteAnimator>();
    const auto library = animator && animator->library ? animator->library : sprite->Collection();
    const SpriteClip* clip = animator ? library->FindClip(animator->defaultClip) : nullptr;
    if (!clip || !TryParse(animator->defaultClip, res.extra))
        return Debugs::LogError("an animation without a number"), false;
    groupAniSpriteList.clear();
    for (const int frame : clip->frames) {
        const SpriteDefinition* found = library->Find(frame);
        if (!found) {
            Debugs::LogError(Format("Cannot find sprite definition for index {0} in {1}", frame, library->name));
            return false;
        }
        groupAniSpriteList.push_back(found->name);
    }
    return true;
}
