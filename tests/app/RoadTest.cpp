// Runs the whole client, from the start of the program to the home base, with servers that make mistakes on the way.
#include "app/Road.h"
#include "app/Stage.h"
#include "app/StageManager.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/Windows.h"
#include "core/events/GameEventHandler.h"
#include "core/jobs/Held.h"
#include "core/system/Gzip.h"
#include "core/time/GameTimer.h"
#include "core/time/IntervalTimer.h"
#include "data/local/LocalData.h"
#include "engine/Log.h"
#include "engine/Plugin.h"
#include "events/ClientEvents.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/battles/PvpDeck.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/missions/SniperModeContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/TaskSlots.h"
#include "model/troops/UnitContainer.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_ASSET.h"
#include "net/proto/INFO_ASSET.h"
#include "peer/battles/BattleStandIn.h"
#include "peer/battles/SampleBattle.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Base.h"
#include "requests/Battles.h"
#include "requests/Events.h"
#include "requests/Guild.h"
#include "requests/Player.h"
#include "terminal/phone/PhonePlugins.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/WorldObjectManager.h"
#include "world/battle/BattleManager.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

// Plays the client through the terminal as a player would, with the servers that Road brings
// along, and then looks at the model, the stage, the music and the printed text. Go leads to the
// home base, Touch presses a button once it is offered, and Shows waits for text. Touch empties
// the text in seen before it presses, while Press and Go add to it, so what a check can find
// depends on which of them came before. Faults are handed to the servers before the step that they
// shall disturb. The two functions at the top count scene objects and threads, to show what a
// reboot or a visit leaves behind.
static int ObjectsBelow(const std::vector<engine::SceneObject*>& objects) {
    int count = 0;
    for (const engine::SceneObject* const object : objects) {
        if (object->name == "GUI_HUDResourceProduction") continue;  // shown only now and then
        // Skipping an object leaves out all below it, too. A root with one plain child and one
        // GUI_HUDResourceProduction that has three children counts as 2.
        count += 1 + ObjectsBelow(object->children());
    }
    return count;
}
// Linux lists each thread of the process as one entry in this directory.
static int Threads() {
    const std::filesystem::directory_iterator threads("/proc/self/task");
    return static_cast<int>(std::distance(begin(threads), end(threads)));
}

TEST_F(Road, LeadsANewPlayerHomeAndBackAfterAReboot) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    EXPECT_TRUE(Touch("BARRACK")) << seen;  // opens the building's menu
    EXPECT_TRUE(Shows("Information | Upgrade | Train")) << seen;
    const auto reboot = [this] {
        Reboot();
        // Without touches Go gives up with "a touch" as soon as the client asks for something, so
        // "home" also means that the cached login was enough.
        EXPECT_EQ(Go(), "home");
        // The store gets ready some time after the arrival. Counting earlier would make the
        // numbers depend on chance.
        EXPECT_TRUE(waitUntil([] { return PaymentManager::ReadyStore(); }));
        engine::pass(30);  // closed windows are destroyed by then
        return std::pair(ObjectsBelow(engine::rootObjects()), Threads());
    };
    // The first reboot only gives the measure, as some things may be created once and then stay.
    // The second must end with exactly the same numbers, neither more nor fewer.
    const auto left = reboot();
    EXPECT_EQ(reboot(), left);
    // Such a line would mean that something was registered again without having been removed by
    // the reboot.
    for (const std::string& line : engine::takeLog()) EXPECT_EQ(line.find("Already Registered"), line.npos) << line;
}

TEST_F(Road, LeadsToAnotherPlayer) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const ObjID first = User::ObjID();
    engine::pass(1);
    terminal->Press("back");  // the first press only says what the next one does
    terminal->Press("back");
    ASSERT_TRUE(Touch("Link an account") && Touch("Log out") && Touch("Google")) << seen;
    // The login was already chosen above, so any further question would end this with "a touch".
    EXPECT_EQ(Go(), "home") << seen;
    EXPECT_NE(User::ObjID(), first);
}

TEST_F(Road, KeepsTheCommanderWhoseAccountIsLinked) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto touch = [this](std::initializer_list<const char*> names) {
        for (const char* const name : names) EXPECT_TRUE(Touch(name)) << name << seen;
    };
    const auto link = [&] {
        engine::pass(1);
        terminal->Press("back");  // the first press only says what the next one does
        terminal->Press("back");
        touch({"Link an account", "Link it with Google"});
    };
    // Expects the commander at home to be linked already, and logs out through the settings. The
    // login then decides which commander comes back.
    const auto logInAnewWith = [&](const char* login) {
        engine::pass(1);
        touch({"Commander", "Settings", "Account"});
        EXPECT_TRUE(Shows("Google: Linked"));
        touch({"Log out", login});
        EXPECT_EQ(Go(), "home") << seen;
    };
    const ObjID first = User::ObjID();
    const std::string firstName = User::UserName();
    link();
    touch({"Close"});
    // The linked login must lead back to the commander who began as a guest, not to a new one.
    logInAnewWith("Google");
    EXPECT_EQ(User::ObjID(), first);

    // The first commander now belongs to the Google login, so a guest begins with a second one.
    logInAnewWith("Guest");
    const ObjID second = User::ObjID();
    EXPECT_NE(second, first);
    // This login already belongs to the first commander. The client therefore names him and lets
    // the player choose who shall keep it.
    link();
    EXPECT_TRUE(Shows(" | " + firstName + " | ")) << "whose login it is" << seen;
    touch({"Go on with this commander", "OK"});
    EXPECT_EQ(Go(), "home") << seen;
    // The same login now leads to the second commander, as the choice above has moved it to him.
    logInAnewWith("Google");
    EXPECT_EQ(User::ObjID(), second);
}

