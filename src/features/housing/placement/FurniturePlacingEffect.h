#pragma once
#include "engine/particles/ParticleSystem.h"

class GameFurnitureShower;

/// Shows two puffs of dust at the lower corners of furniture that was placed. Shared by all furniture in the house.
class FurniturePlacingEffect : public Component {
public:
    void Init();
    void ShowEffect(const GameFurnitureShower& shower);

    void NameFields(Fields& f) override;

private:
    struct Puff {
        Ref<SceneObject> root;
        // the particle systems with their original sizes
        std::vector<std::pair<Ref<ParticleSystem>, MinMaxCurve>> sized;
    };
    std::vector<Puff> puffs;
    float effectOffset = 0, scaleFactor = 0; // distance towards the camera; growth per cell of width above four
};
