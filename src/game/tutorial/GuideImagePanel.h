#pragma once
#include "engine/Component.h"
#include "engine/Routine.h"

#include <functional>
#include <string>

class CustomTextMesh;
class Kit2dSpriteFromTexture;
class Kit2dUIItem;

/// Explains a feature with a picture from the server and captions. It can be closed at any time.
class GuideImagePanel : public Component {
public:
    using Action = std::function<void()>;

    /// Replaces the current picture. `OnAfterLoading` is called when the new one is visible, and sets the captions.
    void ShowImage(std::string fileName, Action OnAfterLoading);
    /// Shows or hides the panel. `OnClick` is called when the player closes it.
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