TEST_F(Road, LeadsANewPlayerThroughHisFirstTutorial) {
    // Must come before Go, so that the new player arrives with his tutorial still ahead of him.
    game.Faults().Add("untaught");
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto hasLearned = [this] {
        terminal->Update();
        // TouchFirst presses without emptying seen, so the text of the whole tutorial piles up
        // there for the checks of its order below.
        if (terminal->IsAsking()) TouchFirst();  // touches only what the tutorial shows
        return User::TutorialContainer().IsCompleteAllForcedTutorial();
    };
    EXPECT_TRUE(waitUntil(hasLearned, 0.05)) << seen;
    ExpectInOrder({"GUI_AnimationClose", "This is your base", "Information | Upgrade | Train",
                   "GUI_BuildingDetailWindow", "Your soldiers are trained here"});
    // The terminal would say this if the tutorial pointed at something that doesn't react to a
    // touch.
    EXPECT_EQ(seen.find("Nothing happens"), seen.npos) << seen;
    engine::pass(3);
    // A tutorial holds back touches, menu and camera while it leads the player. A hold that
    // outlasts it would leave the game stuck.
    EXPECT_FALSE(Held::Is(Hold::Touches) || Held::Is(Hold::MainMenu) || Held::Is(Hold::Camera));
    terminal->Press("back");
    EXPECT_TRUE(Touch("To the field") && Touch("Monster 1")) << seen;
}

// The view first glides to one of the menu's buttons. A touch on the ground meanwhile mustn't close the menu.
TEST_F(Road, KeepsTheMenuToWhichATutorialLeads) {
    game.Faults().Add("untaught");
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    // Proves at the end that a touch really fell into the glide. Otherwise the test could pass
    // without trying anything.
    bool isTouched = false;
    const auto hasLearned = [&] {
        terminal->Update();
        const bool isOpen = GUIScene::WorldGUIManager()->FindObjectMenuDisplay(eWorldObjectOrder::BuildingInformation);
        // The menu is there but the camera is still held, which is the short time in which the
        // view glides.
        if (isOpen && Held::Is(Hold::Camera)) {
            isTouched = true;
            // Down, a moment, then up again at the middle of the screen makes a tap on the ground.
            engine::touchDown(0, engine::screenSize() / 2.0f);
            engine::pass(0.05);
            engine::touchUp(0);
        }
        if (terminal->IsAsking()) TouchFirst();
        return User::TutorialContainer().IsCompleteAllForcedTutorial();
    };
    // Looks more often than the other tests, with 0.02 in place of 0.05, so as not to miss the
    // glide.
    EXPECT_TRUE(waitUntil(hasLearned, 0.02)) << seen;
    EXPECT_TRUE(isTouched);
    EXPECT_NE(seen.find("GUI_BuildingDetailWindow"), seen.npos) << seen;
}

TEST_F(Road, LeadsBackIntoATutorialThatWasLeft) {
    game.Faults().Add("untaught");
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    Reboot();
    EXPECT_EQ(Go(), "home") << seen;
    // Getting home again mustn't count as having finished the tutorial.
    EXPECT_FALSE(User::TutorialContainer().IsCompleteAllForcedTutorial());
}

TEST_F(Road, SpendsNoGoldForAWordThatFitsMoreThanOneOffer) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto gold = [] { return User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold); };
    const std::int64_t before = gold();
    ASSERT_TRUE(Touch("Laboratory") && Touch("Learn") && Touch("Battle") && Touch("Better guns")) << seen;
    // The word also begins "Learn at once for", the offer for gold that the next test finds on
    // this page. The terminal mustn't pick that one.
    ASSERT_TRUE(Touch("Learn")) << seen;
    EXPECT_TRUE(Shows("Better guns")) << seen;
    // Leaves time for an order and its answer. Comparing at once would miss gold that is spent a
    // little later.
    engine::pass(3);
    EXPECT_EQ(gold(), before);
}

TEST_F(Road, SpendsNoGoldForAnOrderThatLacksFood) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto amount = [](EnumResourcePoint kind) { return User::ResourcePointContainer().GetAmount(kind); };
    const std::int64_t gold = amount(EnumResourcePoint::Gold);
    // The record names only the kind, so the amount keeps its default and the client believes that
    // the food is gone. The server isn't told.
    const auto record = ToBytes(answer::INFO_ASSET{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food)});
    User::ResourcePointContainer().Upsert(*Open<proto::INFO_ASSET>(record));
    ASSERT_TRUE(Touch("Laboratory") && Touch("Learn") && Touch("Battle") && Touch("Better guns")) << seen;
    ASSERT_TRUE(Shows("Learn at once for")) << seen;
    // The plain order can't be given without food. The press must not fall through to the offer
    // for gold, which begins with the same word.
    terminal->Press("Learn");
    EXPECT_TRUE(Shows("can't be touched now")) << seen;
    // About 40 steps of 0.05, in which a wrongly sent order would show in the amount of gold.
    Wait(2);
    EXPECT_EQ(amount(EnumResourcePoint::Gold), gold) << seen;
}

