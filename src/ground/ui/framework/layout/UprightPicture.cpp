#include "ground/ui/framework/layout/UprightPicture.h"

#include "engine/Resources.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/Arrangement.h"

COMPONENT(UprightPicture);

void UprightPicture::NameFields(Fields& f) { f("from", from); }

void UprightPicture::OnLateFrame() {
    const bool upright = IsUpright();
    if (std::exchange(isUpright, upright) == upright) return;
    if (!other) other = Resources::Load<SpriteCollection>(from);
    const auto sprite = Object().Get<Kit2dSprite>();
    const auto last = sprite->Collection();
    sprite->SetSprite(std::exchange(other, last), std::string(sprite->SpriteName()));
}
