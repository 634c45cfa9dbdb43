// Tests guilds, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "data/shown/Amount.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/chat/ChatContainer.h"
#include "model/chat/ChatManager.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"
#include "peer/battles/BattleStandIn.h"
#include "peer/player/Power.h"
#include "requests/Chat.h"
#include "requests/Field.h"
#include "requests/Guild.h"
#include "ui/system/GUIScene.h"
#include "world/alliances/GuildAlliance.h"

namespace game {
namespace {

// Plays a guild's features as a player meets them, by touching labels on the screen and by sending
// requests directly. Requests are answered later, so a test waits with Until() for the client's
// own model or for the shown text to change before it goes on. The tests that need a guild join
// one by its number or found one, and those that read a guild container wait for MyGuild::Exists()
// first. What has been seen on the screen is added to failure messages, and at times searched for
// words that must be gone.
struct SmallWorldOfGuild : SmallWorld {};

TEST_F(SmallWorldOfGuild, HarvestsTheGuildsMineFromAfar) {
    // The order matters, as a label is looked for on the screen that the touch before it has left.
    // ASSERT_TRUE ends the test at the first label that is missing and names it.
    for (const char* const touch : {"Guild", "Join a guild", "Open Door", "Join", "OK", "Back", "To the field",
                                    "Lighthouse", "Never mind", "Take the gems"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Until([&] { return Shows("Gems from mines today"); })) << seen;
}

// Three gifts of 200 food, 600 in all, bring the research to level 1. After that the shortened
// time is compared in two places, in the text that the client shows and in the task that starts.
TEST_F(SmallWorldOfGuild, BuildsFasterWithWhatItsGuildHasLearned) {
    constexpr std::int64_t kCranes = 947'004;
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    constexpr auto kType = static_cast<int>(eLabCategory::GuildFacility);
    SendHandle::SendGS_GUILD_RESEARCH_OPEN_REQ(kType, kCranes, 1);
    for (int i = 0; i < 3; ++i) {
        // The food is read anew in each round, so that the wait below ends with this round's gift.
        // A figure taken before the loop would let rounds two and three pass on the strength of
        // the first gift.
        const std::int64_t food = AmountOf(EnumResourcePoint::Food);
        SendHandle::SendGS_GUILD_RESEARCH_CONTRIBUTE_REQ(kType, kCranes,
                                                         static_cast<std::int64_t>(EnumResourcePoint::Food), 200);
        ASSERT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Food) < food; })) << i << seen;
    }
    ASSERT_TRUE(Until([] {
        // The container may have nothing for this kind yet, so the pointer is tested before its
        // level is read, and the wait simply goes on.
        const auto cranes = MyGuild::GuildResearchContainer().GetDataByKIND(kCranes);
        return cranes && cranes->LV == 1;
    })) << seen;
    ASSERT_TRUE(Touch("Farm 2") && Touch("Upgrade")) << seen;
    // 00:29 is the time already shortened by the research, so this must come after the wait for
    // level 1.
    EXPECT_TRUE(Shows("it takes 00:29")) << seen;
    ASSERT_TRUE(Touch("Upgrade (it takes")) << seen;
    // Gives the first task that runs on this farm, whatever its sort, since the predicate accepts
    // all of them. It is null until the upgrade has begun, which is why the wait below comes
    // before Duration() is read.
    const auto work = [] {
        return User::UserTimedTaskManager().First(BuildingContainer::IDOf(eBuildingKind::FARM, 51),
                                                  [](const UserTimedTaskObj&) { return true; });
    };
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    // Durations count milliseconds, so 29'000 is the 00:29 that the screen promised.
    EXPECT_EQ(work()->Duration(), 29'000) << "the server thinks so, too";
}

