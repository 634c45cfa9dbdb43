// Tests battles on screen, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "core/system/Gzip.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/troops/HelpInFight.h"
#include "peer/battles/BattleStandIn.h"
#include "peer/battles/SampleBattle.h"
#include "peer/player/Power.h"
#include "requests/Base.h"
#include "requests/Session.h"
#include "ui/battles/GUI_FirstKill.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/DepartureMode.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleReplay.h"
#include "world/battle/BattleSkillManager.h"

namespace game {
namespace {

struct SmallWorldOfBattles : SmallWorld {};

TEST_F(SmallWorldOfBattles, PaysForAFloorOfTheForgottenLaboratoryOnce) {
    const std::int64_t barrels = CountOf(201);
    StandIn::Restart();
    for (const char* const touch : {"FORGOTTENLAB", "Go in", "m_btn_Challege", "Attack", "btnOk_Forgotten"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Touch("m_btn_Reward")) << seen;
    EXPECT_TRUE(Until([&] { return CountOf(201) == barrels + 1; })) << seen;
    ASSERT_TRUE(Touch("What your points bring") && Touch("Take")) << seen;
    // One barrel comes for the floor and one for the points: the count goes from n to n + 1 to n +
    // 2, and stays there after ComeBack.
    EXPECT_TRUE(Until([&] { return CountOf(201) == barrels + 2; })) << seen;
    ComeBack();
    EXPECT_EQ(CountOf(201), barrels + 2);
    EXPECT_GT(User::ForgottenLabContainer().GetTotalScore(), 0);
    SendHandle::SendGS_FORGOTTENLAB_FIRST_REWARD_REQ(957'101);
    EXPECT_TRUE(Shows("There is no reward here")) << seen;
}

TEST_F(SmallWorldOfBattles, SaysWhatTheLaboratorysDayPaysBeforeItIsTaken) {
    StandIn::Restart();
    for (const char* const touch : {"FORGOTTENLAB", "Go in", "m_btn_Challege", "Attack"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Ann | Riflemen lost: 0 | Bob | Riflemen lost: 0")) << "all who were sent" << seen;
    ASSERT_TRUE(Touch("btnOk_Forgotten")) << seen;
    EXPECT_TRUE(Shows("once a day, now for 90 points; from 200 on it brings more")) << seen;
    for (const char* const touch : {"Take what today brings", "m_btn_Challege", "Attack", "btnOk_Forgotten"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The first floor gave 90 points, so the second adds 88.
    EXPECT_EQ(User::ForgottenLabContainer().GetTotalScore(), 178) << "the second floor is harder";
    // The day's pay was taken between the two fights, so its score stays at 90 while the total
    // grows.
    EXPECT_EQ(User::ForgottenLabContainer().DailyRewardScore, 90) << "by which he was paid";
    ASSERT_TRUE(Touch("Lower floors")) << seen;
    EXPECT_TRUE(Shows("opens after: Upper floors, Floor 5")) << seen;
}

TEST_F(SmallWorldOfBattles, KeepsTheMovingVanThatTheArenaPays) {
    constexpr int kVan = 959'820;
    for (const char* const touch : {"Arena", "OK", "Rewards", "By points", "Take it"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // Exactly one: a reward that is counted twice fails as well, here and after ComeBack.
    EXPECT_TRUE(Until([] { return CountOf(kVan) == 1; })) << seen;
    ComeBack();
    EXPECT_EQ(CountOf(kVan), 1);
}

TEST_F(SmallWorldOfBattles, TellsHowAFightHasEnded) {
    for (const char* const touch : {"To the field", "FortNora", "Attack", "Choose your heroes", "Attack"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("New in your mail: You have won")) << seen;
    ASSERT_TRUE(Touch("Mail") && Touch("Reports") && Shows("Your booty:")) << seen;
    ASSERT_TRUE(Touch("More about it")) << seen;
    // The semicolon ends the words about the squad before, so this text is found just if Bob's
    // squad is told apart from it.
    EXPECT_TRUE(Shows("; Bob | leads soldiers |")) << "each squad has its own words" << seen;
    ASSERT_TRUE(Touch("What helped each side")) << seen;
    // The expected figure is reckoned from his present buffs, not written down. MUL counts in
    // hundredths of a percent: 1,000 would read +10%.
    const auto attack = User::CUserBuffManager().GetBuffValue(
        {.target = ObjID::MakeContentID(EnumCategory::Battle, EnumCategory::Soldier),
         .effect = ObjID::MakeContentID(EnumBuffCategory::BaseDamage, 0)});
    EXPECT_TRUE(Shows(*Format("Attack of soldiers | +{0}%", attack.MUL / 100))) << "all that he has" << seen;
}

TEST_F(SmallWorldOfBattles, WaitsForTheBarsOfAFightThatIsShownAgain) {
    StandIn::Restart();
    // The number is made from the fight's own data and is the beginning of the names of both its
    // files.
    const std::string fight = std::to_string(peer::ShownFight{1, 1'520, peer::ShownFight::kOutpost}.Number());
    const auto load = [&](const char* kind) { return *Util::GZipHelper::Decompress(peer::ReplayFile(fight + kind)); };
    PlayBattleReplay(load(".rplbattle"), 1, load(".rplqdt"));
    ASSERT_TRUE(Until([] { return Windows::IsOpen("GUI_ReplayResult"); })) << seen;
    Wait(1);  // until the cover of the scene change is gone
    // The next look describes the screen anew; without clearing, older states of the bars could be
    // found first.
    seen.clear();
    terminal->Press("look");
    terminal->Update();
    EXPECT_TRUE(Shows("Battle power destroyed: 100%")) << seen;
    // Both searches must end at the same place: the first mention of the power is already the
    // final one, with no smaller figure before it.
    EXPECT_EQ(seen.find("Battle power destroyed:"), seen.find("Battle power destroyed: 100%")) << seen;
}

TEST_F(SmallWorldOfBattles, LosesSoldiersAgainstWhoIsStronger) {
    const std::int64_t iron = AmountOf(EnumResourcePoint::Iron),
                       soldiers = AmountOf(EnumResourcePoint::BattlePowerUnit);
    for (const char* const touch : {"To the field", "Nora", "Attack", "Choose your heroes", "Attack for"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("New in your mail: You have lost") && Shows("Your squads are back")) << seen;
    EXPECT_EQ(AmountOf(EnumResourcePoint::Iron), iron);
    // Six and five make 11 soldiers at 10 of battle power each. The report below says 46 out of
    // the fight, so 35 of them have recovered.
    EXPECT_EQ(AmountOf(EnumResourcePoint::BattlePowerUnit), soldiers - 110) << "six of one squad, five of the other";
    ASSERT_TRUE(Touch("Mail") && Touch("Reports")) << seen;
    EXPECT_TRUE(Shows("Soldiers out of the fight: 46, left: 0")) << "most of them recover" << seen;
    EXPECT_TRUE(Shows("Player1001 | Level 3")) << seen;
    EXPECT_FALSE(terminal->Offers("Watch the fight")) << "nobody has recorded it" << seen;
}

TEST_F(SmallWorldOfBattles, ShowsAVictoryBelowMenusThatOpenedLater) {
    GUIScene& scene = *GUIScene::Instance();
    Open<GUI_FirstKill>({.targetOID = ObjID(EnumCategory::Monster, 1)});
    // Opening the default windows after the victory makes the menu bar the younger window; the
    // victory must still be the one that the terminal shows.
    scene.DestroyDisplay<GUI_MainTopMenuBar>();  // as after another window that has hidden it for long
    scene.OpenDefaultMainScreenWindows();
    terminal->Press("look");
    terminal->Update();
    EXPECT_TRUE(Shows("window   You have beaten it for the first time")) << seen;
}

TEST_F(SmallWorldOfBattles, ReckonsHisDefenceInTheArenaAsHeDoes) {
    ASSERT_TRUE(Touch("Arena") && Touch("OK") && Shows("Power of your defence")) << seen;
    terminal->Press("Back");
    // The first visit asks for an OK and the second does not, so the figure is looked at on two
    // different ways in.
    ASSERT_TRUE(Touch("Arena") && Shows("Power of your defence")) << seen;
    Wait(1);
    EXPECT_EQ(seen.find("strength of your defence"), seen.npos) << seen;
    ASSERT_TRUE(Touch("Best players") && Touch("Player1001")) << seen;
    ASSERT_TRUE(Shows("Battle power of the first line: ")) << seen;
    // A figure that begins with 0 would match, so this asks for a power above zero.
    EXPECT_EQ(seen.find("Battle power of the first line: 0"), seen.npos) << seen;
}

TEST_F(SmallWorldOfBattles, ForecastsFightsAsTheyEnd) {
    constexpr std::int64_t kColossus = 14, kPower = 900;
    // The powers lie on both sides of the 900 to beat, some close to it: 899, 900 and 950 would
    // betray a forecast that draws the line elsewhere than the fight does.
    for (const std::int64_t power : {300, 600, 850, 899, 900, 950, 1'400}) {
        const bool isWarned = Predict(power, kColossus).find("UNDER") != std::string_view::npos;
        // Warning and victory exclude each other: exactly one of the two must hold for each power.
        EXPECT_NE(isWarned, peer::Wins(power, 1, kPower)) << power << ": " << Predict(power, kColossus);
    }
}

TEST_F(SmallWorldOfBattles, CountsInItsForecastsWhatHelpsHisTroops) {
    constexpr int kTooMany = 46;  // soldiers to dismiss, so that a little too few are left
    const ObjID rifleman(EnumCategory::Soldier, 1);
    const auto chooses = [this] { return Touch("Bear") && Touch("Choose your heroes"); };
    // Sent first, as the forecast depends on how many are left: without help they lose, and with
    // the two kinds of help below the same number wins.
    SendHandle::SendGS_BUILDING_FIRE_REQ(rifleman, kTooMany);
    ASSERT_TRUE(Touch("To the field map") && chooses()) << seen;
    EXPECT_TRUE(Shows("They are stronger: you lose")) << seen;
    ASSERT_TRUE(Touch("Back to the map")) << seen;
    SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ(ObjID(EnumCategory::Treasure, 9430, 943'000));
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);
    ASSERT_TRUE(Until([&] { return HelpInFight(std::vector{rifleman.ModValue1(1)}) > 1.05; })) << seen;
    // The order matters: the victory costs soldiers, and those who are left are too few for the
    // second fight. Iron therefore rises by 300, then by 0.
    for (const auto& [forecast, iron] :
         {std::pair("You win, but it costs soldiers", 300), {"They are stronger: you lose", 0}}) {
        const std::int64_t before = AmountOf(EnumResourcePoint::Iron);
        ASSERT_TRUE(chooses()) << seen;
        EXPECT_TRUE(Shows(forecast)) << seen;
        // A fight that is forecast as lost asks for a second touch; the first just warns, and the
        // march starts with the touch after this block.
        if (iron == 0) {
            ASSERT_TRUE(Touch("Attack for") && Shows("You lose this fight. Touch it once more")) << seen;
        }
        ASSERT_TRUE(Touch("Attack for") && Shows("Your squads are back")) << seen;
        EXPECT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Iron) == before + iron; })) << seen;
        if (iron > 0) {
            ASSERT_TRUE(Touch("Close")) << "what the first victory brings: " << seen;
        }
    }
}

TEST_F(SmallWorldOfBattles, CountsWhatHelpsHisTroopsWhereverTheyGo) {
    SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ(ObjID(EnumCategory::Treasure, 9430, 943'000));
    // The help must be there before the first figure is read, or the two figures could differ for
    // another reason than the target.
    ASSERT_TRUE(Until([] { return HelpInFight(std::vector{ObjID(EnumCategory::Soldier, 1).ModValue1(1)}) > 1; }));
    ASSERT_TRUE(Touch("To the field map") && Touch("Bear") && Touch("Choose your heroes")) << seen;
    const std::string toMonster = PowerOfSquads();
    for (const char* const touch : {"Back to the map", "Free ground", "Build an outpost", "Build it", "Choose your"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_EQ(PowerOfSquads(), toMonster) << seen;
}

TEST_F(SmallWorldOfBattles, AsksHimToLeadAHardFight) {
    // Attack stands twice in a row because a fight that looks lost asks once more before the
    // squads leave.
    for (const char* const touch : {"To the field map", "Iron mammoth", "Attack", "Choose your heroes", "Attack",
                                    "Attack", "Go there", "Lead the battle yourself"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Use the skill of Ann") && Shows("Use the skill of Bob")) << seen;
    EXPECT_TRUE(Shows("You have lost the fight")) << "he is a newcomer" << seen;
    EXPECT_TRUE(Shows("Riflemen lost: 6")) << "as his mail says" << seen;
    ASSERT_TRUE(Touch("Leave the battle")) << seen;
    EXPECT_TRUE(Shows("How to grow stronger") && Touch("Back")) << seen;
    EXPECT_TRUE(Until([this] { return terminal->Offers("Iron mammoth"); })) << "nothing tells it twice" << seen;
    ASSERT_TRUE(Touch("What squads have brought")) << seen;
    EXPECT_TRUE(Shows("Fights: 1")) << "also where the guide lies over it" << seen;
}

TEST_F(SmallWorldOfBattles, AsksHimAgainToLeadAFightOnceHeIsBack) {
    for (const char* const touch :
         {"To the field map", "Iron mammoth", "Attack", "Choose your heroes", "Attack", "Attack"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([this] { return terminal->Offers("Go there"); })) << seen;
    // What was told before the return must not count in the search below.
    seen.clear();
    ComeBack();
    ASSERT_TRUE(Until([this] { return terminal->Offers("Go there"); })) << seen;
    for (const char* const told : {"Your squads: ", "Your squads are there"})
        EXPECT_EQ(seen.find(told), seen.npos) << "he knows where they are" << seen;
    EXPECT_TRUE(Touch("Go there") && Touch("Lead the battle yourself")) << seen;
    ComeBack();
    // Having led the fight once does not use up the offer: it is there after this return, too.
    EXPECT_TRUE(Until([this] { return terminal->Offers("Go there"); })) << "also where he has led it" << seen;
}

TEST_F(SmallWorldOfBattles, TeachesWeakSpotsInTheFirstPracticeFight) {
    const auto practises = [this] { return Touch("A practice fight") && Shows("You have won"); };
    StandIn::Restart();
    const std::int64_t food = AmountOf(EnumResourcePoint::Food);
    ASSERT_TRUE(practises() && Shows("Raiders' camp: you know its weak spots")) << seen;
    // The 500 are paid for the first practice alone; the second, after ComeBack, leaves the sum as
    // it is.
    EXPECT_EQ(AmountOf(EnumResourcePoint::Food), food + 500);
    ASSERT_TRUE(Until([&] { return terminal->Offers("Back"); })) << seen;
    // The open window covers this order, so its key is taken from the text: in "[x] Leave the
    // battle", leave is the place of the closing bracket, and the one character before it is x.
    const std::size_t leave = seen.find("] Leave the battle");
    terminal->Press(seen.substr(leave - 1, 1));
    EXPECT_TRUE(Shows("First leave this window")) << "it stays until he has read it" << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Leave the battle")) << seen;
    ComeBack();
    ASSERT_TRUE(practises() && Touch("Leave the battle")) << "without it" << seen;
    EXPECT_EQ(AmountOf(EnumResourcePoint::Food), food + 500);
}

TEST_F(SmallWorldOfBattles, GoesOnWithAPracticeFightAfterALostConnection) {
    StandIn::Restart();
    ASSERT_TRUE(Touch("A practice fight") && Shows("The fight begins.")) << seen;
    // Set while the fight is running, so that the connection is lost in the middle of it; the ping
    // sets it off.
    ASSERT_TRUE(game.Faults().Add("close-after:GS_USER_PING_REQ"));
    SendHandle::SendGS_USER_PING_REQ();
    // Without this wait the fight could be won before the loss, and nothing would be tested.
    ASSERT_TRUE(Until([] { return !NetGame::Instance().IsConnected(); }));
    EXPECT_TRUE(Shows("You have won") && Touch("Back") && Touch("Leave the battle")) << seen;
}

TEST_F(SmallWorldOfBattles, HasTimeInAFightForSkillsWhichEndItSoonerWithTheSameLosses) {
    enum Skills { Unused, Touched, ByThemselves };
    const auto fight = [this](Skills skills) {  // how many seconds it takes
        StandIn::Restart();
        LocalData::PauseCombatAutoSkill = skills != ByThemselves;
        // The lambda returns a value, so EXPECT stands here: ASSERT needs a function that returns
        // void.
        EXPECT_TRUE(Touch("A practice fight")) << seen;
        if (skills == Touched) {
            EXPECT_TRUE(Touch("Use the skill of Ann: Rally the troops (ready)")) << seen;
            EXPECT_TRUE(Shows("The skill strikes.")) << seen;
            EXPECT_TRUE(Shows("Use the skill of Ann: Rally the troops (not ready yet)")) << seen;
        }
        // The 90 % are the same for all three ways to use skills, which is what the test claims
        // about equal losses.
        EXPECT_TRUE(Shows("You have won the fight. The attackers have 90 % of their health left")) << seen;
        const auto& battle = StandIn::Instance();
        // Time is reckoned from the battle's frames, not from a clock: 150 frames of 100 ms would
        // be 15 seconds.
        return 0.001 * static_cast<double>(battle.frame * battle.frameMS);
    };
    const double alone = fight(Unused);
    EXPECT_NEAR(alone, 15, 2);
    ASSERT_TRUE(Shows("you know its weak spots") && Touch("Back") && Touch("Leave the battle")) << seen;
    // If the fight takes 15 seconds without skills, the touched skill must end it in less than 13
    // and the automatic ones in less than 11.
    EXPECT_LT(fight(Touched), alone - 2);
    ASSERT_TRUE(Touch("Leave the battle")) << seen;
    EXPECT_LT(fight(ByThemselves), alone - 4);
}

TEST_F(SmallWorldOfBattles, TellsOfARepeatedFightOnlyWhatHappensInIt) {
    StandIn::Restart();
    for (const char* const touch : {"Operation center", "Expeditions", "The coast", "Choose hero 1", "Bob",
                                    "Take these heroes", "Fight", "To battle"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("You have lost the fight.")) << seen;
    ++BattleSkillManager::UsedSkills;  // a skill that came too late
    ASSERT_TRUE(Touch("Try again") && Shows("You have lost the fight.")) << seen;
    // Attackers with 0 % left cannot strike; such a line would be a skill of the first fight told
    // in the second.
    EXPECT_EQ(seen.find("strikes. The attackers have 0 %"), seen.npos) << seen;
}

TEST_F(SmallWorldOfBattles, LetsTheChosenLeaderUseASkillForFree) {
    StandIn::Restart();
    // The lead is given to Ann before the fight; her skill is then the free one, and Bob's costs
    // 100.
    for (const char* const touch : {"Operation center", "Expeditions", "The coast", "Choose hero 1", "Fill the squads",
                                    "Let another one lead", "Ann", "Confirm", "Take these heroes", "Fight"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("Use the skill of Ann: Rally the troops | costs the leader nothing")) << seen;
    EXPECT_TRUE(Shows("Use the skill of Bob: Rally the troops | costs 100 skill points")) << seen;
}

TEST_F(SmallWorldOfBattles, LosesInTheArenaToWhoIsStronger) {
    StandIn::Restart();
    for (const char* const touch : {"Arena", "OK", "Fight", "Fight Sven", "Fill the squads", "Fight", "Fight"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("GUI_hero_skillcut")) << "heroes use their skills there" << seen;
    EXPECT_TRUE(Shows("You have lost the fight.") && Shows("Leave the battle")) << seen;

    ComeBack();
    for (const char* const touch : {"Arena", "Past fights", "You attacked"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Touch("Watch it again") && Shows("soldiers 23/104")) << seen;
    EXPECT_TRUE(terminal->Offers("Watch again")) << seen;
    EXPECT_FALSE(terminal->Offers("Points")) << "what Sven has won" << seen;

    // The same fight is now played from its files. at(0) throws on an empty list, so a past fight
    // must be known by now.
    const std::string fight = std::to_string(GlobalPvpBattleManager::Instance().replays.at(0).replayID);
    const auto load = [&](const char* kind) { return *Util::GZipHelper::Decompress(peer::ReplayFile(fight + kind)); };
    // Set before the replay starts, as the result is told from this player's side: he attacked and
    // has 0 % left.
    BattleManager::Info().ReplayHostUserID = User::UserID();
    PlayBattleReplay(load(".rplbattle"), 1, load(".rplqdt"));
    EXPECT_TRUE(Shows("You have lost the fight. The attackers have 0 % of their health left, the defenders 77 %"))
        << seen;
}

TEST_F(SmallWorldOfBattles, GivesNoAdviceAboutAPastFightThatWentAsWellAsItCan) {
    StandIn::Restart();
    for (const char* const touch : {"Arena", "OK", "Fight", "Fight Pavel", "Fill the squads", "Fight"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("Leave the battle")) << seen;
    ComeBack();
    for (const char* const touch : {"Arena", "Past fights", "You attacked", "Watch it again"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("You have won, with 3 of 3 stars")) << seen;
    // Three of three stars leave nothing to improve, so no advice may be offered.
    EXPECT_FALSE(terminal->Offers("How to do better")) << seen;
}

}  // namespace
}  // namespace game
