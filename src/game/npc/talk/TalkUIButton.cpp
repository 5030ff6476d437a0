#include "game/npc/talk/TalkUIButton.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/ui/framework/layout/RectListeners.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(TalkUIButton);

void TalkUIButton::NameFields(Fields& f) {
    f("item", item);
    f("bg", bg);
    f("labelText", labelText);
    f("tokenRoot", tokenRoot);
    f("tokenSprite", tokenSprite);
    f("tokenText", tokenText);
    f.Optional("questIconGO", questIconGO);
}

void TalkUIButton::Init(int id, std::function<void(int)> onClick) {
    ID = id;
    item->OnClick.Add(this, [this, onClick] { onClick(ID); });
}

void TalkUIButton::SetStyle(const std::string& label, TalkUIButtonStyle style, int data1, int data2) {
    labelText->SetText(label);
    labelText->ForceRebuild();
    if (style >= TalkUIButtonStyle::Yes && style <= TalkUIButtonStyle::QuestMake)
        bg->SetSprite(style == TalkUIButtonStyle::No ? "c_btn_7" : "c_btn_6");
    tokenRoot->SetActive(style == TalkUIButtonStyle::Token);
    if (style == TalkUIButtonStyle::Token) {
        tokenSprite->SetSprite(Constants::GetGiftIconString(GiftType::GetGiftType(data1)));
        tokenText->SetText(Format("{0:n0}", data2));
        tokenText->ForceRebuild();
    }
    if (questIconGO) questIconGO->SetActive(style == TalkUIButtonStyle::QuestMake);
    blinkTime = 0;
}

void TalkUIButton::SetPadding(Vector2 padding) {
    const auto sizer = item->Object().Get<RTSetBoxColliderSize>();
    if (sizer) {
        sizer->SetPadding(padding.x, padding.y);
        sizer->Refresh();
    }
}

// Fades the quest mark in and out once a second.
void TalkUIButton::OnFrame() {
    if (!questIconGO || !questIconGO->ActiveSelf()) return;
    blinkTime = std::fmod(blinkTime + Clock::DeltaTime(), 1.f);
    questIconGO->Get<Kit2dSprite>()->SetAlpha(1 - std::fabs(2 * blinkTime - 1));
}
