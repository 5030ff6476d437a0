// Many players with pets, and a window full of pets.
#include "benchmarks/ProcessorTime.h"
#include "features/pet/window/PetUI.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/requests/Window_Pet_Inventory.h"

#include <benchmark/benchmark.h>

namespace {

// Measures two loads on the fixture's world: frames with 10 and then 40 walking players, and
// rebuilds of a pet list with 20 and 200 entries. This helper times a piece of work by the
// processor clock, and both fixtures use it. The benchmarks fail on ratios between the small and
// the large load, and report the large one as their time.
double Seconds(const std::function<void()>& work) {
    const double start = ProcessorSeconds();
    work();
    return ProcessorSeconds() - start;
}

/// Players who walk up and down the meadow, with three pets each.
class Parade : public FieldTest {
public:
    Parade() {
        Join({.level = 10, .map = 102, .x = 880, .y = 784});
        Wait(1);
    }

    void GrowTo(int players) {
        // Adds only the missing players, so a second call with 40 after 10 adds 30. The start
        // positions repeat after four players, at x = 500, 690, 880 and 1070; player 5 starts at
        // 500 + 950 % 760 = 690.
        for (int i = static_cast<int>(bots.size()); i < players; i++)
            bots.emplace_back(server, Hero{.name = "Bot" + std::to_string(i), .map = 102, .x = 500 + i * 190 % 760,
                                           .y = 784, .more = [](::User& user, OwnedCharacter& own) {
                                               for (uint8_t place = 1; place <= 3; place++) {
                                                   // A reference, so the character's id and the place
                                                   // set below reach the pet that was just given.
                                                   OwnedPet& pet =
                                                       Belongings::Of(user).GivePet(user.world, 9001 + place * 10);
                                                   pet.cid = own.cid;
                                                   pet.position = place;
                                               }
                                           }});
        Wait(3);
    }

    double SecondsAFrame() {
        constexpr int frames = 60, legs = 6;
        double least = 1e9;
        for (int leg = 0; leg < legs; leg++) {
            // The direction changes with each leg, so the players don't drift ever further to one
            // side.
            for (FieldBot& bot : bots) bot.Walk(leg % 2 ? HORIZONTALINPUT::LEFT : HORIZONTALINPUT::RIGHT);
            Settle();
            least = std::min(least, Seconds([this] {
                                 for (int i = 0; i < frames; i++) Frame(1.0 / 60);
                             }));
        }
        return least / frames;
    }

private:
    void TestBody() override {}
    // A deque doesn't move its elements when it grows at the end, so bots stay where they are
    // while others join.
    std::deque<FieldBot> bots;
};

void PetsOfFortyAgainstTen(benchmark::State& state) {
    for (auto _ : state) {
        Parade parade;
        parade.GrowTo(10);
        // Must be measured before the parade grows, as the same players stay for the second
        // measurement.
        const double ten = parade.SecondsAFrame();
        parade.GrowTo(40);
        const double forty = parade.SecondsAFrame();
        state.SetIterationTime(forty);
        state.counters["times ten"] = forty / ten;
        // Four times as many players may cost up to eight times as much, which leaves room above
        // linear growth but not for quadratic growth, at 16 times.
        if (forty > 8 * ten) state.SkipWithError("the pets of 40 players cost more than 8 times those of 10");
    }
}
BENCHMARK(PetsOfFortyAgainstTen)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

class Kennel : public FieldTest {
public:
    // The slots are set before the pets are given, and there are 200 of them. The pets cycle
    // through the ids 9001 to 9003.
    explicit Kennel(int pets) {
        Join({.level = 10, .more = [=](::User& user, OwnedCharacter&) {
                  Belongings::Of(user).petSlots = 200;
                  for (int i = 0; i < pets; i++) Belongings::Of(user).GivePet(user.world, 9001 + i % 3);
              }});
        Window_Pet_Inventory::Open(0);
        Wait(0.5);
        list = As<PetUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_PET))->ListUI();
    }
    double SecondsARebuild() {
        constexpr int times = 20;
        // This refresh isn't timed. Objects that only the first rebuild makes thus exist before
        // they are counted.
        list->Refresh();
        const size_t objects = Scene::All(true).size();
        const double all = Seconds([this] {
            for (int i = 0; i < times; i++) list->Refresh();
        });
        // Counted outside the timed work. A different number means that the rebuilds added or
        // removed objects.
        makesNew = Scene::All(true).size() != objects;
        return all / times;
    }
    bool makesNew = false;

private:
    void TestBody() override {}
    Ref<Pet_Inventory_ListUI> list;
};

void TwoHundredListedPetsAgainstTwenty(benchmark::State& state) {
    for (auto _ : state) {
        const double few = Kennel(20).SecondsARebuild();
        Kennel kennel(200);
        const double many = kennel.SecondsARebuild();
        state.SetIterationTime(many);
        state.counters["times twenty"] = many / few;
        if (many > 15 * few) state.SkipWithError("200 pets cost more than 15 times 20");
        // Only has a meaning after SecondsARebuild, which sets it.
        if (kennel.makesNew) state.SkipWithError("a rebuild made new slots");
    }
}
BENCHMARK(TwoHundredListedPetsAgainstTwenty)->UseManualTime()->Iterations(1)->Unit(benchmark::kMicrosecond);

} // namespace
