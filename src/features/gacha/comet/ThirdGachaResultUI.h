#pragma once
#include "features/gacha/comet/CometControllers.h"
#include "features/gacha/comet/CometSound.h"
#include "features/gacha/draws/Prizes.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <optional>

class CommonSlot;
class Kit2dUIItem;
struct Tier;

/// A comet brings the prizes. It floats until a touch, flies up through skies of ever better colours, bursts into a star
/// for each prize, and the player uncovers them.
class ThirdGachaResultUI : public OrvaneUIControl {
public:
    Ref<SceneObject> cometRoot, iris, floor, blackMask, speaker, cometBurst;
    Ref<SceneObject> reveals; // where the stars and slots stand
    Ref<Kit2dSprite> flashSprite, bg, bgBottom, touchInducingObject;
    Ref<Kit2dUIItem> screenTouch, skipButton, showAllButton;
    Ref<ParticleSystem> trail;
    std::vector<Ref<SceneObject>> cometColors, starParticles, burstParticles; // by StarColor
    std::vector<Ref<SceneObject>> cometBurstParticles;                        // the second for the best
    Ref<SceneObject> touchTemplate;
    GachaResultDirectingInfo::Probability probability;
    CometController::Data cometData;
    BGController::Data bgData;
    BeltCotroller::Data beltData;
    CometSoundData soundData;
    float bgVolumeScale = 0.7f;

    void ShowResult(const Prizes& prizes);
    void Skip(); // to the slots

    bool OnClickBackBtn() override; // it only says to wait
    void SetScreen(const OpenRequest&) override {}
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    struct Item {
        GiftData gift;
        const ::Tier* Tier;
        Vector3 place;
        Ref<SceneObject> star, touch; // before it is uncovered
        Ref<CommonSlot> slot;         // after
    };
    void AddItem(const Record& record);
    void PlaceItems();
    void LowerMusic(bool on);
    using Step = std::shared_ptr<Process>;
    Step WaitTouch(std::function<void()> begin = {});
    Step FlyingComet(StarColor target);
    Step BurstComet();
    Step ShowItems();
    Step CloseUI();
    static void Uncover(const Item& item);
    void Reveal(size_t index);
    void RevealAll();
    void HideIris();

    ProcessExecuter pe{this};
    std::vector<Item> itemList;
    size_t showCount = 0;
    GachaResultDirectingInfo plan;
    std::optional<AudioController> audioController;
    std::optional<CometController> cometColorController;
    std::optional<BGController> bgController;
    std::optional<BeltCotroller> beltController;
    std::optional<TrailController> trailController;
    std::vector<float> volumes; // of the music, as they were
};
