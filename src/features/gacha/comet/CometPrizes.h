#pragma once
#include "features/gacha/draws/Prizes.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/steps/Process.h"

class CommonSlot;
class Kit2dUIItem;
struct Tier;

/// The prizes of the comet: a star flies off for each, and the player taps the stars to uncover the prizes.
class CometPrizes : public Component {
public:
    void Init(const Prizes& prizes); // leaves out prizes without a grade, which can't be shown
    size_t Count() const { return itemList.size(); }
    const ::Tier& Best() const;

    std::shared_ptr<Process> FlyOff(Ref<SceneObject> comet);
    void Arrive();                        // ends the stars' flight immediately
    std::shared_ptr<Process> ShowItems(); // finished when all prizes are uncovered
    // raised when prizes are uncovered: one by a tap (false), or all of them together (true)
    Signal<bool> OnReveal;

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    struct Item {
        GiftData gift;
        const ::Tier* Tier;
        Vector3 place;
        Ref<SceneObject> star, touch; // shown until the prize is uncovered
        Ref<CommonSlot> slot;         // shown once the prize is uncovered
    };
    void AddItem(const Record& record);
    void PlaceItems();
    void AddSlot(size_t index);
    static void Uncover(const Item& item);
    void Reveal(size_t index);
    void RevealAll();

    std::vector<Item> itemList;
    size_t showCount = 0;
    Ref<SceneObject> reveals; // parent of the stars and slots
    Ref<SceneObject> blackMask, touchTemplate;
    Ref<Kit2dUIItem> showAllButton;
    std::vector<Ref<SceneObject>> starParticles, burstParticles; // indexed by StarColor
};
