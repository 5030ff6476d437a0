#pragma once
#include "engine/particles/ParticleSystem.h"

class GameFurnitureShower;

/// Two puffs at the lower corners of a piece of furniture that was put down. The house has one for all its furniture.
class FurniturePlacingEffect : public Component {
public:
    void Init();
    void ShowEffect(const GameFurnitureShower& shower);

    void NameFields(Fields& f) override;

private:
    struct Puff {
        Ref<SceneObject> root;
        Ref<ParticleSystem> main;
        std::vector<std::pair<Ref<ParticleSystem>, MinMaxCurve>> sized; // with the size that each was made with
    };
    std::vector<Puff> puffs;
    float effectOffset = 0, scaleFactor = 0; // towards the viewer, and for each cell of width above four
};
