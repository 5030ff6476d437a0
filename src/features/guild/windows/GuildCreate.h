/*
 * Declares the form for founding a guild, in which a picker fills an emblem and a button starts
 * the checks.
 */
#pragma once
#include "engine/Component.h"
#include "game/guild/GuildType.h"

class CustomInputText;
class CustomTextMesh;
class EmblemPicker;
class EmblemSlot;
class Kit2dSprite;
class PriceButton;

/// Founds a guild of the selected type.
class GuildCreate : public Component {
public:
    // Also empties the form, discarding anything typed or picked before.
    void Init(E_GUILD_TYPE guildType);
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    // Shows a popup for the first problem found.
    bool CheckAvailable();
    void Found();
    E_GUILD_TYPE type{};
    Ref<EmblemSlot> emblem;
    Ref<EmblemPicker> picker;
    Ref<CustomInputText> nameInput, introductionInput;
    Ref<CustomTextMesh> memberCount, typeName, masterName;
    Ref<Kit2dSprite> typeIcon;
    Ref<PriceButton> foundButton;
};
