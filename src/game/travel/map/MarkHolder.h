#pragma once
#include "engine/SceneObject.h"

class NpcControl;

/// All marks of one kind on a small map.
class MarkHolder : public Component {
public:
    Ref<SceneObject> markTemplate; // the object itself or one of its children has a sprite

    /// Adds a mark at a position in this object's space. If `sprite` is empty, the mark has the template's sprite.
    Ref<SceneObject> Add(Vector2 place, const std::string& sprite = {});
    void Clear();
    void NameFields(Fields& f) override;
};

/// The sprite that shows what an NPC offers. The world map distinguishes fewer kinds.
enum class MarkedOn { Minimap, WorldMap };
std::string NpcMarkOf(const NpcControl& npc, MarkedOn map);
