#pragma once
#include "features/gacha/draws/Prizes.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/steps/Process.h"

class CommonSlot;
class Kit2dUIItem;
struct Tier;

/// What the comet brings: a star flies off for each prize, and the player uncovers what it hides.
class CometPrizes : public Component {
public:
    void Init(const Prizes& prizes); // what has no grade can't be shown, and is left out
    size_t Count() const { return itemList.size(); }
    const ::Tier& Best() const;

    std::shared_ptr<Process> FlyOff(Ref<SceneObject> comet);
    void Arrive();                        // without the flight
    std::shared_ptr<Process> ShowItems(); // until all are uncovered
    Signal<bool> OnReveal;                // whether it was all at once

    void NameFields(Fields& f) override;
    void OnWake() override;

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
    void AddSlot(size_t index);
    static void Uncover(const Item& item);
    void Reveal(size_t index);
    void RevealAll();

    std::vector<Item> itemList;
    size_t showCount = 0;
    Ref<SceneObject> reveals; // where the stars and slots stand
    Ref<SceneObject> blackMask, touchTemplate;
    Ref<Kit2dUIItem> showAllButton;
    std::vector<Ref<SceneObject>> starParticles, burstParticles; // by StarColor
};
