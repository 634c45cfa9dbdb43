#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "events/BattleEvents.h"
#include "model/heroes/HeroContainer.h"
#include "net/answer/INFO_HERO.h"
#include "net/proto/INFO_HERO.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_BattleTopMenu.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleSkillManager.h"

namespace game {
namespace {

struct BattleTop : BattleFixture, MessagePlace {};

TEST_F(BattleTop, TellsHowLongItLastsAndHowMuchIsLeft) {
    StandIn::Instance().onStep = [] {};
    // The length is counted in frames, 20 to the second, so this makes 2500 of them.
    StandIn::Instance().gameOverFrame = 20 * 125;  // 125 seconds
    Enter(Data(CombatOf(EnumBattle::BATTLE_MONSTER)));
    const auto& bar = *Opened<GUI_BattleTopMenu>();
    // The gauges don't cut off fractions: 996 of 1000 is 99.6% and reads 100%, 1 of 1000 is 0.1%
    // and reads 1%.
    StandIn::NotifyHPSum(1, player, squad, 996, 1000);
    StandIn::NotifyHPSum(2, monster, monsters, 1, 1000);
    // Lets time run in steps of 0.05 seconds until no more than the wanted seconds are left, then
    // joins clock, warning and gauges into one string. Time can't go back, so later calls must ask
    // for smaller values.
    const auto shownWith = [&](int secondsLeft) {
        while (BattleManager::GetRemainBattleTime() > secondsLeft) Pass(0.05);
        return bar.clock.Text() + (bar.goFXEmergencyFirst->active() ? " red " : " ") + bar.attacker->lblGaugeNum->text +
               " : " + bar.defender->lblGaugeNum->text;
    };
    EXPECT_EQ(shownWith(65), "01:05 100% : 1%");
    EXPECT_EQ(shownWith(31), "00:31 100% : 1%");
    EXPECT_EQ(shownWith(30), "00:30 red 100% : 1%");
}

TEST_F(BattleTop, TellsTheBeginningAnewWhenItIsAskedTo) {
    StandIn::Instance().onStep = [] {};
    Enter(Data(CombatOf(EnumBattle::BATTLE_MONSTER)));
    Pass(3);
    const auto& bar = *Opened<GUI_BattleTopMenu>();
    bar.aniBattleStart->clips["start"] = {.length = 1};
    const auto isShown = [&](double later) {
        Pass(later);
        return bar.aniBattleStart->object().active();
    };
    EXPECT_FALSE(isShown(0));
    GUI_BattleTopMenu::ShowStart();
    EXPECT_TRUE(isShown(0.7));
    // Asking again restarts the clip of one second: after another 0.7 it is 1.4 seconds since the
    // first call, yet the clip is still shown. The last 0.4 makes 1.1 since this call, and it is
    // gone.
    GUI_BattleTopMenu::ShowStart();
    EXPECT_TRUE(isShown(0.7));
    EXPECT_FALSE(isShown(0.4));
}

TEST_F(BattleTop, ListsWhatHasToBeDoneUntilItIs) {
    using Notice = BATTLE_MISSION_NOTIFY;
    using enum Notice::EnumNotifyType;
    StandIn::Instance().onStep = [] {};
    Enter(Data(CombatOf(EnumBattle::BATTLE_TEST)));
    const auto& bar = *Opened<GUI_BattleTopMenu>();
    const auto tell = [](Notice::EnumNotifyType type, std::vector<std::string> keys, std::int64_t trigger) {
        GameEventHandler::Instance().InvokeDispatchedEvent(Notice{{}, type, std::move(keys), trigger});
        step();
    };
    tell(Show, {"A", "B"}, 1);
    tell(Show, {"C"}, 2);
    EXPECT_EQ(bar.sheetMission->ItemCount(), 3);
    // Trigger 1 covers both A and B, but their lines stay until their animation has played, so the
    // count is still 3.
    tell(Complete, {}, 1);
    EXPECT_EQ(bar.sheetMission->ItemCount(), 3);
    // At a quarter of the speed the second line outlasts the first: after 0.7 seconds one has
    // left, after 2.2 both have.
    bar.sheetMission->GetSheetBlockHandler<GUI_BattleTopMenu::MissionBlock>(1)->aniMission->speed = 0.25f;
    Pass(0.7);
    EXPECT_EQ(bar.sheetMission->ItemCount(), 2) << "one still tells it";
    Pass(1.5);
    ASSERT_EQ(bar.sheetMission->ItemCount(), 1);
    EXPECT_EQ(bar.sheetMission->GetItemData<GUI_BattleTopMenu::Mission>(0)->textKey, "C");
    tell(Clear, {}, 0);
    EXPECT_FALSE(bar.goMission->active());
}

// Two of the player's heroes fight, a third one stays at home.
struct BattleTopHeroes : BattleTop {
    static constexpr int kThrice = 1;
    const ObjID hero{EnumCategory::Hero, 5, 21}, member{EnumCategory::Hero, 6, 22}, atHome{EnumCategory::Hero, 7, 23};

