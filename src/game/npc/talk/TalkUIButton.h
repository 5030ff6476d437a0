#pragma once
#include "engine/SceneObject.h"

#include <functional>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

enum class TalkUIButtonStyle : int { Yes = 0, No = 1, Token = 2, QuestMake = 3 };

/// An answer button below a talk.
class TalkUIButton : public Component {
public:
    int ID = 0;

    void Init(int id, std::function<void(int)> onClick);
    /// With style Token it shows a price: data1 is the gift type's key, data2 the amount.
    void SetStyle(const std::string& label, TalkUIButtonStyle style, int data1, int data2);
    void SetPadding(Vector2 padding);

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    Ref<Kit2dUIItem> item;
    Ref<Kit2dSprite> bg, tokenSprite;
    Ref<CustomTextMesh> labelText, tokenText;
    Ref<SceneObject> tokenRoot, questIconGO;
    float blinkTime = 0;
};
