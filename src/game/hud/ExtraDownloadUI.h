#pragma once
#include "engine/Component.h"
#include "engine/Routine.h"
#include "engine/Vector.h"

#include <vector>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dUIItem;

/// Shown over the field: downloads the voices that the data check skipped, and shows the progress.
class ExtraDownloadUI : public Component {
public:
    /// The voice bundles that exist on the server.
    static std::vector<std::string> GetExistList();
    static bool CheckUpdate(); // whether any of these bundles is missing on this device
    static int64_t GetNeedSize();

    void UpdateNewBundle();
    bool IsInUpdate() const { return isInUpdate; }
    void CancelUpdate(); // the player can start the download again
    void HideImmediately();
    void UpdateProgress(int64_t progressBytes, int64_t totalBytes);
    void BeforeDestroy();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnStart() override;

private:
    void Run(Routine download);
    static void AskToTryAgain(const std::string& bundle, const std::string& error);

    Ref<Kit2dUIItem> _startBtn;
    Ref<SceneObject> _progressRoot;
    Ref<CustomTextMesh> _progressText;
    Ref<Kit2dSlicedSprite> _progressBar;
    bool isInUpdate = false;
    Vector2 orgBarDim;
};