// He goes from server 1 to server 2 and back, with the same guild. The guild's mine and its
// research must each follow the server he is on.
TEST_F(SmallWorldOfGuild, ResearchesOtherThingsOnTheServerForWars) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // Goes to another server and tells whether he got there. The touches are joined with && and
    // stop at the first that fails. The new number alone is not enough to go on with, so it also
    // waits until the stage manager is in its update state.
    const auto travel = [&](const char* server, int id) {
        return Touch("Commander") && Touch("Other servers") && Touch(server) && Touch("Yes") &&
               Until([&] { return RuntimeData::CurrServerID() == id && StageManager::IsUpdateState(); });
    };
    ASSERT_TRUE(travel("War server", 2)) << seen;
    // Coming back must not bring him home to server 1, or all that follows would test the wrong
    // server.
    ComeBack();
    EXPECT_TRUE(Shows("on server 2")) << "he has stayed there" << seen;
    ASSERT_TRUE(Touch("To the field map") && Shows("Wall (")) << seen;
    // The wall on the map has been awaited before this, so the offer is missing from a map that is
    // drawn and not from one that is still empty.
    EXPECT_FALSE(terminal->Offers("Take the gems out of your guild's mine")) << "it lies on his own server" << seen;
    ASSERT_TRUE(Touch("Guild") && Touch("Buildings") && Touch("Walls") && Touch("To the research")) << seen;
    // The way back to the list is taken here to look at Pioneers before anything has begun. The
    // guild then has to begin with the group before a gift to Pioneers is offered.
    ASSERT_TRUE(Shows("Let the guild begin with it") && Touch("Back") && Touch("Pioneers")) << seen;
    ASSERT_TRUE(Touch("Let the guild begin with it") && Touch("Pioneers") && Touch("Give Food 200")) << seen;
    // One gift of 200 out of the 600 that the level takes, so two more would be needed.
    EXPECT_TRUE(Shows("Food 200/600")) << seen;
    // The windows are left one after another, because travel() starts from the button "Commander".
    ASSERT_TRUE(Touch("Close") && Touch("Back") && Touch("Back") && Touch("Back")) << seen;
    ASSERT_TRUE(travel("Server 1", 1)) << seen;
    // On server 1 the guild's research has to offer Masonry again, so the visit to the other
    // server has not replaced the list for good.
    EXPECT_TRUE(Touch("Guild") && Touch("Research") && Touch("Masonry")) << seen;
}

// The item is counted before he joins, so that whatever comes with joining or with the gift shows
// up in the difference.
TEST_F(SmallWorldOfGuild, GivesWhatAGuildsGiftPromises) {
    constexpr int kHalfAMinute = 959'821;
    const std::int64_t before = CountOf(kHalfAMinute);
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    const auto gifts = MyGuild::GuildGiftContainer().GetGifts(GIFT_TYPE::GIFT_NORMAL);
    // The request takes a list of gift numbers, here with the first gift alone. front() needs a
    // list that is not empty, so this guild must have a gift waiting for somebody who has just
    // joined.
    SendHandle::SendGS_GUILD_GIFT_REWARD_REQ(1, {gifts.front()->MyObjID});
    // Exactly one more is asked for, so a reward that is paid out twice at once does not pass.
    EXPECT_TRUE(Until([&] { return CountOf(kHalfAMinute) == before + 1; })) << seen;
    // This is read without waiting, so his points in the guild have to be up to date by the time
    // the item has arrived.
    EXPECT_GT(GuildMemberContainer::MyMember()->GiftBoxBulletPoint, 300);
}

// Founds a guild by way of the screens, where other tests send the request. A new guild starts
// with one normal gift and with no building other than headquarters.
TEST_F(SmallWorldOfGuild, FoundsAGuildAndChoosesItsMark) {
    ASSERT_TRUE(Touch("Guild") && Touch("Found")) << seen;
    ASSERT_TRUE(Touch("Write its name")) << seen;
    // What he types goes in with Press(), since it is no label that Touch() could look for.
    terminal->Press("Wolves");
    ASSERT_TRUE(Touch("Write its tag of 3 letters")) << seen;
    terminal->Press("WLV");
    ASSERT_TRUE(Touch("Found it for 100 gold")) << seen;
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    EXPECT_EQ(MyGuild::GuildGiftContainer().GetGifts(GIFT_TYPE::GIFT_NORMAL).size(), 1U);
    for (const auto& [id, building] : MyGuild::GuildBuildingContainer().Repository()) {
        EXPECT_EQ(building->Kind(), EnumGuildBuildingKind::Headquarters);
    }
    ASSERT_TRUE(Touch("OK") && Touch("Office") && Touch("Its flag") && Touch("Anchor")) << seen;
    // The label itself changes with the choice, so finding "Anchor | chosen" proves that the mark
    // was taken. The check below makes sure that only one of the two marks is called chosen.
    EXPECT_TRUE(Touch("Anchor | chosen")) << seen;
    EXPECT_FALSE(terminal->Offers("Lion | chosen"));
}