TEST_F(Road, LeadsThroughABattle) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    StandIn::Restart();
    const peer::SampleBattle battle;
    ASSERT_TRUE(waitUntil([&] { return terminal->Update(), terminal->Offers("Fight"); }));
    // Press and not Touch, as Touch would empty seen and with it the music of the way home, which
    // the check of the order below needs.
    terminal->Press("Fight");
    ASSERT_TRUE(waitUntil([&] { return WorldObjectManager::FindWorldObject(battle.soldier); }));
    EXPECT_TRUE(waitUntil([] { return BattleManager::CombatState() == EnumCombatState::Done; }, 0.05));
    terminal->Update();
    EXPECT_NE(seen.find("is won"), seen.npos) << seen;
    EXPECT_TRUE(Shows("bgm_result_win")) << seen;
    // Each search starts behind the place of the text before, so the pieces must have begun in
    // this order.
    ExpectInOrder({"bgm_battle_03", "bgm_territory_00", "bgm_battle_01", "bgm_result_win"});
    EXPECT_TRUE(Touch("btnOk_Normal")) << seen;
    EXPECT_TRUE(waitUntil([] { return StageManager::IsCurrentStage(StageType::StageTerritory); }, 0.05));
    // The same soldier was found during the battle, so this shows that leaving it has cleared the
    // world of its objects.
    EXPECT_FALSE(WorldObjectManager::FindWorldObject(battle.soldier));
    EXPECT_TRUE(waitUntil([] { return SoundManager::IsPlayingBGM("bgm_territory_00"); }, 0.05));
    // Each place has to bring back its own music, also after the battle has replaced it.
    Util::ToField();
    EXPECT_TRUE(waitUntil([] { return SoundManager::IsPlayingBGM("bgm_field_02"); }, 0.05));
    Util::BackHome();
    EXPECT_TRUE(waitUntil([] { return SoundManager::IsPlayingBGM("bgm_territory_00"); }, 0.05));
}

TEST_F(Road, LeadsThroughAnExploreBattle) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    StandIn::Restart();
    // Four empty ids stand for the squads. The battle must still end in a window that leads home.
    ASSERT_TRUE(SendHandle::SendGS_EXPLORE_BATTLE_START_REQ(1, {}, std::vector<ObjID>(4)));
    EXPECT_TRUE(Touch("btn_Ok")) << seen;
    EXPECT_TRUE(waitUntil([] { return StageManager::IsCurrentStage(StageType::StageTerritory); }, 0.05)) << seen;
}

TEST_F(Road, LeadsThroughFightsThatAreInterrupted) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto amount = [](EnumResourcePoint kind) { return User::ResourcePointContainer().GetAmount(kind); };
    constexpr std::int64_t kRival = 9'002;
    std::int64_t floor = 957'101;  // a new floor each time, as a repeated one costs nothing
    const std::vector<ObjID> squads(4);
    // The season must be known before a rival can be attacked. If it doesn't become active in
    // time, the request isn't sent and the fight counts as not begun.
    const auto attackRival = [] {
        PvpDeck deck;
        deck.Fill();
        SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ();
        return waitUntil([] { return GlobalPvpBattleManager::Instance().seasonActive; }) &&
               SendHandle::SendGS_GLOBALPVP_BATTLE_START_REQ(kRival, deck);
    };
    // For each kind of fight: the request that starts it, which also names the fault, how to send
    // it, the window that shows its result, and what it costs.
    const struct {
        std::string start;
        std::function<bool()> begin;
        const char* result;
        EnumResourcePoint paid;
    } fights[] = {
        {"GS_EXPLORE_BATTLE_START_REQ",
         [&] { return SendHandle::SendGS_EXPLORE_BATTLE_START_REQ(942'001, {}, squads); },
         "GUI_SuppressionBattleResult", EnumResourcePoint::Oil},
        {"GS_FORGOTTENLAB_BATTLE_START_REQ",
         [&] { return SendHandle::SendGS_FORGOTTENLAB_BATTLE_START_REQ(floor++, squads, false); }, "GUI_BattleResult",
         EnumResourcePoint::Oil},
        {"GS_GLOBALPVP_BATTLE_START_REQ", attackRival, "GUI_GlobalPvpBattleResult", EnumResourcePoint::GlobalPVPTicket},
    };
    for (const auto& fight : fights) {
        // Each fight is broken in three ways: the connection closes after the start, it closes at
        // the finish without the server hearing of it, or, with no fault at all, the client
        // reboots in the middle.
        const std::string breaksAtStart = "close-after:" + fight.start,
                          breaksAtEnd = "close-unheard:GS_BATTLE_FINISH_REQ", gameIsEnded;
        for (const std::string& fault : {breaksAtStart, breaksAtEnd, gameIsEnded}) {
            SCOPED_TRACE(fight.start + ", " + fault);
            StandIn::Restart();
            if (!fault.empty()) ASSERT_TRUE(game.Faults().Add(fault));
            // Read anew in each round, as the rounds before have already lowered it.
            const std::int64_t before = amount(fight.paid);
            ASSERT_TRUE(fight.begin());
            if (fault.empty()) {
                // The reboot has to hit a running battle. Before that there would be nothing to
                // take up again.
                ASSERT_TRUE(waitUntil([] { return BattleManager::IsPlaying(); }, 0.05)) << seen;
                Reboot();
            }
            // However the fight was broken, the player must still get to see its result.
            EXPECT_TRUE(waitUntil([&] { return Windows::IsOpen(fight.result); }, 0.05)) << seen;
            EXPECT_LT(amount(fight.paid), before);
            // Closes the result, so that the next round starts from home and doesn't find this
            // window still open.
            GameFlow::GoBack();
            EXPECT_TRUE(waitUntil([] { return StageManager::IsCurrentStage(StageType::StageTerritory); }, 0.05));
        }
    }
    // The last round was a fight in the arena that ended with a reboot, and nobody has asked to
    // enter it since. The value must therefore have come back without that request.
    EXPECT_GT(GlobalPvpBattleManager::Instance().myDefenceDeckBattlePower, 0) << "he never entered the arena again";
}

TEST_F(Road, LeadsOutOfBattlesWithoutAResult) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    // Returns only when the battle really plays, so that what follows can't hit the loading before
    // it.
    const auto fight = [this] {
        StandIn::Restart();
        return Touch("Fight") && waitUntil([this] { return terminal->Update(), BattleManager::IsPlaying(); });
    };
    const auto isHome = [] { return StageManager::IsCurrentStage(StageType::StageTerritory); };
    // The finish is answered with an error in place of a result. The client must then go home by
    // itself, without a touch.
    game.Faults().Add("error:GS_BATTLE_FINISH_REQ:3");
    ASSERT_TRUE(fight()) << seen;
    EXPECT_TRUE(waitUntil(isHome, 0.05)) << "the server refuses it";

    ASSERT_TRUE(fight()) << seen;
    engine::pass(0.5);
    BattleManager::ForcePauseBattle();
    // Leaving has to be confirmed twice before the last window appears, so the order of the
    // touches matters.
    EXPECT_TRUE(Touch("Yes") && Touch("Yes") && Touch("btnOk_Normal")) << seen;
    EXPECT_TRUE(waitUntil(isHome, 0.05)) << "the player leaves it";
}

