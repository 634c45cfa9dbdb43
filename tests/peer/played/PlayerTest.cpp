// Tests what concerns the player himself, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/MyGuild.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"
#include "peer/battles/BattleStandIn.h"
#include "requests/Base.h"
#include "requests/Field.h"
#include "requests/Guild.h"
#include "requests/Items.h"
#include "requests/Player.h"
#include "requests/Troops.h"

namespace game {
namespace {

// The tests act through touches and keys at the terminal, or send a request directly through
// SendHandle. Either way the outcome may come some frames later, so they wait with Until or Shows
// before they rely on it.
struct SmallWorldOfPlayer : SmallWorld {};

TEST_F(SmallWorldOfPlayer, CountsBattlePowerFromWhatHeHas) {
    ASSERT_TRUE(Touch("Battle power")) << seen;
    EXPECT_TRUE(Shows("All together: 2,900")) << seen;
    EXPECT_TRUE(Shows("Units | 600")) << "60 recruits of 10 each" << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Barrack") && Touch("Train") && Touch("Write how many")) << seen;
    terminal->Press("7");
    EXPECT_TRUE(Shows("Recruit 7 of them")) << seen;
    ASSERT_TRUE(Touch("Write how many")) << seen;
    // 99 is more than the limit, so the order becomes 20. The power checked below proves it:
    // neither 99 nor the 7 from before would add 200.
    terminal->Press("99");
    EXPECT_TRUE(Shows("20 is the most that is possible here")) << seen;
    ASSERT_TRUE(Touch("Recruit at once")) << seen;
    // 20 more recruits of 10 each lift the units from 600 to 800, and the same 200 lift the whole
    // from 2,900 to 3,100.
    EXPECT_TRUE(Until([] { return AmountOf(EnumResourcePoint::BattlePowerUnit) == 800; }));
    EXPECT_EQ(AmountOf(EnumResourcePoint::BattlePowerMax), 3'100);
}

TEST_F(SmallWorldOfPlayer, SpeaksTheLanguageOfTheGame) {
    for (const char* const touch : {"Commander", "Settings", "Language", "Deutsch", "OK"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Fenster  Sprache")) << seen;
    EXPECT_TRUE(Shows("Dein Server heißt dich willkommen")) << seen;
    // From here on the touches use German words themselves, so a button that had stayed English
    // would fail them.
    ASSERT_TRUE(Touch("Zurück") && Touch("Zurück")) << seen;
    ASSERT_TRUE(Touch("zurück")) << seen;
    EXPECT_TRUE(Shows("Was deine Felder gebracht haben")) << seen;
    // Typed words have changed with the language as well, not only those on the screen.
    terminal->Press("kaufe");
    EXPECT_TRUE(Shows("Eine Truhe Gold für 4,99 $")) << seen;
    ASSERT_TRUE(Touch("mehr öl")) << seen;
    EXPECT_TRUE(Shows("Du hast: Gold 250")) << seen;
    terminal->Press("zurück");
    EXPECT_TRUE(Shows("Zuhause")) << seen;
    ASSERT_TRUE(Touch("Post")) << seen;
    EXPECT_TRUE(Shows("Willkommen")) << seen;  // a mail from before the change of language
    ASSERT_TRUE(Touch("zurück") && Touch("Laden")) << seen;
    EXPECT_TRUE(Shows("Eine Truhe Gold")) << seen;
}

TEST_F(SmallWorldOfPlayer, ForgetsADeletedCommanderAlsoWhenTheAnswerWasLost) {
    const auto account = game.Accounts().Find(LocalData::AuthEncryptKey);
    ASSERT_TRUE(account);
    const std::int64_t own = User::UserID();
    // The account needs a second commander, and own + 1 is an id that differs from his. His own
    // comes last, so the latest one played is the one in use.
    for (const std::int64_t commander : {own + 1, own}) game.Accounts().Play(*account, commander);
    for (const char* const touch : {"Commander", "Settings", "Account", "Your commanders", "Delete"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The fault is added only when the menus are open, right before the touch that confirms the
    // deletion.
    game.Faults().Add("close-before:GS_USER_DELETE_DEL_REQ");
    ASSERT_TRUE(Touch("OK")) << seen;
    // Both halves count: there is room for a new commander, and no commander is left to delete.
    EXPECT_TRUE(Until([&] { return terminal->Offers("A new commander") && !terminal->Offers("Delete"); })) << seen;
}

TEST_F(SmallWorldOfPlayer, GreetsWhoComesHomeOnce) {
    // True as long as the field holds a task of his own.
    const auto areAway = [] { return !Field::FieldTaskContainer().GetMyData().empty(); };
    const ObjID first(EnumCategory::Squad, 0, 1);
    // The squad has to be registered before the task below can name it.
    SendHandle::SendGS_SQUAD_REGISTER_REQ(first, {ObjID(EnumCategory::Soldier, 1, 60)});
    SendHandle::SendGS_FIELD_TASK_CREATE_REQ(
        {.targetID = ObjID(EnumCategory::Monster, 1, 1), .kind = EnumFieldTaskKind::Move, .squadIDs = {first}});
    // This wait has to come first. Before the march begins, nobody is away either, and the later
    // wait for the return would end at once.
    ASSERT_TRUE(Until(areAway)) << seen;
    EXPECT_TRUE(Shows("Ann has brought your squads home.")) << seen;
    ASSERT_TRUE(Until([&] { return !areAway(); })) << seen;
    // Checked only after the task has gone, when the second greeting would have had its chance.
    EXPECT_EQ(seen.find("Your squads are back."), seen.npos) << seen;
}

TEST_F(SmallWorldOfPlayer, SendsNobodyHomeWhenTheConnectionBreaks) {
    SendSquadsToAMonster();
    // Drops what was written so far, so that the last check judges only the words since the break.
    seen.clear();
    const auto isPlaying = [] { return RuntimeData::NetDataStateInfo.GameStarted; };
    NetGame::Instance().Close(NetGame::EnumClose::WithReconnect);
    // The flag has to be seen false before the test waits for true. Otherwise the second wait
    // could end on the old connection, before any reconnecting.
    ASSERT_TRUE(Until([&] { return !isPlaying(); }));
    ASSERT_TRUE(Until(isPlaying)) << seen;
    EXPECT_EQ(seen.find("Your squads are back."), seen.npos) << seen;
}

// His name stands in three places: the guild's list of members, the help he asked for and the
// attack he leads. All three have to exist before he changes it, because the test is about names
// that were already filled in.
TEST_F(SmallWorldOfPlayer, ShowsHisNewNameEverywhereAtOnce) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); }));
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER, 1);
    const auto work = [&] { return User::UserTimedTaskManager().First(castle, [](auto&) { return true; }); };
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, false, true);
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    // The id is kept, because the request for help names the task by it and the guild's entry is
    // found under the same id.
    const std::uint64_t task = work()->MyObjID;
    SendHandle::SendGS_GUILD_HELP_MEMBER_REQUEST_REQ({static_cast<std::int64_t>(task)});
    // Null until the guild knows of his request, so each use tests it before reading the name.
    const auto asked = [&] { return MyGuild::GuildMemberWorkerContainer().GetData(task); };
    ASSERT_TRUE(Until([&] { return asked() != nullptr; }));
    const ObjID first(EnumCategory::Squad, 0, 1);
    SendHandle::SendGS_SQUAD_REGISTER_REQ(first, {ObjID(EnumCategory::Soldier, 1, 60)});
    SendHandle::SendGS_FIELD_TASK_CREATE_REQ({.targetID = ObjID(EnumCategory::IsleUser, 1, 1),
                                              .kind = EnumFieldTaskKind::Move,
                                              .squadIDs = {first},
                                              .rally = EnumFieldTaskRally::RallyLeader,
                                              .rallyWaitTimeType = 1});
    // Fetches the list anew at each call, so the waits below see changes. It may be empty, which
    // is why [0] is read only after that test.
    const auto marches = [] { return Field::FieldTaskContainer().GetMyData(); };
    ASSERT_TRUE(Until([&] { return !marches().empty(); })) << seen;
    SendHandle::SendGS_USER_NAME_UPDATE_REQ("Ida", 0);
    EXPECT_TRUE(Until([] {
        const auto me = MyGuild::GuildMemberContainer().GetData(User::ObjID().DatabaseID());
        return me && me->Name == "Ida";
    }));
    EXPECT_TRUE(Until([&] { return asked() && asked()->Name == "Ida"; })) << "at his works";
    EXPECT_TRUE(Until([&] { return !marches().empty() && marches()[0]->Attacker.Name == "Ida"; })) << "in his attack";
}

