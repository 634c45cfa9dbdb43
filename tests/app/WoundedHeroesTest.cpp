// What happens to heroes who lose to a much stronger monster, in the small world of ./run.
#include "app/Road.h"
#include "app/Visitor.h"
#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/SquadContainer.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_TIMEDTASK.h"
#include "net/request/GS_USER.h"

namespace game {
namespace {

// The number of a hero is also that of the squad he leads, so these serve for both kinds of ids.
constexpr int kAnn = 1, kCleo = 3;

// Visitor logs the player in while the fixture is built. No folder is given, so each test begins
// with a new player at the same moment, and nothing remains of him afterwards.
struct WoundedHeroes : testing::Test, Visitor {
    WoundedHeroes() : Visitor(1'700'000'000) {}

    void HireCleo() {
        constexpr std::uint64_t cleo = ObjID::MakeContentID(EnumCategory::Hero, kCleo);
        EXPECT_TRUE(Does(request::GS_BUILDING_PRODUCT_ASSIGN_REQ{.ProductID = static_cast<std::int64_t>(cleo)}));
    }
    void Lose(int hero) {  // the hero leads no soldiers
        EXPECT_TRUE(Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 3, 3),
                                                           .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                           .Squads = {ObjID(EnumCategory::Squad, 0, hero)}}));
        // Time passes only through Wait. Each ten seconds are followed by a request, so the server
        // has an occasion to carry the march and the fight on.
        for (int i = 0; i < 3; ++i) Wait(10), Does(request::GS_USER_PING_REQ{});
    }
    bool IsWounded(int hero) {
        const auto answers = Does(request::GS_SQUAD_DEFENCE_REQ{});
        for (const auto& squad : Open<proto::GS_SQUAD_DEFENCE_ACK>(answers->front().message)->Squads()) {
            const auto& leader = squad.Heroes()[0];
            if (ObjID(leader.HeroID()).KIND() == static_cast<std::uint64_t>(hero))
                return leader.OperationState() == static_cast<int>(EnumHeroState::Wounded);
        }
        // A hero who leads none of the listed squads counts as not wounded.
        return false;
    }
    std::int64_t Healing() {  // id of the task that heals a hero; 0: none
        const auto answers = Does(request::GS_BASE_INFOEX_REQ{.Group = static_cast<int>(eLoaderGroup::ENUM::Building)});
        const auto& packed = Open<proto::GS_BASE_INFOEX_ACK>(answers->front().message)->Data();
        // The building data lies packed inside the answer, so it takes two openings: first the
        // answer, then the unpacked INFO_BASE with its tasks.
        const auto data = *Util::GZipHelper::Decompress({packed.begin(), packed.end()});
        for (const auto& task : Open<proto::INFO_BASE>(data)->TimedTask()) {
            // Takes the first task for a hero, whichever hero it is. That is enough as long as
            // only one is being healed.
            if (ObjID(task.GameObjID()).Category() == EnumCategory::Hero) return task.TaskUID();
        }
        return 0;
    }
};

