#pragma once
#include "engine/Observable.h"
#include "engine/SceneObject.h"
#include "engine/Tween.h"

class CharSelectSlotTemplate;
class CommonButton;
class CommonTextLayout;
class CustomUIProgressBar;
class Kit2dSprite;
enum class CharacterSlotState : int;
struct DCharSimpleInfo;

/// The panel with details of the selected character.
class CharDetailView : public Component {
public:
    void Refresh(const DCharSimpleInfo& data);
    void Hide();
    void NameFields(Fields& f) override;

private:
    void SetTexts(const DCharSimpleInfo& data);
    void Animate(const DCharSimpleInfo& data);
    void ShowBars(bool show);

    Ref<SceneObject> rootObj, HaldenRoot, CastorRoot; // each of the last two shows the name in the style of one edition
    Ref<Kit2dSprite> jobIcon, logoImg;
    Ref<CommonTextLayout> txtJobName, txtLv, txtName, HaldenCID, HaldenTextName, txtGuild, txtGuildName, txtExp,
        txtJobLv, txtLatestMap, txtLatestMapName;
    Ref<CustomUIProgressBar> progressBarExp, progressBarJobExp;
    Tween seq;
};

/// The state in which the player selects a character: slots, details and buttons.
class SelectStateUIView : public Component {
public:
    Ref<SceneObject> charSelectSlotTrans, charSelectModelTrans;
    Ref<CharSelectSlotTemplate> charSelectSlotTemplate;

    void Init(Subscriptions& dis);
    void Show();
    void Hide();
    void ShowButtonsFor(CharacterSlotState state);
    void NameFields(Fields& f) override;

private:
    void OnClickStart();
    Ref<CharDetailView> detailView;
    Ref<CommonButton> GameStartBtn, DeleteCharBtn, DeleteCancelBtn;
};
