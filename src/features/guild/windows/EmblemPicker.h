#pragma once
#include "engine/Component.h"

#include <array>
#include <functional>
#include <vector>

class EmblemSlot;
class Kit2dSprite;

/// A shape or colour that the player can pick.
class GuildEmblemShapeSlot : public Component {
public:
    enum class Type : int { icon = 0, bg = 1, color = 2 };
    void Init(Type slotType, uint8_t value, std::function<void()> OnSelect);
    void SetSelected(bool on);
    void NameFields(Fields& f) override;

private:
    void Touched() { OnSelect(); }
    Ref<SceneObject> Select;
    Ref<Kit2dSprite> image;
    std::function<void()> OnSelect;
};

/// Lets the player design a guild's emblem part by part, with a preview.
class EmblemPicker : public Component {
public:
    void Follow(Ref<EmblemSlot> preview);
    bool IsComplete() const; // whether every part has been picked
    void Clear();            // clears the selection
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    struct Group {
        Ref<SceneObject> row;
        std::vector<Ref<GuildEmblemShapeSlot>> cells;
        int picked = -1;
    };
    void Pick(size_t group, int number);
    std::array<Group, 4> groups;
    Ref<GuildEmblemShapeSlot> slotTemplate;
    Ref<EmblemSlot> preview;
};