TEST_F(WoundedHeroes, AreThoseWhoCanBeSpared) {
    Lose(kAnn);
    EXPECT_FALSE(IsWounded(kAnn)) << "he has only two";
    HireCleo();
    // Cleo is the third hero, so one can now be spared. After that only two are well, and Ann gets
    // off again.
    Lose(kCleo);
    EXPECT_TRUE(IsWounded(kCleo));
    Lose(kAnn);
    EXPECT_FALSE(IsWounded(kAnn)) << "two are left";
}
TEST_F(WoundedHeroes, RecoverAlsoWhileHeIsAway) {
    HireCleo();
    Lose(kCleo);
    // No time has passed since the fight, so a new login alone mustn't heal anyone.
    Come();
    EXPECT_TRUE(IsWounded(kCleo) && Healing() != 0) << "he has only looked in again";
    // Nothing is sent during these ten minutes; the server has to make up for them at the next
    // login.
    Wait(10 * 60);
    Come();
    EXPECT_FALSE(IsWounded(kCleo) || Healing() != 0);
}
TEST_F(WoundedHeroes, LeadNobodyUntilTheyAreHealed) {
    const ObjID squad(EnumCategory::Squad, 0, kCleo);
    const auto soldiers = [=](const proto::List<proto::INFO_SQUAD>& squads) {
        int count = 0;
        for (const auto& each : squads) {
            // Counts the units of Cleo's squad alone; other squads in the list add 0.
            for (const auto& unit : each.Units()) count += ObjID(each.GameObjID()) == squad ? unit.Count() : 0;
        }
        return count;
    };
    HireCleo();
    Lose(kCleo);
    // The request is answered, not refused, but it puts nobody into the squad of a wounded hero.
    const auto filled = Does(
        request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = squad, .SquadUnits = {kRifleman.ModValue1(20)}}}});
    EXPECT_EQ(soldiers(Open<proto::GS_SQUAD_AUTO_ACK>(filled->front().message)->Squads()), 0);
    // Tries the direct way as well. Whatever becomes of these 14, the squad must hold exactly the
    // 24 of the next request in the end.
    Does(request::GS_SQUAD_REGISTER_REQ{.SquadID = squad, .SquadUnits = {kRifleman.ModValue1(14)}});
    // Ends the healing and fills the squad in one request, so there is no moment in which the
    // healed hero stands without soldiers.
    const auto healed = Does(request::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ{
        .SetAutoRegistUnit = true,
        .HealInfos = {{.TaskUID = Healing(), .SquadID = squad, .RegisterSquads = {kRifleman.ModValue1(24)}}}});
    ASSERT_TRUE(healed);
    EXPECT_EQ(soldiers(Open<proto::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK>(healed->front().message)->Squads()), 24);
}

// Goes through the client's own screens by touch, where the tests above talk only to the server.
struct WoundedHeroesOfAPlayer : Road {};

TEST_F(WoundedHeroesOfAPlayer, LeadSoldiersAgainOnceHeHasPaid) {
    ASSERT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto troop = [] {
        const auto squad = User::SquadContainer().GetData(ObjID(EnumCategory::Squad, 0, kCleo));
        return squad && squad->HasUnit();
    };
    const auto dollars = [] { return User::ResourcePointContainer().GetAmount(EnumResourcePoint::Dollar); };
    // Read before the hiring, so the difference at the end covers everything spent since then, not
    // only the healing.
    const std::int64_t before = dollars();
    ASSERT_TRUE(Touch("Bar") && Touch("Hire a hero") && Touch("Cleo") && Touch("Hire") &&
                Shows("GUI_DirectOfficerWindow"))
        << seen;
    Wait(4);  // until the new hero's scene is over
    terminal->Press("back");
    // Two heroes are left out so that the defeat falls on Cleo, which the check after the loop
    // confirms.
    for (const char* const touch : {"To the field", "Raiders", "Choose your heroes", "Leave out", "Leave out",
                                    "Attack for", "Attack for", "Wounded"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("Cleo | Wounded")) << seen;
    EXPECT_FALSE(troop()) << "others may lead them meanwhile";
    EXPECT_TRUE(Touch("Cleo") && Shows("Heal them for 0 dollars")) << seen;
    terminal->Press("Cleo");
    // Only a tenth of a second lies between the new price and the press, too short to read it. The
    // client then has to tell him of the change and take nothing.
    Wait(0.1);
    terminal->Press("Heal them");
    EXPECT_TRUE(Shows("It costs more by now.")) << "he can't have read the price" << seen;
    ASSERT_TRUE(Touch("Heal them") && Shows("All your heroes are well.")) << seen;
    EXPECT_TRUE(Shows("Their squads are filled again.")) << seen;
    EXPECT_TRUE(troop());
    EXPECT_TRUE(before - dollars() > 90 && before - dollars() <= 100) << before - dollars();
}

}  // namespace
}  // namespace game
