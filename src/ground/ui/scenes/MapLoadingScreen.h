#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "ground/core/Hook.h"

#include <string>
#include <vector>

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class SpriteCollection;

inline constinit Hook<std::string()> GameVersion;
inline constinit Hook<bool()> IsReconnecting;

/// Covers the screen while a map or scene is loading. It shows a progress bar, an illustration and a tip, or, during a
/// reconnect, only a dark background.
class MapLoadingScreen : public Component {
public:
    /// Handlers that are called when the screen is shown or hidden. One that throws is removed.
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
    /// Also draws the scene behind this screen, so that its pictures get loaded before the player sees it.
    void LetThrough(bool isOn);
    void SetProgress(float per); // 0 to 1
    /// Moves the bar and adds to its text.
    void SetProgress(const std::string& desc, float cur, float tot);
    /// Moves the bar and replaces its text.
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
    Ref<Kit2dSprite> m_spriteBackGround, blindPicture; // the dark background shows the same picture, darkened
    Ref<CustomTextMesh> verTxt, loadingText, percent;  // percent is for players, the bar's own text for developers
    Ref<SceneObject> backMask, blind;
    std::vector<int> loadingTextIds;
    std::vector<std::string> loadingSpriteDataNames;
    std::string curShowingDataName;
};
