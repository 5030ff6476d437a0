/*
 * Replaces an object's sprite on waking if its list has an entry for the current project type.
 */
#include "ground/ui/language/SpriteLocalizer.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Project.h"

COMPONENT(SpriteLocalizer);

void SpriteLocalizer::ProjectInfo::NameFields(Fields& f) {
    f("projectType", projectType);
    f("newSpriteName", newSpriteName);
}
void SpriteLocalizer::TargetInfos::NameFields(Fields& f) { f("projectInfos", projectInfos); }
void SpriteLocalizer::NameFields(Fields& f) { f("targetInfos", targetInfos); }

void SpriteLocalizer::OnWake() {
    const auto sprite = Object().Get<Kit2dSprite>();
    // The first matching entry wins. Without a match, or without a sprite on the object, the
    // picture stays as it was.
    const auto found = std::ranges::find(targetInfos.projectInfos, Project::currentType(), &ProjectInfo::projectType);
    if (sprite && found != targetInfos.projectInfos.end()) sprite->SetSprite(found->newSpriteName);
}