// The invitation is shown once, and that it was shown is kept as an amount of a resource. The
// amount has to be 1 at once and still be 1 after he comes back.
TEST_F(SmallWorldOfGuild, InvitesHimToHisGuildsLandOnce) {
    const auto wasInvited = [] { return AmountOf(EnumResourcePoint::GuildJoinMovePopup) == 1; };
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); }));
    SendHandle::SendGS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ();
    EXPECT_TRUE(Shows("Move your base to the guild's land?") && wasInvited()) << seen;
    // Agreeing only moves the view to the place. The base moves when he touches the free ground
    // there and chooses to move, and it has to go to the same X:114, Y:63.
    ASSERT_TRUE(Touch("OK") && Shows("X:114, Y:63, you look at it")) << seen;
    ASSERT_TRUE(Touch("Free ground") && Touch("Move here")) << seen;
    EXPECT_TRUE(Shows("It goes to X:114, Y:63")) << seen;
    ComeBack();
    EXPECT_TRUE(wasInvited());
}

// Two numbers stand side by side in the menu: what he has to do and what he may give. The 20 gifts
// that an upgrade of the headquarters allows must not be added to the tasks.
TEST_F(SmallWorldOfGuild, CallsNoGiftOfHisATaskOfTheGuild) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // Starting the upgrade is what makes gifts possible, and the screen must tell of them without
    // being opened anew.
    SendHandle::SendGS_GUILD_BUILDING_UPGRADE_REQ(
        ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Headquarters, 1));
    EXPECT_TRUE(Shows("| you may give: 20")) << seen;
    ASSERT_TRUE(Touch("Guild")) << seen;
    // The one task is the mine. If gifts counted as tasks, this number would be larger than 1.
    EXPECT_TRUE(Shows("Buildings | to do: 1 | you may give: 20")) << "a mine to empty" << seen;
    ASSERT_TRUE(Touch("Buildings")) << seen;
    EXPECT_TRUE(Shows("Gem mines | new")) << seen;
}