TEST_F(Road, LeadsToNewSoldiers) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const ObjID rifleman(EnumCategory::Soldier, 1);
    const auto count = [&] { return User::UnitContainer().GetCount(rifleman.Category(), rifleman.KIND()); };
    const int before = count();
    // One touch of btnMinus lowers the offered number before recruiting, and 19 soldiers come of
    // it. Another number offered at first would change the sum expected below.
    for (const char* const touch : {"BARRACK", "Train", "btnMinus", "Recruit"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(waitUntil([&] { return count() == before + 19; }, 0.05)) << count() << seen;
}

TEST_F(Road, LeadsToTheBoardOfWhatGoesOn) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto isOpen = [&] {
        terminal->Update();
        return GUIScene::Instance()->IsDisplayOpened("GUI_PresentConditionPopup");
    };
    ASSERT_TRUE(Touch("What goes on") && Touch("OK")) << "which unlocks it" << seen;
    ASSERT_TRUE(Touch("What goes on")) << seen;
    EXPECT_TRUE(waitUntil(isOpen, 0.05)) << seen;
    Reboot();
    EXPECT_EQ(Go(), "home") << seen;
    // No "OK" is needed this time, unlike at the first touch above, as the unlocking must have
    // outlived the reboot.
    ASSERT_TRUE(Touch("What goes on")) << seen;
    EXPECT_TRUE(waitUntil(isOpen, 0.05)) << "it stays unlocked" << seen;
}

TEST_F(Road, LeadsToSomethingOfEachKind) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    ASSERT_TRUE(Touch("To the field")) << seen;
    // Each thing on the map goes with one order that its menu must offer.
    const std::pair<const char*, std::string> cases[] = {
        {"IsleUser 1", "Attack"},  {"IsleOutpost 1", "Attack"}, {"IsleResource 1", "Gather"},
        {"Mine 1", "Information"}, {"City 0", "Information"},   {"CityTower 0", "Information"},
    };
    for (const auto& [thing, order] : cases) {
        ASSERT_TRUE(Touch(thing)) << thing << seen;
        EXPECT_TRUE(waitUntil([&] { return terminal->Update(), terminal->Offers(order); }, 0.05)) << thing << seen;
        // Three cases in a row wait for "Information". A menu left open would satisfy the next of
        // them before its own has appeared.
        GUIScene::WorldGUIManager()->CloseFieldObjectMenu();
    }
}

