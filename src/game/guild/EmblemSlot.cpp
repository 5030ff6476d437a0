#include "game/guild/EmblemSlot.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/constants/Colors.h"

COMPONENT(EmblemSlot);

void EmblemSlot::NameFields(Fields& f) {
    f("BG", BG);
    f("BackgroundIcon", BackgroundIcon);
    f("Icon", Icon);
}

void EmblemSlot::Init(const GuildEmblem& emblem) {
    data = emblem;
    SetBGImage();
    SetIconImage();
}

void EmblemSlot::Clear() {
    for (SceneObject* part : {&BG->Object(), &BackgroundIcon->Object(), &Icon->Object()}) part->SetActive(false);
}

static void Show(Kit2dSprite& sprite, const char* name, uint8_t shape, uint8_t color) {
    sprite.Object().SetActive(true);
    sprite.SetSprite(Format(name, shape));
    if (color < std::size(Constants::EmblemColor)) sprite.SetColor(Constants::EmblemColor[color]);
}

void EmblemSlot::SetBGImage() {
    BG->Object().SetActive(true);
    Show(*BackgroundIcon, "GuildBG_{0}", data.bg, data.bgColor);
}
void EmblemSlot::SetIconImage() { Show(*Icon, "GuildMark_{0}", data.icon, data.iconColor); }

void EmblemSlot::SetBG(uint8_t shape) {
    data.bg = shape;
    SetBGImage();
}
void EmblemSlot::SetBGColor(uint8_t color) {
    data.bgColor = color;
    SetBGImage();
}
void EmblemSlot::SetIcon(uint8_t shape) {
    data.icon = shape;
    SetIconImage();
}
void EmblemSlot::SetIconColor(uint8_t color) {
    data.iconColor = color;
    SetIconImage();
}
