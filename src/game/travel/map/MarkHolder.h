#pragma once
#include "engine/SceneObject.h"

class NpcControl;

/// The marks of one kind on a small map.
class MarkHolder : public Component {
public:
    Ref<SceneObject> markTemplate; // its sprite is on it or below it

    /// At a place in this object's space; without a sprite it keeps the template's.
    Ref<SceneObject> Add(Vector2 place, const std::string& sprite = {});
    void Clear();
    void NameFields(Fields& f) override;
};

/// The sprite that shows what an NPC has for the player. The world map tells fewer kinds apart.
enum class MarkedOn { Minimap, WorldMap };
std::string NpcMarkOf(const NpcControl& npc, MarkedOn map);