TEST_F(Road, LeadsSquadsToAMonster) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    SendSquadsToAMonster();
    EXPECT_TRUE(Shows("march    ComebackHome")) << seen;
    EXPECT_TRUE(Shows("Iron 5300")) << "their spoils" << seen;
    // The window with the choices lies over the field, so it must be there before "Close" below
    // can be touched.
    EXPECT_TRUE(waitUntil([&] { return terminal->Update(), terminal->HasChoices(); }, 0.05)) << "to go on" << seen;

    for (const char* const touch : {"Close", "Monster 1", "btnGoAttack_01", "How many fights", "3 fights", "Attack"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The three fights add 900 to the 5300 from before, which is 300 for each.
    EXPECT_TRUE(Shows("Iron 6200")) << "of three fights in a row" << seen;
}

TEST_F(Road, GoesOnInTheFieldAfterALostConnection) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    SendSquadsToAMonster();
    // The server doesn't know of this place far away, nor of this march.
    const ObjID ruin(EnumCategory::Monster, 1, 999), march(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 999);
    const ObjID lair(EnumCategory::IsleExploreMonster, 1, 999);
    // Receive hands the client a message as if the server had sent it. So the client knows things
    // that the server will not name again after the connection is renewed.
    Receive(answer::GS_FIELD_OBJECT_NFY{.FieldObjects = {{.GameObjID = ruin, .Pos_X = 900, .Pos_Y = 900}}});
    // This message carries its task compressed, so the record is turned into bytes and packed
    // first.
    Receive(answer::GS_FIELD_TASK_UPDATE_NFY{
        .CompFieldTaskInfos = Util::GZipHelper::Compress(
            ToBytes(answer::INFO_FIELD_TASK{.GameObjID = march, .OwnerID = User::ObjID(), .State = 1}))});
    Receive(answer::GS_EXPLORE_MONSTER_UPDATE_NFY{
        .Pawns = {{.GameObjID = lair, .State = static_cast<int>(EnumPrivatePawnState::Active)}}});
    const auto areKnown = [&] {
        // Joined by "or", so that its negation below holds only when both the place and the march
        // are gone.
        return Field::FieldObjectContainer().Contains(ruin) || Field::FieldTaskContainer().Contains(march);
    };
    ASSERT_TRUE(areKnown());
    // The connection breaks at the next request for eyesight, which turning it on sends.
    game.Faults().Add("close-after:GS_FIELD_EYESIGHT_UPDATE_REQ");
    Field::Instance().TurnOnEyesight();
    bool isSeen = true;
    const auto isRenewed = [&] {
        // Once false it stays false, so a single look at the map without the monster is enough to
        // fail.
        isSeen = isSeen && WorldObjectManager::FindWorldObject(ObjID(EnumCategory::Monster, 1, 1));
        return !areKnown();
    };
    EXPECT_TRUE(waitUntil(isRenewed, 0.05)) << seen;
    EXPECT_TRUE(isSeen) << "the map stays as it was until the server has sent it again";
    EXPECT_TRUE(User::PrivatePawnContainer().Contains(lair)) << "servers name the player's own monsters only once";
    // The march sent out before the break must go on and bring home its spoils over the new
    // connection.
    EXPECT_TRUE(Shows("march    ComebackHome")) << seen;
    EXPECT_TRUE(Shows("Iron 5300")) << seen;
}

TEST_F(Road, LeadsToABetterBarrack) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto level = [] { return User::BuildingContainer().FindBuilding(eBuildingKind::BARRACK)->BuildingLevel; };
    EXPECT_EQ(level(), 2);
    // The upgrade must be running before the barrack offers to speed it up, so the building is
    // touched a second time.
    for (const char* const touch : {"BARRACK", "Upgrade", "m_btnUpgrade", "BARRACK", "Speed up", "Speed up", "Use"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(waitUntil([&] { return level() == 3; }, 0.05)) << seen;
}

TEST_F(Road, LeadsToASecondBuilder) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    // The inn keeps the only builder busy, so the barrack's upgrade leads to the offer of a second
    // one. After he is paid for, the upgrade must be touched again.
    for (const char* const touch : {"INN", "Upgrade", "m_btnUpgrade", "BARRACK", "Upgrade", "m_btnUpgrade",
                                    "Buy for 50 gold", "Buy it for 50 gold", "m_btnUpgrade"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(waitUntil([] { return Util::RunningUpgrades().size() == 2; }, 0.05)) << seen;
    ASSERT_TRUE(Touch("Barrack 0")) << seen;  // the builder's work
    // The terminal is updated first, as its offers are those of its last look at the client.
    const auto tellsBoth = [&] {
        return terminal->Update(), terminal->Offers("Barrack 0") && terminal->Offers("Builder stays for");
    };
    EXPECT_TRUE(waitUntil(tellsBoth, 0.05)) << seen;
}

TEST_F(Road, FindsWhatThePlayerHasDone) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto gold = [] { return User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold); };
    const std::int64_t before = gold();
    ASSERT_TRUE(Touch("INN") && Touch("Upgrade") && Touch("m_btnCompleteNow")) << seen;  // costs gold
    ASSERT_TRUE(Touch("Yes")) << seen;
    const auto level = [] { return User::BuildingContainer().FindBuilding(eBuildingKind::INN)->BuildingLevel; };
    ASSERT_TRUE(waitUntil([&] { return terminal->Update(), level() == 2; }, 0.05)) << seen;
    // Read only after the new level has arrived, when the price must be off as well.
    const std::int64_t left = gold();
    EXPECT_LT(left, before);
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(waitUntil([&] { return terminal->Update(), MyGuild::Exists(); }, 0.05)) << seen;
    const std::string guild = MyGuild::BaseInfo().GuildName;
    const int members = MyGuild::GuildMemberContainer().Count();
    Reboot();
    // All that was noted before the reboot must come back unchanged. Gold equal to left also shows
    // that the upgrade wasn't paid for twice.
    EXPECT_EQ(Go(), "home") << seen;
    EXPECT_EQ(MyGuild::BaseInfo().GuildName, guild);
    EXPECT_EQ(MyGuild::GuildMemberContainer().Count(), members);
    EXPECT_EQ(level(), 2);
    EXPECT_EQ(gold(), left);
}

TEST_F(Road, RefusesWhatItsServerDoesNotKnow) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    ASSERT_TRUE(Shows("Your server welcomes you")) << "the last news at the start" << seen;
    SendHandle::SendGS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_REQ();  // only for developers of the real server
    EXPECT_TRUE(Shows("The server refuses this")) << seen;
}

