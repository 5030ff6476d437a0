#pragma once
#include "engine/Component.h"

#include <optional>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
enum class eNPCEventType : int;

/// An NPC's name in a box, and an icon for what the NPC offers.
class FieldNpcUI : public Component {
public:
    void Init(const std::string& npcNameString, eNPCEventType iconType,
              const std::optional<std::string>& spriteNameToForce);
    void NameFields(Fields& f) override;

    Ref<Kit2dSlicedSprite> npcNameBox;
    Ref<CustomTextMesh> npcName;
    Ref<Kit2dSprite> typeIcon;
    Ref<SceneObject> nameTransform;
};
