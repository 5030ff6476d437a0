#pragma once
#include "engine/SceneObject.h"

/// Shows the icons with these names below each other, each with its sprite id.
class IconNumFinder : public Component {
public:
    static constexpr char sp[] = "\n\r"; // separators
    std::string iconName;                // names of the icons
    Ref<SceneObject> icon;               // a sprite whose first child is a text
    Ref<SceneObject> emptyObj;
    Ref<SceneObject> text;
    std::string iconNameSave; // the ids found, one per line; -1 if the collection has no such name

    void IconFinding();
    void NameFields(Fields& f) override;
};