TEST_F(Road, LeadsToOneDoubledHarvestForAnAdvert) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    constexpr auto kAdvert = EnumAdvertiseType::ResourceBuildingReward;
    constexpr auto kStorage = static_cast<std::int64_t>(eBuildingKind::RESOURCE_STORAGE);
    const auto food = [] { return User::ResourcePointContainer().GetAmount(EnumResourcePoint::Food); };
    const auto isWatched = [&] { return User::AdHistoryContainer().IsCompleteView(kAdvert, kStorage); };
    constexpr auto kOther = EnumAdvertiseType::SniperBullet;
    const auto others = [] { return User::AdHistoryContainer().GetCompleteRewardCount(kOther); };
    // Another kind of advert is counted first. The last line of the test then shows that the
    // harvest uses up only its own.
    SendHandle::SendGS_ADVERTISE_ITEM_REWARD_REQ(static_cast<int>(EnumAdCommand::Complete), kOther, 958'504,
                                                 User::UserID());
    ASSERT_TRUE(waitUntil([&] { return terminal->Update(), others() == 1; }, 0.05)) << seen;
    const std::int64_t before = food();
    SendHandle::SendGS_ADVERTISE_DOUBLE_REWARD_REQ(static_cast<int>(EnumAdCommand::Complete), kAdvert, kStorage,
                                                   static_cast<std::int64_t>(User::ObjID().DatabaseID()));
    ASSERT_TRUE(waitUntil([&] { return terminal->Update(), isWatched(); }, 0.05)) << seen;
    // The farm's harvest is counted in whole seconds. Waiting a full one by the real clock keeps
    // the time below from being 0, which would let the product pass with no food at all.
    const auto ripe = std::chrono::steady_clock::now() + std::chrono::seconds(1);
    ASSERT_TRUE(waitUntil([&] { return terminal->Update(), std::chrono::steady_clock::now() > ripe; }, 0.05)) << seen;
    SendHandle::SendGS_BUILDING_HARVEST_REQ(eBuildingKind::FARM, 1, true);
    // The advert is used up by the harvest, so this turning false is the sign that the answer has
    // arrived.
    ASSERT_TRUE(waitUntil([&] { return terminal->Update(), !isWatched(); }, 0.05)) << seen;
    const auto farm =
        User::BuildingContainer().GetData<ResourceBuildingObj>(BuildingContainer::IDOf(eBuildingKind::FARM, 51));
    const std::int64_t seconds = farm->BuildingHarvestTime;  // since the server started, and with it the farm
    EXPECT_GT(seconds, 0);
    // With 3 seconds, for example, the food must grow by 3 * 2 * 2 = 12.
    EXPECT_EQ(food() - before, seconds * 2 * 2) << "its level, and the advert";
    EXPECT_EQ(others(), 1) << "it is no less for that";
}

TEST_F(Road, LeadsToAResearch) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    for (const char* const touch : {"LAB", "Learn", "Battle", "Better guns", "_Button_Right"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Better guns: level 2 is reached")) << seen;
}

TEST_F(Road, LeadsToTacticsAndBack) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    for (const char* const touch : {"m_btnPortrait", "Tactics", "Swift raids", "_Button_Get"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Swift raids | Level 1 / 3")) << "it leads back to what it has opened" << seen;
    ASSERT_TRUE(Touch("Take all points back") && Touch("OK")) << seen;
    EXPECT_TRUE(Shows("Swift raids | Level 0 / 3")) << seen;
}

TEST_F(Road, OffersNothingBehindAWindow) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    ASSERT_TRUE(Touch("LAB") && Touch("Upgrade")) << seen;
    ASSERT_TRUE(Shows("GUI_BuildingUpgradeWindow")) << seen;
    // Asked without waiting, as the window is known to be open. The building behind it must not be
    // within reach until "back" has closed it.
    EXPECT_FALSE(terminal->Offers("HEAD_QUARTER"));
    terminal->Press("back");
    EXPECT_TRUE(Touch("HEAD_QUARTER")) << seen;
}

// A stage with nothing of its own, so what is counted there can only be left over from home.
struct Elsewhere final : Stage {
    Elsewhere() : Stage({.IsInGame = true}) {}
};
TEST_F(Road, LeavesNothingOfThirtyVisitsHome) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto goAndCome = [] {
        // Goes home first and then away, so each round ends outside, where home should have left
        // nothing.
        for (const bool goesHome : {true, false}) {
            goesHome ? StageManager::ChangeStage(StageType::StageTerritory) : StageManager::ChangeStage<Elsewhere>();
            EXPECT_TRUE(waitUntil([=] {
                return StageManager::IsCurrentStage(StageType::StageTerritory) == goesHome &&
                       StageManager::IsUpdateState();
            }));
            engine::pass(0.3, 0.1);
        }
    };
    // The numbers are compared place by place, so their order must stay the same between calls.
    const auto traces = [] {
        engine::pass(10, 0.1);  // closed windows are destroyed by then
        const engine::Running now = engine::running();
        auto& events = GameEventHandler::Instance();
        return std::array{now.routines, now.timers, events.Dispatcher().ListenerCount(),
                          events.Updater().ListenerCount(),
                          static_cast<std::size_t>(ObjectsBelow(engine::rootObjects()))};
    };
    goAndCome();
    traces();  // whatever is created only once exists after this
    // A second round gives the measure, now that the first has created what stays for good.
    goAndCome();
    const auto once = traces();
    engine::passClocks(86'400);  // a day
    // Counting from 2 adds 28 rounds to the two above, which makes thirty.
    for (int i = 2; i < 30; ++i) goAndCome();
    // Waits, as an answer may just be on its way. What a visit leaves behind would stay.
    EXPECT_TRUE(waitUntil([&] { return std::ranges::equal(traces(), once, std::less_equal()); }));
}

TEST_F(Road, LeadsThroughARoundAsASniper) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    ASSERT_TRUE(Touch("HEAD_QUARTER") && Touch("Sniper")) << seen;
    const auto targets = [] { return User::SniperModeContainer().GetAllTargets(); };
    std::string heard;
    terminal->Press("listen");
    // The limit of 30 ends the loop if the shots don't hit, and the check behind it then fails
    // instead of the test hanging.
    for (int touches = 0; touches < 30 && !targets().empty(); ++touches) {
        const std::string mark = "Target " + std::to_string(targets().front().unit.KIND());
        // A target takes two touches: the first, on its mark, zooms in on it, and the next one
        // shoots.
        ASSERT_TRUE(Touch(SniperViewManager::IsZoomIn() ? "Shoot" : mark)) << seen;
        Wait(3);  // until the sniper aims again or has reloaded
        // Touch empties seen each time, so the sounds and rewards of the whole round are gathered
        // here.
        heard += seen;
    }
    EXPECT_TRUE(targets().empty());
    EXPECT_EQ(User::BuildingContainer().FindBuilding(eBuildingKind::SNIPERMODE)->BuildingLevel, 2);
    EXPECT_NE(heard.find("For your bag: Barrel of oil 2"), heard.npos) << "the reward of his level: " << heard;
    EXPECT_NE(heard.find("sound    sfx_direct_sniper_shot"), heard.npos) << heard;
    EXPECT_NE(heard.find("effect   fx_bullet_body"), heard.npos) << heard;
    ASSERT_TRUE(Touch("_btn_ZoomIn")) << seen;
    Wait(3);
    EXPECT_NE(seen.find("GUI_Sniper_Annihilation"), seen.npos) << seen;
    ASSERT_TRUE(Touch("_btn_Close")) << seen;
    EXPECT_TRUE(waitUntil([] { return SoundManager::IsPlayingBGM("bgm_territory_00"); }, 0.05));
    // Closing must end the view itself and its sound, not only bring back the music of the base.
    EXPECT_FALSE(SniperViewManager::IS_SNIPER_VIEW);
    EXPECT_EQ(SoundManager::CountPlaying("sfx_direct_sniper_scope"), 0);
}

