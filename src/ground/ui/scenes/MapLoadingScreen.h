#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "ground/core/FromAbove.h"

#include <string>
#include <vector>

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class SpriteCollection;

inline constinit FromAbove<std::string()> GameVersion;
inline constinit FromAbove<bool()> IsReconnecting;

/// The page that hides the screen while a map or a scene is loaded: a bar, an illustration and a tip, or during a
/// reconnect only a blind.
class MapLoadingScreen : public Component {
public:
    /// Hear whether it shows. One that fails is dropped.
    class Listeners {
    public:
        int Add(Life owner, std::function<void(bool)> listener);
        void Remove(int number) { listeners.Remove(number); }
        void operator()(bool shows) const { listeners(shows); }

    private:
        Signal<bool> listeners;
    };
    static Listeners& OnLoadingScreenChanged();

    void Init();
    void Show(bool isShow);
    /// What lies behind is drawn as well, so that its pictures come, though nobody sees it yet.
    void LetThrough(bool isOn);
    void SetProgress(float per); // 0 to 1
    /// Moves the bar and adds to its text.
    void SetProgress(const std::string& desc, float cur, float tot);
    /// Moves the bar and writes the text anew.
    void SetProgressText(const std::string& desc, float cur, float tot);

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void TurnOnMapLoadingUI(bool on);
    void UpdateDisplay();
    void ShowIllustration();
    void SetIllustration(const std::shared_ptr<SpriteCollection>& collection, const std::string& sprite);
    void Place();

    Ref<CustomUIProgressBar> m_Progress;
    Ref<Kit2dSprite> m_spriteBackGround, blindPicture; // the blind has the same one, in the dark
    Ref<CustomTextMesh> verTxt, loadingText, percent;  // the bar's own text counts for developers
    Ref<SceneObject> backMask, blind;
    std::vector<int> loadingTextIds;
    std::vector<std::string> loadingSpriteDataNames;
    std::string curShowingDataName;
};
