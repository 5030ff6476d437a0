#pragma once
#include "engine/Component.h"
#include "engine/net/WebRequest.h"

#include <optional>

class CustomTextMesh;
class Kit2dSpriteFromTexture;
struct HouseShopData;

/// Downloads the picture of something that the housing shop sells, and shows it. Who owns it says when.
class HousingPreviewUI : public Component {
public:
    void StartLoadPreview(const HouseShopData& goods);
    void StopLoadPreview(); // also hides it

    void NameFields(Fields& f) override;
    void OnWake() override { StopLoadPreview(); }
    void OnFrame() override;

private:
    void ShowTexture(const WebRequest& answer);
    Ref<SceneObject> root;
    Ref<Kit2dSpriteFromTexture> picture;
    Ref<CustomTextMesh> progressText, titleText;
    std::optional<WebRequest> running;
};
