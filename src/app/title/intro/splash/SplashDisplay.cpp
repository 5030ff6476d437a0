#include "app/title/intro/splash/SplashDisplay.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

void SplashDisplay::NameFields(Fields& f) {
    f("splashSprite", splashSprite);
    f("background", background);
}

void SplashDisplay::SetTexture(std::shared_ptr<Texture> texture, Color color) {
    splashSprite->Create(splashSprite->spriteCollectionSize, std::move(texture), SpriteAnchor::MiddleCenter);
    SetColor(color);
}

void SplashDisplay::SetColor(Color color) {
    splashSprite->Sprite()->SetColor(color);
    background->SetColor(color);
}
