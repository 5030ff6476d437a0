#include "game/npc/talk/old/CommonTalkUIView.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "engine/Tween.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/views/TalkUINpcCutIn.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

static constexpr int ContinueText = 262689;

COMPONENT(CommonTalkUIView);

using Button = CommonTalkUIView::Button;

static constexpr Color Lit{1, 1, 1, 1}, Grey{0.5f, 0.5f, 0.5f, 1}, Clear{0, 0, 0, 0};
static constexpr float FadeSeconds = 0.4f;
static constexpr Vector3 ButtonSize{19.73333f, 7.066667f, 1};

static void SetLocalX(Component& part, float x) {
    const Vector3 at = part.Object().LocalPosition();
    part.Object().SetLocalPosition({x, at.y, at.z});
}

// Buttons.

void CommonTalkUIView::SetSkip(bool enable) { skip->Object().SetActive(enable); }

void CommonTalkUIView::SetNext() {
    const std::string label = cText::GetText(ContinueText);
    if (next->tMesh->Text().find(label) != std::string::npos) return;
    next->Object().SetActive(true);
    next->Object().SetLocalPosition(buttonHolder->LocalPosition() - Vector3{ButtonSize.x / 2, 0, 0});
    next->SetLook("c_btn_6", label);
    next->SetTouchArea({-73.5f, 43, 0}, {170.9333f, 96.00001f, 1});
    next->uiItem->ChangeSound(E_SOUND_PLAY_CONDITION::UI_SOUND_START_ID);
}

void CommonTalkUIView::SetClose() {
    next->SetLook("c_btn_7", cText::GetText(ButtonTexts::Close));
    next->SetTouchArea({}, ButtonSize);
    next->uiItem->ChangeSound(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL1);
}

Button CommonTalkUIView::AddButton(Button original, int id, const std::string& sprite, const std::string& label,
                                   OnClick onClick) {
    const Button button = ButtonList.emplace_back(Instantiate(original, buttonHolder));
    button->Object().SetLocalPosition({});
    button->Object().SetActive(true);
    button->SetLook(sprite, label);
    button->uiItem->OnClick.Add(this, std::move(onClick));
    button->id = id;
    return button;
}

Button CommonTalkUIView::CreateButton(int id, const std::string& sprite, const std::string& label, OnClick onClick) {
    return AddButton(talkButton, id, sprite, label, std::move(onClick));
}

Button CommonTalkUIView::CreateGoodsButton(int id, int price, const std::string& sprite, const std::string& label,
                                           OnClick onClick) {
    const Button button = AddButton(talkGoodsButton, id, sprite, label, std::move(onClick));
    As<CommonTalkeGoodsButton>(button)->priceTMesh->SetText(Format("{0:n0}", price));
    return button;
}

float CommonTalkUIView::ButtonAlign(Button button, float width) const {
    const float own = button->coll->WorldRect().width;
    button->Object().SetPosition(buttonHolder->Position() - Vector3{own / 2 + width, 0, 0});
    return width + own + 1;
}

// Pictures.

bool CommonTalkUIView::ImageHolder::Load(int cutInImage, SpriteAnchor anchor) const {
    const auto pair = ITalkUI::GetCutInTextures(cutInImage);
    if (pair) texture->CreateETC1(texture->spriteCollectionSize, (*pair)[0], (*pair)[1], anchor);
    return pair.has_value();
}

// Fades the picture to a colour. First stops a fade that is still running, which would overwrite later changes.
void CommonTalkUIView::ImageHolder::FadeTo(Color color) const {
    Tweens::KillOf(sprite.Life());
    Tweens::Tint(sprite, color, FadeSeconds);
}

void CommonTalkUIView::ImageHolder::SetColor(Color color) const {
    Tweens::KillOf(sprite.Life());
    sprite->SetColor(color);
}

bool CommonTalkUIView::SetCutInTexture(int cutInImage, int dir) {
    CutInView& place = cutInArr.at(dir);
    place.isActivated = true;
    const bool found = place.Load(cutInImage, SpriteAnchor::LowerRight);
    if (!found) place.SetColor(Clear);
    place.texture->Object().SetActive(found);
    return found;
}

bool CommonTalkUIView::SetUserCharCuInTexture(int cutInImage, int dir) {
    return SetCutInTexture(TalkUINpcCutIn::GetuserCutInID(cutInImage), dir);
}

void CommonTalkUIView::Highlight(int dir) {
    cutInArr.at(dir).FadeTo(Lit);
    const CutInView& other = cutInArr.at(dir == 1 ? 0 : 1);
    other.FadeTo(other.isActivated ? Grey : Clear);
}

void CommonTalkUIView::ShowCutIn_QuestView(int cutInImage) {
    SetCutInTexture(cutInImage, 1);
    cutInArr[0].FadeTo(Clear);
    cutInArr[1].FadeTo(Lit);
}

void CommonTalkUIView::SetImage(int image) {
    imageHolder.FadeTo(image != -1 && imageHolder.Load(image, SpriteAnchor::MiddleCenter) ? Lit : Clear);
}

// Modes.

void CommonTalkUIView::SetScenarioMode(bool isOn) {
    for (const CutInView& place : cutInArr)
        if (place.isActivated) place.FadeTo(isOn ? Clear : Lit);
    talkArea->SetColor(isOn ? Clear : Lit);
    if (isOn) nameTMesh->SetText("");
    talkTMesh->SetTextanchor(isOn ? TextAnchor::UpperCenter : TextAnchor::UpperLeft);
    talkTMesh->SetTextalignment(isOn ? TextAlignment::Center : TextAlignment::Left);
    SetLocalX(*talkTMesh, isOn ? 0 : -72);
    next->background->Object().SetActive(!isOn);
}

void CommonTalkUIView::SetQuestMode(bool isOn) {
    for (const CutInView& place : cutInArr)
        if (isOn || place.isActivated) place.SetColor(isOn ? Clear : Lit);
    // If the box is hidden, moves the portrait down. Otherwise it would float in the air.
    SceneObject& right = cutInArr[1].sprite->Object();
    right.SetLocalPosition({right.LocalPosition().x, isOn ? 0 : cutInRestY, right.LocalPosition().z});
    talkArea->Object().SetActive(!isOn);
    next->Object().SetActive(!isOn);
    buttonHolder->SetActive(!isOn);
}

void CommonTalkUIView::SetGuideTutorialMode() {
    for (const CutInView& place : cutInArr) {
        SceneObject& portrait = place.sprite->Object();
        portrait.SetPosition({portrait.Position().x, portrait.Position().y, talkArea->Object().Position().z - 0.01f});
    }
    SetLocalX(*nameTMesh, -41);
    SetLocalX(*talkTMesh, -38);
    talkTMesh->textArea.x = 1024;
    talkTMesh->Changed();
}

void CommonTalkUIView::OnWake() { cutInRestY = cutInArr.at(1).sprite->Object().LocalPosition().y; }

void CommonTalkUIView::ImageHolder::NameFields(Fields& f) {
    f("texture", texture);
    f("sprite", sprite);
}

void CommonTalkUIView::NameFields(Fields& f) {
    f("background", background);
    f("colorMask", colorMask);
    f("skip", skip);
    f("next", next);
    f("cutInArr", cutInArr);
    f("talkArea", talkArea);
    f("nameTMesh", nameTMesh);
    f("talkTMesh", talkTMesh);
    f("imageHolder", imageHolder);
    f("questHolder", questHolder);
    f("buttonHolder", buttonHolder);
    f("talkButton", talkButton);
    f("talkGoodsButton", talkGoodsButton);
}
