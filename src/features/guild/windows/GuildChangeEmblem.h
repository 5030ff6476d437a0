#pragma once
#include "engine/Component.h"

#include <functional>

class CustomTextMesh;
class EmblemPicker;
class GuildSummary;
class PriceButton;

/// Gives the player's guild another emblem, for diamonds.
class GuildChangeEmblem : public Component {
public:
    void InitUI(std::function<void()> closeProc); // that runs once it is done
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    bool CheckAvailable();
    void RequestChangeEmblem();
    std::function<void()> closeProc;
    Ref<GuildSummary> summary; // whose emblem is the preview
    Ref<EmblemPicker> picker;
    Ref<CustomTextMesh> pointText, introduction;
    Ref<PriceButton> changeButton;
};
