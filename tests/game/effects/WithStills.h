#pragma once
#include <string>

/// A picture of this very moment: an ordinary one first waits longer than most effects last.
template <class Fixture>
class WithStills : public Fixture {
protected:
    void Still(const std::string& name) {
        frozen = true;
        this->Picture(name, {"BattleFieldUI"}); // whose parts may be in mid-slide
        frozen = false;
    }
    void Step(double seconds) override { Fixture::Step(frozen ? 0 : seconds); }

private:
    bool frozen = false;
};
