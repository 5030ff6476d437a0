#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
struct PushBarUIBroadSlotData;
struct PushBarUINotiSlotData;

/// A notice on the push bar: title, text and icon, or a question.
class PushBarGameNotiTemplate : public Component {
public:
    Ref<Kit2dUIItem> bgButton, buttonView_NoButton, buttonView_YesButton;
    Ref<Kit2dSlicedSprite> bgSprite;

    void SetView(const PushBarUINotiSlotData& data);
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> basicView, buttonView;
    Ref<CustomTextMesh> basicView_NameText, basicView_NotiText, buttonView_Text;
    Ref<Kit2dSprite> basicView_NotiSprite;
};

/// A megaphone message on the push bar.
class PushBarBroadcastingTemplate : public Component {
public:
    void Init(const PushBarUIBroadSlotData& data);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> icon;
    Ref<CustomTextMesh> nameText, talkText;
};
