#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Lets the player choose between the books of pets, monsters, items and costumes.
class BookSelectUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void StartGuides();
    void OpenPets();
    void OpenMonsters();
    void OpenItems();
    void OpenCostumes();
    bool hasTaught = false; // whether a guide has started; only one guide starts each time the window is open
};
