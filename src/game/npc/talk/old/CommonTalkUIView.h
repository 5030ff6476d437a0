#pragma once
#include "engine/SceneObject.h"
#include "game/npc/talk/old/CommonTalkButton.h"

#include <functional>

class Kit2dSpriteFromTexture;
enum class SpriteAnchor : int;

/// What the old talk window shows: two portraits, a box with a name and a line, a picture, and a row of buttons.
class CommonTalkUIView : public Component {
public:
    using Button = Ref<CommonTalkButton>;
    using OnClick = std::function<void()>;

    struct ImageHolder {
        Ref<Kit2dSpriteFromTexture> texture;
        Ref<Kit2dSprite> sprite;
        bool Load(int cutInImage, SpriteAnchor anchor) const; // false if there is no such picture
        void FadeTo(Color color) const;
        void SetColor(Color color) const; // at once
        void NameFields(Fields& f);
    };
    struct CutInView : ImageHolder {
        bool isActivated = false; // a picture was asked for
    };

    Ref<Kit2dSprite> background, colorMask, talkArea;
    Ref<Kit2dUIItem> skip;
    Button next;
    std::vector<CutInView> cutInArr; // left and right
    Ref<CustomTextMesh> nameTMesh, talkTMesh;
    ImageHolder imageHolder;
    Ref<SceneObject> questHolder, buttonHolder;
    std::vector<Button> ButtonList; // in the order of their making, also the hidden ones

    // Buttons.

    void SetSkip(bool enable);
    void SetNext();  // a touch anywhere presses it
    void SetClose(); // the same button, which now takes only its own touches
    Button CreateButton(int id, const std::string& background, const std::string& tMesh, OnClick onClick);
    Button CreateGoodsButton(int id, int price, const std::string& background, const std::string& tMesh,
                             OnClick onClick);
    /// Puts it into the row, which grows to the left and is `width` wide so far. Gives the new width.
    float ButtonAlign(Button button, float width) const;

    // Pictures. A missing one empties its place.

    bool SetCutInTexture(int cutInImage, int dir);
    bool SetUserCharCuInTexture(int cutInImage, int dir); // 10000 to 10003 are the expressions
    void Highlight(int dir);                              // and the other portrait turns grey
    void ShowCutIn_QuestView(int cutInImage);             // alone, beside the quest panel
    void SetImage(int image);                             // -1 takes it away

    // Presentations.

    void SetScenarioMode(bool isOn); // the line alone, centred
    void SetQuestMode(bool isOn);    // all makes way for the quest panel
    void SetGuideTutorialMode();     // the portraits stand before the box, the texts beside them

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Button AddButton(Button original, int id, const std::string& sprite, const std::string& label, OnClick onClick);

    float cutInRestY = 0;
    Button talkButton;
    Ref<CommonTalkeGoodsButton> talkGoodsButton;
};