TEST_F(SmallWorldOfGuild, FindsGroundForAGuildsBuildingBesideAnOutpost) {
    SendHandle::SendGS_GUILD_CREATE_REQ("HRS", "Heroes", "", 1, 1, 1, 1);
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    const User& me = User::Instance();
    // The outpost stands where the guild's building would go.
    SendHandle::SendGS_FIELD_CREATE_OUTPOST_REQ(me.PosX + 4, me.PosY - 4, "Plum", 1);
    // With the outpost in the way, "Place it" has to suggest another spot by itself. No touch here
    // moves the building before the text below is checked.
    for (const char* const touch :
         {"OK", "Back", "To the field", "Guild", "Buildings", "Special", "Build one", "Place it"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("(it can be built where it is)")) << seen;
}

// The guild that he joins already has a wall packed up. He places it again, and it stops counting
// as removed once it is being built.
TEST_F(SmallWorldOfGuild, PutsUpAgainWhatAGuildTookBack) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // True while at least one building of the guild has the status Removed. The wait at the end
    // therefore needs every such building to be up again, not just some of them.
    const auto isAway = [] {
        return !MyGuild::GuildBuildingContainer()
                    .FindAll([](const auto& each) { return each.eStatus == EnumGuildBuildingStatus::Removed; })
                    .empty();
    };
    // Checked at the start, since otherwise the wait at the end would be met without anything
    // having been put up.
    ASSERT_TRUE(isAway());
    for (const char* const touch : {"To the field", "Guild", "Buildings", "Walls", "All walls", "Those packed up",
                                    "Put it up again", "Place it"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // Placing the wall only gives it a spot. It has to be built with a touch of its own before the
    // guild gets it back.
    EXPECT_TRUE(Shows("Wall, not built yet")) << seen;
    ASSERT_TRUE(Touch("Build")) << seen;
    EXPECT_TRUE(Until([&] { return !isAway(); })) << seen;
}

TEST_F(SmallWorldOfGuild, AsksItsGuildForHelpOverTheBuilding) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // This notice is awaited first because it covers a button over the building, and the touches
    // that follow depend on which buttons are there.
    EXPECT_TRUE(Shows("prisoners have earned something")) << "which hides their button" << seen;
    for (const char* const touch : {"HEAD_QUARTER", "Upgrade", "Upgrade (it", "Ask your guild for help"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("Your guild is asked for help.")) << seen;
    // The offer has to vanish after it was used, so that he can't ask twice for the same work.
    EXPECT_TRUE(Until([this] { return !terminal->Offers("Ask your guild for help"); })) << seen;
    ASSERT_TRUE(Touch("Help for the guild")) << seen;
    // Two others can be helped. His own request, made just above, would make it three.
    EXPECT_TRUE(Shows("Help all 2")) << "but himself" << seen;
}

// Workers, notices, depots and chat each name members by their number. Each number has to lead to
// an entry in the member list, or the client would show people whom the guild does not have.
TEST_F(SmallWorldOfGuild, TellsTheSameOfAGuildsMembersEverywhere) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 2));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // Looks a member up by number and gives a null pointer for a stranger. The casts at its calls
    // are there because notices and chat lines keep the number in another integer type.
    const auto member = [](std::uint64_t userID) { return MyGuild::GuildMemberContainer().GetData(userID); };
    const auto workers = MyGuild::GuildMemberWorkerContainer().FindAll([](auto&) { return true; });
    EXPECT_EQ(workers.size(), 2u);
    for (const auto& worker : workers) EXPECT_TRUE(member(worker->UserID())) << worker->Name;
    for (const auto& notice : MyGuild::GuildNoticeContainer().FindAll([](auto&) { return true; })) {
        EXPECT_TRUE(member(static_cast<std::uint64_t>(notice->UserID))) << notice->Notice;
    }
    SendHandle::SendGS_GUILD_MEMBER_DEPOT_INFO_REQ();
    // He is left out, since only the others can be sent something. Their depot levels arrive with
    // the answer to the request above, and every one of them has to be above 0.
    const auto others = MyGuild::GuildMemberContainer().FindAll(
        [](const GuildMemberObj& each) { return each.MyObjID != std::uint64_t(User::UserID()); });
    EXPECT_TRUE(Until([&] { return std::ranges::all_of(others, [](const auto& each) { return each->DepotLV > 0; }); }))
        << "nothing can be sent to them";
    SendHandle::SendChatToGuild("Hello", "", eChatSystemType::CHATTYPE_GUILD);
    const auto said = [] { return ChatManager::ChatContainer().GetCurrentChatList(EnumChatType::Chat_GUILD); };
    // Two lines are awaited, so the loop below looks at more than the one he has just sent.
    ASSERT_TRUE(Until([&] { return said().size() == 2; })) << seen;
    for (const auto& line : said()) {
        const auto sender = member(static_cast<std::uint64_t>(line->SenderUserID));
        // This has to be an ASSERT, because the next line reads through the pointer.
        ASSERT_TRUE(sender) << line->SenderUserName;
        EXPECT_EQ(line->SenderUserLevel, sender->CastleLV) << line->SenderUserName;
    }
}

