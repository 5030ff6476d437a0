#pragma once
#include "engine/SceneObject.h"

/// Shows the icons of some names one below the other, each with its sprite id.
class IconNumFinder : public Component {
public:
    static constexpr char sp[] = "\n\r"; // between the names
    std::string iconName;                // the names
    Ref<SceneObject> icon;               // a sprite, with a text as its first child
    Ref<SceneObject> emptyObj;
    Ref<SceneObject> text;
    std::string iconNameSave; // the ids found, a line each; -1 where the collection has no such name

    void IconFinding();
    void NameFields(Fields& f) override;
};
