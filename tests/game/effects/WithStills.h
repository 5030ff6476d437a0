#pragma once
#include <string>

/// Still() takes a picture of the current moment. Picture() would first wait, longer than most effects last.
template <class Fixture>
class WithStills : public Fixture {
protected:
    void Still(const std::string& name) {
        frozen = true;
        this->Picture(name, {"BattleFieldUI"}); // parts of the HUD may still be sliding
        frozen = false;
    }
    void Step(double seconds) override { Fixture::Step(frozen ? 0 : seconds); }

private:
    bool frozen = false;
};