// The guild is opened here through Ada, one of its members, and not as his own. The power shown
// there must equal the one in his own guild's data, and the count of 3 includes him.
TEST_F(SmallWorldOfGuild, CountsHimInHisGuildWhoeverLooksAtIt) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    for (const char* const touch : {"Guild", "Members", "Ada", "Guild"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    const std::string power = Util::WholeAmount(MyGuild::BaseInfo().BattlePower);
    EXPECT_TRUE(Shows(power + " | Members 3/30 | All languages | Open to all | Be kind | led by Ada")) << seen;
}

TEST_F(SmallWorldOfGuild, OpensAGuildOfTheMapAtTheFirstTouch) {
    for (const char* const touch : {"Guild", "Join a guild", "The map of alliances"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The map object can be there before its places are, so both are asked for. A touch before
    // that would find no guild to open.
    const auto isMapThere = [] {
        const auto* const map = engine::findObject("/@AllianceList");
        return map && !map->getAll<GuildAlliance::Place>().empty();
    };
    ASSERT_TRUE(Until(isMapThere)) << seen;
    for (const char* const touch : {"Open Door", "Join", "OK"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(MyGuild::Exists());
}

// The name "Heroes" is free, as another test founds a guild with it, so it is the tag that is
// refused. "opn" clashes with OPN although it is written in small letters.
TEST_F(SmallWorldOfGuild, LeavesAGuildItsTag) {
    const std::int64_t gold = AmountOf(EnumResourcePoint::Gold);
    SendHandle::SendGS_GUILD_CREATE_REQ("opn", "Heroes", "", 1, 1, 1, 1);
    EXPECT_TRUE(Until([this] { return Shows("Another guild has this name or tag."); })) << seen;
    EXPECT_FALSE(MyGuild::Exists());
    // A refused guild must cost nothing, so the gold is compared with what he had before he asked.
    EXPECT_EQ(AmountOf(EnumResourcePoint::Gold), gold);
}

TEST_F(SmallWorldOfGuild, HasAGuildThatLeadsHisOwn) {
    SendHandle::SendGS_GUILD_CREATE_REQ("HRS", "Heroes", "", 1, 1, 1, 1);
    for (const char* const touch : {"OK", "Office", "Settings", "Its alliance"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("[OPN] | wants to follow yours")) << seen;
    // OPN has asked to follow his guild, and now he places his own guild below OPN. The two can't
    // lead each other, so the wish of OPN has to disappear.
    for (const char* const touch : {"Look for a guild that leads", "On the map: a free place below OPN", "Yes"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Your guild belongs to the alliance of OPN.")) << seen;
    ASSERT_TRUE(Touch("Back") && Shows("[OPN] | leads your guild")) << seen;
    // Searching the text works here because it has been renewed since the wish was on show.
    EXPECT_EQ(seen.find("wants to follow"), seen.npos) << seen;
}

TEST_F(SmallWorldOfGuild, RanksGuildsByWhatIsAsked) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    ASSERT_TRUE(Touch("Best players") && Touch("Guilds")) << seen;
    // With one mine his guild is first, and with no city taken it is second, so each list is
    // sorted by its own number.
    EXPECT_TRUE(Shows("Mines held | Yours: 1 | Rank 1")) << seen;
    EXPECT_TRUE(Shows("Cities taken | Yours: 0 | Rank 2")) << seen;
}

TEST_F(SmallWorldOfGuild, GivesAGuildsGiftsOnce) {
    // Used twice, before and after he quits. An ASSERT leaves only the lambda and not the test,
    // and it needs a function that returns nothing.
    const auto join = [this] {
        SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
        ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    };
    // Asks the container each time instead of keeping a pointer, because the gifts are loaded anew
    // when he joins again.
    const auto first = [] { return MyGuild::GuildGiftContainer().GetGifts(GIFT_TYPE::GIFT_NORMAL).front(); };
    join();
    SendHandle::SendGS_GUILD_GIFT_REWARD_REQ(1, {first()->MyObjID});
    ASSERT_TRUE(Until([&] { return first()->RewardFlag; })) << seen;
    SendHandle::SendGS_GUILD_QUIT_REQ();
    ASSERT_TRUE(Until([] { return !MyGuild::Exists(); })) << seen;
    join();
    // Read straight after joining, so the guild has to remember that he took the gift. Leaving and
    // joining again would otherwise pay it out a second time.
    EXPECT_TRUE(first()->RewardFlag);
}

TEST_F(SmallWorldOfGuild, ShowsNoGuildThatThePlayerHasLeftWhenTheAnswerIsLost) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // Set up only now, after joining, so that the fault meets the request to quit and nothing
    // before it.
    ASSERT_TRUE(game.Faults().Add("close-before:GS_GUILD_QUIT_REQ"));
    SendHandle::SendGS_GUILD_QUIT_REQ();
    EXPECT_TRUE(Until([] { return !MyGuild::Exists(); })) << seen;
}

TEST_F(SmallWorldOfGuild, TellsThatThereIsNoBoxToOpenAlsoWhileTheGunFires) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    for (const char* const touch : {"Guild", "Gifts", "Open a burst box"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([this] { return terminal->Offers("Close the opened box"); })) << seen;
    ASSERT_TRUE(Touch("Close the opened box")) << seen;
    // Press() is used for the shot and for the next box because the test must go on at once. Half
    // a second later the gun is still at work, and the answer has to be shown all the same.
    terminal->Press("Shoot at the box");
    engine::pass(0.5);
    terminal->Press("Open a burst box");
    EXPECT_TRUE(Until([this] { return Shows("There is none to open"); })) << seen;
}

}  // namespace
}  // namespace game
