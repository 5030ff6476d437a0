#include "game/npc/talk/views/TalkUINpcCutIn.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/npc/talk/ITalkUI.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/ui/framework/layout/RectListeners.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(TalkUINpcCutIn);

void TalkUINpcCutIn::NameFields(Fields& f) {
    f("cutInRoot", cutInRoot);
    f("shakeRoot", shakeRoot);
    f("texture", texture);
    f("sprite", sprite);
    f("rtSetPosition", rtSetPosition);
    f("highlightScale", highlightScale);
    f("cutInScale", cutInScale);
    f("fitToUp", fitToUp);
    InPixels(f, "maximalLocalY", maximalLocalY);
    f("highligtedColor", highligtedColor);
    f("showColor", showColor);
    f("hideColor", hideColor);
    f("useIOSScale", useIOSScale);
}

void TalkUINpcCutIn::Init() {
    refZPos = cutInRoot->LocalPosition().z;
    SetState(State::Hide, 0);
}

// Picture.

int TalkUINpcCutIn::GetuserCutInID(int cutIn) {
    const auto character = FindOwnData();
    if (!character) return 0;
    const int64_t expression = std::abs(int64_t{cutIn}) - 9999;
    return Constants::GetPlayerCutInImage(character->Job(), character->Gender,
                                          expression >= 1 && expression <= 4 ? static_cast<int>(expression) : 0);
}

void TalkUINpcCutIn::SetCutIn(const NpcTalkData& talkData) {
    SetCutInTexture(talkData.TalkerID == 0 ? GetuserCutInID(talkData.CutInImage) : talkData.CutInImage);
    if (!fitToUp) return;
    const auto camera = Kit2dCamera::OfUI();
    const float top = camera->Object().Position().y + camera->UISafeAreaExtents().Top();
    const Vector3 world = cutInRoot->Position();
    cutInRoot->SetPosition({world.x, top - 2 * sprite->GetBounds().extents.y, world.z});
    MoveLocally(*cutInRoot, {CutXPos(), std::min(cutInRoot->LocalPosition().y, maximalLocalY)});
}

void TalkUINpcCutIn::SetCutInTexture(int cutInImage) {
    const auto pair = ITalkUI::GetCutInTextures(cutInImage);
    if (!pair || (*pair)[0] == texture->texture) return;
    texture->CreateETC1(texture->spriteCollectionSize, (*pair)[0], (*pair)[1], texture->anchor);
    SetScale(CurScaleFactor);
}

void TalkUINpcCutIn::FlipX(bool value) {
    cutInScale.x = std::copysign(cutInScale.x, value ? -1.f : 1.f);
    SetScale(CurScaleFactor);
}

void TalkUINpcCutIn::SetAnchor(RectPos posAnchor, SpriteAnchor spriteAnchor) {
    if (std::exchange(texture->anchor, spriteAnchor) != spriteAnchor) texture->ForceBuild();
    if (rtSetPosition->CurAnchor() != posAnchor) rtSetPosition->SetSetting(posAnchor, 0, 0);
}

// State and position.

void TalkUINpcCutIn::Span::Begin(float time) {
    start = Clock::RealTime();
    finish = start + time;
}

float TalkUINpcCutIn::Span::Advance() {
    const double t = std::clamp((Clock::RealTime() - start) / (finish - start), 0., 1.);
    if (t == 1) finish = start;
    return static_cast<float>(t);
}

void TalkUINpcCutIn::SetState(State state, float time) {
    CurState = state;
    if (time == 0) BlendLook(1);
    SetZOffset(state == State::Highlighted ? -0.001f : 0);
    stateAnim.Begin(time);
}

void TalkUINpcCutIn::SetLocalPos(float x, float time) {
    if (time == 0) SetPos(x);
    destinationPos = x;
    moveAnim.Begin(time);
}

// Each frame blends from the current look, not from the initial one, which makes the change smoother.
void TalkUINpcCutIn::OnFrame() {
    if (stateAnim.IsRunning()) BlendLook(stateAnim.Advance());
    if (moveAnim.IsRunning()) SetPos(std::lerp(CutXPos(), destinationPos, moveAnim.Advance()));
}

void TalkUINpcCutIn::BlendLook(float t) {
    const bool lit = CurState == State::Highlighted;
    const Color from = sprite->Color(), to = lit ? highligtedColor : CurState == State::Show ? showColor : hideColor;
    sprite->SetColor({std::lerp(from.r, to.r, t), std::lerp(from.g, to.g, t), std::lerp(from.b, to.b, t),
                      std::lerp(from.a, to.a, t)});
    SetScale(std::lerp(CurScaleFactor, lit ? highlightScale : 1, t));
}

void TalkUINpcCutIn::SetScale(float val) {
    CurScaleFactor = val;
    texture->SetScale({cutInScale.x * val, cutInScale.y * val, cutInScale.z}, useIOSScale);
}

void TalkUINpcCutIn::SetZOffset(float offset) {
    const Vector3 place = cutInRoot->LocalPosition();
    cutInRoot->SetLocalPosition({place.x, place.y, refZPos + offset});
}

void TalkUINpcCutIn::SetPos(float x) { MoveLocally(*cutInRoot, {x, cutInRoot->LocalPosition().y}); }
