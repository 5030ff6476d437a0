/*
 * Builds four rows of eight cells from one template and forwards each pick to the emblem preview
 * being followed. The Parts table gives every row its cell type and the EmblemSlot setter it
 * drives, and a row's position there is also its index in groups. A tap runs Touched, then the
 * cell's callback, then Pick, which stores the number, moves the highlight and updates the
 * preview. Picks are recorded even when no preview has been set through Follow.
 */
#include "features/guild/windows/EmblemPicker.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/guild/EmblemSlot.h"
#include "ground/data/tables/constants/Colors.h"

COMPONENT(GuildEmblemShapeSlot);
COMPONENT(EmblemPicker);

// A cell.

void GuildEmblemShapeSlot::NameFields(Fields& f) {
    f("Select", Select);
    f("image", image);
    f.Action("Touched", &GuildEmblemShapeSlot::Touched);
}

void GuildEmblemShapeSlot::Init(Type slotType, uint8_t value, std::function<void()> onSelect) {
    OnSelect = std::move(onSelect);
    if (slotType == Type::bg) image->SetSprite(Format("GuildBG_{0}", value));
    if (slotType == Type::icon) {
        image->SetSprite(Format("GuildMark_{0}", value));
        image->SetDimensions(image->Dimensions() * 1.5f); // the sprites of the emblem's parts have wide margins
    }
    if (slotType == Type::color) image->SetColor(Constants::EmblemColor[value]);
    SetSelected(false);
}

void GuildEmblemShapeSlot::SetSelected(bool on) { Select->SetActive(on); }

// The four groups of cells.

using Type = GuildEmblemShapeSlot::Type;
// Cell values run from 0 to 7, so the sprites GuildBG_0 to GuildBG_7 and the same range of
// EmblemColor must exist.
static constexpr int Choices = 8;
static constexpr struct {
    const char* row;
    Type type;
    void (EmblemSlot::*set)(uint8_t);
} Parts[] = {
    {"groundShapes", Type::bg, &EmblemSlot::SetBG},
    {"groundColors", Type::color, &EmblemSlot::SetBGColor},
    {"markShapes", Type::icon, &EmblemSlot::SetIcon},
    {"markColors", Type::color, &EmblemSlot::SetIconColor},
};

void EmblemPicker::NameFields(Fields& f) {
    for (size_t i = 0; i < std::size(Parts); i++) f(Parts[i].row, groups[i].row);
    f("slotTemplate", slotTemplate);
}

void EmblemPicker::OnWake() {
    for (size_t group = 0; group < groups.size(); group++)
        for (int number = 0; number < Choices; number++) {
            auto& cell = groups[group].cells.emplace_back(Instantiate(slotTemplate, groups[group].row));
            cell->Init(Parts[group].type, static_cast<uint8_t>(number), [=, this] { Pick(group, number); });
        }
}

void EmblemPicker::Pick(size_t group, int number) {
    groups[group].picked = number;
    for (int i = 0; i < std::ssize(groups[group].cells); i++)
        groups[group].cells[static_cast<size_t>(i)]->SetSelected(i == number);
    // Clearing passes -1, which would become 255 as a uint8_t, so the preview keeps its last look
    // and whoever clears the picker must reset the preview separately.
    if (preview && number >= 0) ((*preview).*Parts[group].set)(static_cast<uint8_t>(number));
}

void EmblemPicker::Follow(Ref<EmblemSlot> slot) { preview = slot; }
bool EmblemPicker::IsComplete() const {
    return std::ranges::none_of(groups, [](const Group& each) { return each.picked < 0; });
}
void EmblemPicker::Clear() {
    for (size_t i = 0; i < groups.size(); i++) Pick(i, -1);
}