TEST_F(Road, LeadsThroughAMatchAtTheMachineGun) {
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
    const auto points = [] {
        return User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderNaNoModePoint);
    };
    ASSERT_TRUE(Touch("MACHINEGUNMODE") && Touch("m_btn_Start")) << seen;
    ASSERT_TRUE(waitUntil([] { return MachineGunViewManager::IsPlaying(); }, 0.05));
    // Shoots until the match ends by itself, but at most 30 times. The number of kills below tells
    // whether it was really played through.
    for (int touches = 0; touches < 30 && MachineGunViewManager::IsPlaying(); ++touches) {
        ASSERT_TRUE(Touch("Shoot")) << seen;
        Wait(3);
    }
    EXPECT_EQ(MachineGunViewManager::GetScore().kills, 4);
    ASSERT_TRUE(Touch("m_btn_OK")) << seen;
    EXPECT_EQ(points(), 41) << "with the bonus";
    EXPECT_TRUE(waitUntil([] { return SoundManager::IsPlayingBGM("bgm_territory_00"); }, 0.05));
    // The view and the sound of aiming must be gone, or they would go on over the base.
    EXPECT_FALSE(MachineGunViewManager::IsOpened());
    EXPECT_EQ(SoundManager::CountPlaying("sfx_direct_gun_aim"), 0);
}

TEST_F(Road, KeepsItsTimersGoingWhenTheNextServersClockIsEarlier) {
    GameTimer::Instance().Set(TimeSpan(5000h));
    int fired = 0;
    const auto timer = IntervalTimer::CreateTimer(1s);
    // Refers to a local variable, so the timer must be released before the test ends.
    timer->callback.add([&](TimerBase&, bool isDue) { fired += isDue; });
    timer->Start();
    Wait(0.5);
    // The clock falls back by 4999 hours. A timer that waited for a fixed time on it would not
    // fire again in this test.
    GameTimer::Instance().Set(TimeSpan(1h));
    Wait(3);
    timer->ReleaseTimer();
    // Half a second before the change and three after it make 3.5, so a timer of one second fires
    // at 1, 2 and 3.
    EXPECT_EQ(fired, 3);
}

TEST_F(Road, LeadsHomeAfterARebootInItsFirstMoment) {
    // A single step, so that the reboot meets a client that has only just begun to start.
    engine::step();
    StageManager::RebootSystem();
    EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
}

// One thing that goes wrong on the way home. Its faults are all set before the reboot, and the
// client may meet them one after the other.
struct Mishap {
    const char* name;
    std::vector<std::string> faults;
    const char* said;                  // text of a window on the way
    std::vector<std::string> touches;  // what the player touches to get home all the same
};
// Goes home once without faults, so that each mishap meets a player who already has an account.
// Then each one gets a reboot of its own. A failed ASSERT here leaves only this function.
static void TryAll(Road& road, const std::vector<Mishap>& mishaps) {
    ASSERT_EQ(road.Go({"Play as a guest"}), "home") << road.seen;
    for (const Mishap& mishap : mishaps) {
        SCOPED_TRACE(mishap.name);
        for (const std::string& fault : mishap.faults) {
            // The game server is asked first, and a fault that it doesn't take goes to the web
            // server. If neither takes it, its name is wrong.
            ASSERT_TRUE(road.game.Faults().Add(fault) || road.web.Faults().Add(fault));
        }
        // Neither Reboot nor Go empties this, so a text from the mishap before could be taken for
        // one of this round.
        road.seen.clear();
        road.Reboot();
        EXPECT_EQ(road.Go(mishap.touches), "home") << road.seen;
        EXPECT_NE(road.seen.find(mishap.said), road.seen.npos) << road.seen;
        // A fault that wasn't met must not disturb the next mishap.
        road.game.Faults().Clear();
        road.web.Faults().Clear();
    }
}

