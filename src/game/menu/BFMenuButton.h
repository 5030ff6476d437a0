#pragma once
#include "game/menu/MenuEntries.h"

class CustomTextMesh;
class Kit2dSprite;

/// An icon with a caption and a badge, used for menu entries, menu containers and shortcuts.
class BFMenuButton : public Component {
public:
    Ref<Kit2dUIItem> uiItem;
    Ref<Kit2dSprite> sprite;

    void Dress(std::string_view icon, int captionId, Badges badges);
    void MarkForTutorial(TutorialTag tag);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> textMesh;
    Ref<InducingObject> inducingObject;
};
