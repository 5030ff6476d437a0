#pragma once
#include "engine/SceneObject.h"
#include "game/npc/talk/old/CommonTalkButton.h"

#include <functional>

class Kit2dSpriteFromTexture;
enum class SpriteAnchor : int;

/// The content of the old talk window: two portraits, a box with name and text, a picture, and a row of buttons.
class CommonTalkUIView : public Component {
public:
    using Button = Ref<CommonTalkButton>;
    using OnClick = std::function<void()>;

    struct ImageHolder {
        Ref<Kit2dSpriteFromTexture> texture;
        Ref<Kit2dSprite> sprite;
        bool Load(int cutInImage, SpriteAnchor anchor) const; // false if the picture doesn't exist
        void FadeTo(Color color) const;
        void SetColor(Color color) const; // without fading
        void NameFields(Fields& f);
    };
    struct CutInView : ImageHolder {
        bool isActivated = false; // a picture has been requested
    };

    Ref<Kit2dSprite> background, colorMask, talkArea;
    Ref<Kit2dUIItem> skip;
    Button next;
    std::vector<CutInView> cutInArr; // left and right
    Ref<CustomTextMesh> nameTMesh, talkTMesh;
    ImageHolder imageHolder;
    Ref<SceneObject> questHolder, buttonHolder;
    std::vector<Button> ButtonList; // in order of creation, including hidden ones

    // Buttons.

    void SetSkip(bool enable);
    void SetNext();  // shows the next button, which is pressed by a tap anywhere
    void SetClose(); // turns the next button into a close button, which only reacts to taps on itself
    Button CreateButton(int id, const std::string& background, const std::string& tMesh, OnClick onClick);
    Button CreateGoodsButton(int id, int price, const std::string& background, const std::string& tMesh,
                             OnClick onClick);
    /// Adds the button to the row, which grows to the left. `width` is the row's current width; returns the new one.
    float ButtonAlign(Button button, float width) const;

    // Pictures. If one is missing, its place stays empty.

    bool SetCutInTexture(int cutInImage, int dir);
    bool SetUserCharCuInTexture(int cutInImage, int dir); // the hero; 10000 to 10003: with an expression
    void Highlight(int dir);                              // greys out the other portrait
    void ShowCutIn_QuestView(int cutInImage);             // a single portrait next to the quest panel
    void SetImage(int image);                             // -1 removes the picture

    // Modes.

    void SetScenarioMode(bool isOn); // shows only the text, centred
    void SetQuestMode(bool isOn);    // hides everything for the quest panel
    void SetGuideTutorialMode();     // portraits in front of the box, with the text next to them

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Button AddButton(Button original, int id, const std::string& sprite, const std::string& label, OnClick onClick);

    float cutInRestY = 0;
    Button talkButton;
    Ref<CommonTalkeGoodsButton> talkGoodsButton;
};