    BattleTopHeroes() {
        LoadSample<COMMON_BATTLE_VALUE>("[CONST]\nBATTLE_START_BUFF_ICON_DIRECT 0.1");
        LoadSample<COMMON_BATTLE_SKILL_INFO>("[TABLE]\nKIND ModeType InvokeType Repeat\n1 2 INVOKE_DRAG_POSITION 3");
        LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nBATTLE_DEFAULT_PIECE 1");
        const std::string buffs = "(Buff.1),(Buff.2),(Buff.3),(Buff.4),(Buff.5),(Buff.6),(Buff.7),(Buff.8)";
        LoadSample<COMMON_HERO_INFO>(
            "[DEFAULT]\nKIND UnitType\n5 1\n6 2\n7 3\n[TABLE]\nKIND LV\n5 1\n6 1\n7 1\n"
            "[GRADE]\nKIND GradeLV GradePiece Skills\n5 0 1 (BattleSkill.1)," +
            buffs + "\n6 0 1 (BattleSkill.1)\n7 0 1 " + buffs);
        // Writes a damage property bound to one kind of battle by the number of its category.
        // Buffs 7 and 8 use it for kinds other than the monster battle entered below, so they must
        // not appear among the icons.
        const auto property = [](EnumCategory object) {
            return "(BaseDamage." + std::to_string(static_cast<int>(object)) + ":ADD:1)";
        };
        LoadSample<COMMON_BUFF_INFO>(
            "[TABLE]\nKIND Type Recipient BuffTarget Properties\n"
            "1 Passive Own (Battle) -\n"
            "2 Passive Own (Battle.1) -\n"
            "3 Passive Own (Battle.3) -\n"
            "4 SkillTroop Own (Battle) -\n"
            "5 Passive Enemy (Battle) -\n"
            "6 Passive Own (Building) -\n"
            "7 Passive Own (Battle) " +
            property(EnumCategory::ToRallyJoin) + "\n8 Passive Own (Battle) " + property(EnumCategory::PVP));
        for (const ObjID& id : {hero, member, atHome}) {
            const auto own = ToBytes(answer::INFO_HERO{.HeroID = id, .LV = 1, .AwakenPiece = 1});
            User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(own)));
        }
        StandIn::Instance().onStep = [] {};
        auto battle = Data(CombatOf(EnumBattle::BATTLE_MONSTER));
        auto& squads = battle.Attacker[0].SquardData;
        // The copy is made before the heroes are added, so that the second squad doesn't get the
        // first one's hero too. Its squad and soldier then need IDs of their own.
        squads.push_back(squads[0]);
        squads[1].SquardID = ObjID(EnumCategory::Squad, 1, 3);
        squads[1].EngagedUnits[0].UnitID = ObjID(EnumCategory::Soldier, 1, 13);
        squads[0].EngagedUnits.push_back({.UnitID = hero, .Level = 1});
        squads[1].EngagedUnits.push_back({.UnitID = member, .Level = 1});
        Enter(battle);
        Pass(4);
    }
};

TEST_F(BattleTopHeroes, BringBuffsWhichATapExplains) {
    const auto& bar = *Opened<GUI_BattleTopMenu>();
    const UISheet& icons = *bar.attacker->sheet_Passive;
    std::string brought;
    for (const PassiveBuff* const passive : icons.GetAllItemDatas<PassiveBuff>()) {
        brought += std::to_string(passive->heroKind) + ":" + std::to_string(passive->buff->GetKIND()) + " ";
    }
    // Hero 5 fights and brings buffs 1 to 4. Hero 7 stays at home: buff 3 is for unit type 3,
    // which is his own and isn't fighting, and buff 4 is for a hero's own troop, so both drop out.
    // Hero 6 has no buffs.
    EXPECT_EQ(brought, "5:1 5:2 5:3 5:4 7:1 7:2 ") << "who is at home helps only those who fight";

    EXPECT_TRUE(tap(*icons.FindBlockGameObjectAt(0)));
    step();
    const auto popup = Opened<GUI_PassiveInfoPopup>();
    std::string helped;
    for (const auto* const row : popup->sheet_Passives->GetAllItemDatas<GUI_PassiveInfoPopup::ItemData>()) {
        for (const std::int64_t kind : row->heroKinds) helped += std::to_string(kind);
        helped += " ";
    }
    // One row for each icon, in the same order. Buff 1 helps heroes 5 and 6, buff 2 only unit type
    // 1, which is hero 5, and buff 3 nobody, hence the two spaces in a row.
    EXPECT_EQ(helped, "56 5  5 56 5 ");
    const double stood = frame().time;
    Pass(1);
    EXPECT_EQ(frame().time, stood) << "the battle waits";
    popup->Close();
    Pass(1);
    EXPECT_GT(frame().time, stood);

    BattleBar::FadeOutAll();
    step();
    EXPECT_FALSE(icons.active());
}

TEST_F(BattleTopHeroes, ShowHowOftenTheirSkillIsStillFired) {
    const auto& bar = *Opened<GUI_BattleTopMenu>();
    const auto pips = [&] {
        std::string shown;
        for (const auto* const pip : bar.sheet_SkillCtrl->GetAllItemDatas<GUI_BattleTopMenu::Pip>()) {
            shown += pip->isUsed ? '-' : 'x';
        }
        return shown;
    };
    const auto fire = [&](int times) {
        GameEventHandler::Instance().InvokeDispatchedEvent(BATTLE_SKILL_REPEAT_CHANGED{hero, kThrice, 3, times});
        return pips();
    };
    // Both calls must succeed before there are any pips: the skill is prepared for the hero's
    // squad first, then its effect is played.
    ASSERT_TRUE(BattleSkillManager::PrepareSkill(hero, squad, *COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(kThrice)));
    ASSERT_TRUE(BattleSkillManager::PlaySkillPrepareEffect());
    Pass(0.5);
    EXPECT_EQ(pips(), "xxx");
    EXPECT_EQ(fire(2), "--x");
    EXPECT_EQ(fire(3), "---");
    // The used-up pips stay for a moment after the last shot, then the whole control disappears.
    Pass(1.2);
    EXPECT_EQ(pips(), "");
    EXPECT_FALSE(bar.goSkillControl->active());
}

}  // namespace
}  // namespace game
