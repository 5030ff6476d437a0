#pragma once
#include "engine/Component.h"
#include "engine/Routine.h"

#include <functional>
#include <string>

class CustomTextMesh;
class Kit2dSpriteFromTexture;
class Kit2dUIItem;

/// A picture from the server with captions, which explains a feature. It can be closed at any time.
class GuideImagePanel : public Component {
public:
    using Action = std::function<void()>;

    /// In place of the last one; `OnAfterLoading` sets the captions once it shows.
    void ShowImage(std::string fileName, Action OnAfterLoading);
    /// `OnClick` runs when the player closes it.
    void ActiveImageContainer(bool show, Action OnClick);
    void SetText(int index, int text_id);
    void SetText(int index, int text_id, float x, float y, float size);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override { StopLoading(); }

private:
    void StopLoading();
    Routine LoadPreview(class WebRequest www, Action OnAfterLoading);
    void OnClickImageContainer();

    Ref<SceneObject> ImageContainer;
    Ref<Kit2dSpriteFromTexture> ImageSprite;
    Ref<Kit2dUIItem> ImageCloseButton;
    Ref<CustomTextMesh> ImageProgressText;
    std::vector<Ref<CustomTextMesh>> ImageText;
    Routine curWWWCoroutine;
    Action ImagePressEvent;
};
