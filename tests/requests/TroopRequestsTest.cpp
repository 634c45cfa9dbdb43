/*
 * Checks how units are put into a squad and taken out of it. The first test gives the player some
 * units and reads the request that registers them; the second makes calls that name no units, and
 * counts the events and log entries they cause while no request goes out.
 */
#include "engine/Log.h"
#include "events/PlayEvents.h"
#include "handlers/Heard.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/troops/UnitContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/messages/Take.h"
#include "net/proto/GS_SQUAD.h"
#include "requests/Troops.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

TEST_F(GameFixture, UnitsJoinASquadOneOfEachKind) {
    const ObjID squad(EnumCategory::Squad, 0, 5), soldier(EnumCategory::Soldier, 1);
    const ObjID planes[] = {ObjID(EnumCategory::Aircraft, 1), ObjID(EnumCategory::Aircraft, 2)};
    std::vector<answer::INFO_UNIT> units;
    for (const ObjID& unit : {soldier, planes[0], planes[1]}) {
        units.push_back({.ContentID = static_cast<std::int64_t>(unit.ContentID()), .Count = 9});
    }
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Units = units});
    const auto of = [](EnumCategory category) { return User::UnitContainer().GetUnits(category); };
    EXPECT_TRUE(SendHandle::SendGS_SQUAD_REGISTER_REQ(squad, of(EnumCategory::Soldier), of(EnumCategory::Vehicle),
                                                      of(EnumCategory::Aircraft)));
    const auto* const request = Asked<proto::GS_SQUAD_REGISTER_REQ>();
    EXPECT_EQ(ObjID(request->SquadID()), squad);
    const auto sent = Taken<std::vector<ObjID>>(request->SquadUnits());
    ASSERT_EQ(sent.size(), 3u);
    // The aircraft go first although the soldier was received first, and the soldier's id carries
    // a count of 1, not the 9 the player has.
    EXPECT_EQ(sent[0].Category(), EnumCategory::Aircraft);
    EXPECT_EQ(sent[2], soldier.ModValue1(1));
}

TEST_F(GameFixture, ASquadLosesNothingWithoutUnits) {
    int refusals = 0;
    // Has a name because the same object is needed to detach it, which must happen while refusals
    // still exists.
    const engine::Callable<void(std::string_view, const EventParam&)> count(
        [&](std::string_view, const EventParam&) { ++refusals; });
    auto& events = GameEventHandler::Instance().Dispatcher();
    events.AttachListener(count, eEventPriority::Normal, {GameEvent::ID::SQUAD_UPDATE_ERR});
    const ObjID squad(EnumCategory::Squad, 0, 5);
    // Empties the log, so that only entries of the three calls below are counted.
    engine::takeLog();
    // This form is refused with a log entry but no event; the two below raise SQUAD_UPDATE_ERR as
    // well.
    EXPECT_FALSE(SendHandle::SendGS_SQUAD_UNREGISTER_REQ(squad, std::vector<ObjID>()));
    EXPECT_EQ(refusals, 0);
    EXPECT_FALSE(SendHandle::SendGS_SQUAD_UNREGISTER_REQ(squad, {}, {}, {}));
    EXPECT_FALSE(SendHandle::SendGS_SQUAD_REGISTER_REQ(squad, {}, {}, {}));
    EXPECT_EQ(refusals, 2);
    EXPECT_EQ(engine::takeLog().size(), 3u);
    EXPECT_TRUE(HasAskedNothing());
    events.DetachListener(count);
}

}  // namespace
}  // namespace game
