#pragma once
#include "engine/Component.h"
#include "engine/net/WebRequest.h"

#include <optional>

class CustomTextMesh;
class Kit2dSpriteFromTexture;
struct HouseShopData;

/// Downloads and shows the picture of a product in the housing shop. The window starts and stops the download.
class HousingPreviewUI : public Component {
public:
    void StartLoadPreview(const HouseShopData& goods);
    void StopLoadPreview(); // also hides the picture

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
