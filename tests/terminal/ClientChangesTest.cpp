/*
 * Checks which part of the passing time ClientChanges counts while nothing changes.
 */
#include "engine/Rest.h"
#include "terminal/ClientChanges.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

TEST_F(GameFixture, ClientChangesTellForHowLongThereWasNone) {
    struct Case {
        const char* name;
        double rested, seconds;  // rested: in each of ten frames of 0.1 seconds
    };
    // Both results fit the rested time plus 1/60 second a frame: ten full frames give 1, ten
    // without rest give 10/60.
    const Case cases[] = {{"the phone rests", 0.1 - 1.0 / 60, 1}, {"the machine is busy", 0, 1.0 / 6}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ClientChanges changes([](const std::string&) {});
        changes.Update();
        for (int i = 0; i < 10; ++i) {
            restedSeconds += c.rested;
            step(0.1);
        }
        EXPECT_NEAR(changes.SecondsSinceLast(), c.seconds, 1e-6);
    }
}

}  // namespace
}  // namespace game
