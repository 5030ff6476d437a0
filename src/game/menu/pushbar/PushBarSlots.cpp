#include "game/menu/pushbar/PushBarSlots.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/menu/pushbar/PushBarLanes.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(PushBarGameNotiTemplate);
COMPONENT(PushBarBroadcastingTemplate);

void PushBarGameNotiTemplate::SetView(const PushBarUINotiSlotData& data) {
    basicView->SetActive(data.UseBasicView);
    buttonView->SetActive(!data.UseBasicView);
    if (!data.UseBasicView) return buttonView_Text->SetText(data.Title);
    basicView_NameText->SetText(data.Title);
    basicView_NotiText->SetText(data.Description);
    basicView_NotiSprite->SetSprite(data.Icon);
}

void PushBarGameNotiTemplate::NameFields(Fields& f) {
    f("bgButton", bgButton);
    f("bgSprite", bgSprite);
    f("basicView", basicView);
    f("buttonView", buttonView);
    f("NameText", basicView_NameText);
    f("NotiText", basicView_NotiText);
    f("NotiSprite", basicView_NotiSprite);
    f("Question", buttonView_Text);
    f("NoButton", buttonView_NoButton);
    f("YesButton", buttonView_YesButton);
}

void PushBarBroadcastingTemplate::Init(const PushBarUIBroadSlotData& data) {
    nameText->SetText(data.NickName);
    talkText->SetText(data.Text);
    GameObjectUtils::SetFaceIcon(icon, data.Job, data.Gender);
}

void PushBarBroadcastingTemplate::NameFields(Fields& f) {
    f("icon", icon);
    f("nameText", nameText);
    f("talkText", talkText);
}
