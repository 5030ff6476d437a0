#pragma once
#include "features/gacha/comet/CometControllers.h"
#include "features/gacha/comet/CometSound.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <optional>

class CometPrizes;
class Kit2dUIItem;
struct Prizes;

/// Shows prizes with a comet. It floats until the player taps, flies up through skies of better and better colours, and
/// bursts into its CometPrizes.
class ThirdGachaResultUI : public OrvaneUIControl {
public:
    Ref<SceneObject> cometRoot, iris, floor, speaker, cometBurst;
    Ref<CometPrizes> prizes;
    Ref<Kit2dSprite> flashSprite, bg, bgBottom, touchInducingObject;
    Ref<Kit2dUIItem> screenTouch, skipButton;
    Ref<ParticleSystem> trail;
    std::vector<Ref<SceneObject>> cometColors;         // indexed by StarColor
    std::vector<Ref<SceneObject>> cometBurstParticles; // the second particle effect is for the best colour
    GachaResultDirectingInfo::Probability probability;
    CometController::Data cometData;
    BGController::Data bgData;
    BeltCotroller::Data beltData;
    CometSoundData soundData;
    float bgVolumeScale = 0.7f;

    void ShowResult(const Prizes& drawn);
    void Skip(); // jumps to the prizes

    void OnEnable() override { pe.Resume(); }
    bool OnClickBackBtn() override; // can't be closed; tells the player to wait or tap
    void SetScreen(const OpenRequest&) override {}
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void LowerMusic(bool on);
    using Step = std::shared_ptr<Process>;
    Step WaitTouch(std::function<void()> begin = {});
    Step FlyingComet(StarColor target);
    void ShowPrizes(); // adds the last steps of the animation
    void HideIris();

    ProcessExecuter pe{this};
    GachaResultDirectingInfo plan;
    std::optional<AudioController> audioController;
    std::optional<CometController> cometColorController;
    std::optional<BGController> bgController;
    std::optional<BeltCotroller> beltController;
    std::optional<TrailController> trailController;
    std::vector<float> volumes; // the music's original volumes
};