TEST_F(SmallWorldOfPlayer, LetsAGuestPlayOn) {
    engine::pass(1);
    terminal->Press("back");
    EXPECT_TRUE(Shows("Nothing is open")) << seen;
    // One "back" with nothing open only says so, and the offer comes with the second.
    EXPECT_FALSE(terminal->Offers("Play on as a guest")) << "he may have meant a window that has just closed";
    terminal->Press("back");
    ASSERT_TRUE(Touch("Play on as a guest")) << seen;
    EXPECT_TRUE(Touch("Mail")) << seen;
}

TEST_F(SmallWorldOfPlayer, SellsTheHonourThatReceivesAllGifts) {
    constexpr int kMedal = 938'001;
    // Asks for the effect itself, not for the medals or the level that bring it.
    const auto receivesAll = [] {
        return BuffContents::Commander.ExistsBuff(
            BuffContents::EffectID(EnumBuffCategory::ExistReceiveAll, EnumCategory::GuildGift));
    };
    // lacked is how many of the 13 medals he doesn't have. With 3 in his bag it is 10, and at 20
    // gold each he pays 200.
    const std::int64_t gold = AmountOf(EnumResourcePoint::Gold), lacked = 13 - CountOf(kMedal);
    // With nothing lacking, no gold would be spent, and the test would no longer cover the sale.
    ASSERT_GT(lacked, 0);
    // Taken before the request, since the gifts below are counted as a difference.
    const std::int64_t barrels = CountOf(201);
    SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(ObjID(EnumCategory::Item, kMedal), 13, false);
    ASSERT_TRUE(Until(receivesAll)) << seen;
    EXPECT_EQ(CountOf(201), barrels + 2 + 5) << "for two levels";
    EXPECT_EQ(AmountOf(EnumResourcePoint::Gold), gold - 20 * lacked);
    // The effect has to last beyond this session, so it is asked for once more after he has come
    // back.
    ComeBack();
    EXPECT_TRUE(receivesAll());
    // The medals he had and those he bought make 13 together, and all 13 are used up.
    EXPECT_EQ(CountOf(kMedal), 0);
}

}  // namespace
}  // namespace game