TEST_F(Road, GetsPastBrokenPatches) {
    // A number after "=" says how often a fault strikes. One broken pack is fetched again
    // unnoticed, while six in a row bring up the window with "Try again".
    TryAll(*this,
           {{"half a server record", {"cut:server_info:10"}, "", {}},
            {"a pack that comes whole the second time", {"newer", "corrupt:2_3.zip"}, "", {}},
            {"a large one", {"large"}, "must be downloaded", {"Download"}},
            {"one that never comes whole", {"newer", "corrupt:2_3.zip=6"}, "could not be updated", {"Try again"}}});
}
TEST_F(Road, EndsForAClientThatIsTooOld) {
    ASSERT_TRUE(web.Faults().Add("record-minimum"));
    // No touches are given, so Go stops at the first question, and the client must not get past it
    // to the base.
    EXPECT_EQ(Go(), "a touch");
    EXPECT_NE(seen.find("a newer version of the game"), seen.npos) << seen;
}
TEST_F(Road, GetsPastRefusedLogins) {
    // Makes Reboot drop the cached key. Otherwise the client could log in without asking the login
    // server, and these faults would never strike.
    logsInAnew = true;
    // The first two cases mark the border: two bad answers are passed over in silence, the third
    // brings up the window.
    TryAll(*this, {{"two answers that are none", {"auth-text=2"}, "", {}},
                   {"three", {"auth-text=3"}, "login server can't be reached", {"Connect again"}},
                   {"maintenance", {"auth-result:914"}, "We are back soon", {}},
                   {"another phone", {"auth-result:912"}, "on another phone", {"Connect again"}},
                   {"a reason that the client doesn't know", {"auth-result::999=3"}, "999", {"OK"}},
                   {"a connection lost before the account was made",
                    {"auth-status:2", "close-before:GS_ACCOUNT_CREATE_REQ"},
                    "",
                    {}}});
}
TEST_F(Road, LeadsOnFromATitleWhereNobodyAnswers) {
    ASSERT_EQ(Go({"Play as a guest"}), "home") << seen;
    logsInAnew = true;
    // Replaces the phone's login by one that claims to have a token but isn't logged in, and whose
    // login returns without ever reporting a result.
    engine::setPlugin("AuthPlugin", {{"HasAccessToken", [](auto&) { return engine::PluginValue(true); }},
                                     {"IsLoggedIn", [](auto&) { return engine::PluginValue(false); }},
                                     {"LoginWithType", [](auto&) { return engine::PluginValue(); }}});
    Reboot();
    // The client must not wait for ever, but come to a question that the player can answer.
    EXPECT_EQ(Go(), "a touch") << seen;
    // Brings back the working login, so that the player can go on from the same title without
    // another reboot.
    phone::InstallPlugins(web.Url("/platform/"));
    EXPECT_EQ(Go({"OK", "Play as a guest"}), "home") << seen;
}
TEST_F(Road, MakesOneCharacterAlsoWhenTheAnswerIsLost) {
    ASSERT_EQ(Go({"Play as a guest"}), "home") << seen;
    // The first fault makes the client believe that it has no character yet, the second cuts the
    // connection when it asks for one.
    for (const char* const fault : {"error:GS_LOGIN_RELOGIN_REQ:1001", "close-before:GS_LOGIN_CREATE_REQ"}) {
        ASSERT_TRUE(game.Faults().Add(fault));
    }
    // Drops the requests of the first start, whose character would otherwise be counted as well.
    game.TakeRequests();
    Reboot();
    EXPECT_EQ(Go(), "home") << seen;
    // None would mean that the client never asked for a character, two that it asked again after
    // the lost connection.
    EXPECT_EQ(
        std::ranges::count(game.TakeRequests(), ePACKET_ID::GS_LOGIN_CREATE_REQ, &peer::GameServer::Request::protocol),
        1);
}

TEST_F(Road, GetsPastABrokenGameServer) {
    // Where the character wasn't made, "=2" refuses the login after the lost connection as well,
    // so the client has to ask for a character again. In the test above only the first login is
    // refused.
    TryAll(*this, {{"no connection", {"refuse=3"}, "game server can't be reached", {"Connect again"}},
                   {"a lost one", {"close-after:GS_LOGIN_RELOGIN_REQ"}, "", {}},
                   {"a login that is too old", {"error:GS_LOGIN_RELOGIN_REQ:1005"}, "", {}},
                   {"an account that is gone", {"error:GS_LOGIN_RELOGIN_REQ:1005", "auth-status:2"}, "", {}},
                   {"a connection lost before the character was made",
                    {"error:GS_LOGIN_RELOGIN_REQ:1001=2", "close-before:GS_LOGIN_CREATE_REQ"},
                    "",
                    {}},
                   {"a login that the server can't check",
                    {"error:GS_LOGIN_RELOGIN_REQ:5", "error:GS_LOGIN_REQ:5"},
                    "couldn't do this",
                    {"OK", "OK"}},
                   {"damaged data", {"gzip-broken"}, "could not be read", {"OK"}},
                   {"a server that was started anew", {"restarted"}, "StageCleanup", {}},
                   {"a refused start of the game", {"error:GS_BASE_GAMESTART_REQ:5"}, "couldn't do this", {"OK"}}});
}

}  // namespace
}  // namespace game
