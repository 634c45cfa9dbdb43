// The bars with the player's heroes, below a battle and below an explore battle.
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "events/BattleEvents.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "net/answer/INFO_HERO.h"
#include "net/proto/INFO_HERO.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_BattleBottom.h"
#include "ui/battles/GUI_BattleNotice.h"
#include "ui/battles/GUI_BattleSuppressionBottom.h"
#include "ui/battles/GUI_hero_skillcut.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleObject.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
namespace {

using enum EnumBattle;
// These numbers must agree with the sample skill table in the constructor: KIND 1 is invoked at
// once, KIND 2 by dragging to a position, and both cost 100 points.
enum { kPoints = 100, kInstant = 1, kAimed = 2 };  // what a skill costs, and two kinds of skills

// Fight comes first in a test, because the bars, their buttons and the unit data belong to an
// entered battle. GivePoints and Tap then work on what Fight has set up.
struct SkillBars : BattleFixture, MessagePlace {
    // The second number is the kind, 5 or 6, and has to match the KIND column of the hero tables
    // that Fight loads. The two kinds must differ, since the guide test tells the heroes apart by
    // kind.
    const ObjID hero{EnumCategory::Hero, 5, 21}, member{EnumCategory::Hero, 6, 22};
    const ObjID second{EnumCategory::Squad, 1, 3};

    SkillBars() {
        // AHeldHeroIsExplainedAndDoesNotFire looks for the tooltip after 0.5 seconds and lets go
        // at 0.6, so the delay for creating it has to stay below 0.5.
        LoadSample<CLIENT_CONST_INFO>("[CONST]\nTOOLTIP_CREATE_DELAYTIME 0.4\nTOOLTIP_DELETE_DELAYTIME 5");
        LoadSample<COMMON_BATTLE_SKILL_INFO>(R"(
            [TABLE]
            KIND  ModeType  InvokeType            SkillPoint  Name   Desc
            1     2         INVOKE_INSTANCE       100         Shout  LOUD
            2     2         INVOKE_DRAG_POSITION  100         Bomb   LOUD)");
        LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nBATTLE_DEFAULT_PIECE 1");
        StandIn::Instance().onStep = [] {};  // nobody falls
    }
    // Gives both heroes the same single skill and enters a battle with two squads. With skill 2
    // the rows of kinds 5 and 6 both read "(BattleSkill.2)". The skill goes into the ordinary and
    // the explore hero table, so the type of battle doesn't matter to the caller.
    void Fight(EnumBattle type, int skill) {
        const std::string id = "(BattleSkill." + std::to_string(skill) + ")";
        LoadSample<COMMON_HERO_INFO>("[TABLE]\nKIND LV\n5 1\n6 1\n[GRADE]\nKIND GradeLV GradePiece Skills\n5 0 1 " +
                                     id + "\n6 0 1 " + id);
        LoadSample<COMMON_EXPLORE_HERO_INFO>("[GRADE]\nKIND GradeLV BattleSkills\n5 0 " + id + "\n6 0 " + id);
        auto battle = Data(CombatOf(type));
        auto& squads = battle.Attacker[0].SquardData;
        squads[0].IsLeader = true;
        squads[0].EngagedUnits.push_back({.UnitID = hero, .Level = 1});
        // The leader's squad is copied for its remaining fields. Its id, leader flag and units are
        // then replaced, or two squads would carry the same ids. The member thus stands in a squad
        // that doesn't lead, which matters in explore battles.
        squads.push_back(squads[0]);
        squads[1].SquardID = second;
        squads[1].IsLeader = false;
        // The copied first unit is renamed to soldier 13 on the next line, so that no unit id
        // occurs twice. ShowHowTheHeroesAre removes this soldier by the same id, so change both
        // together.
        squads[1].EngagedUnits = {squads[0].EngagedUnits[0], {.UnitID = member, .Level = 1}};
        squads[1].EngagedUnits[0].UnitID = ObjID(EnumCategory::Soldier, 1, 13);
        Enter(battle);
        // Heroes with enough points must wait for the tap, or they could use their skill before a
        // test gets to it. A test that wants other settings has to change them after Fight.
        SetByThemselves(false);
        LocalData::BattleSkillCommandable = true;
        step();
    }
    // The settings say that the automatic use is paused, hence the negation: on = true stores
    // false in both. One is for explore battles, and setting the two together spares the caller
    // the distinction.
    static void SetByThemselves(bool on) {
        LocalData::PauseCombatAutoSkill = !on;
        LocalData::PauseCombatAutoSkill_ExploreBattle = !on;
    }
    // Sets the points rather than adding to them, so a second call replaces the first. The heroes'
    // own points and the player's common ones get the same number, which lets one call serve both
    // types of battle.
    void GivePoints(std::int64_t points) {
        BattleContainer::Instance().SetSkillPoint(hero, points);
        BattleContainer::Instance().SetSkillPoint(member, points);
        BattleContainer::Instance().SetPlayerCommonSkillPoint(player, {points, 10 * kPoints});
    }
    // Goes through the common base BattleBar, so it finds the button in either type of bar. It
    // returns the object that takes the touch; tests climb from there with parent() or getAbove()
    // to reach the rest of the hero's button. An unknown unit throws, which ends the test with the
    // unit's id in the message.
    SceneObject& ButtonOf(const ObjID& unit) {
        for (const BattleBar* const bar : scene->FindAllDisplays<BattleBar>([](const auto&) { return true; })) {
            for (const SkillButton* const button : bar->object().getAll<SkillButton>()) {
                if (button->GetItemData()->hero->UnitID == unit) return button->btnSkill.button->object();
            }
        }
        throw std::runtime_error("no button for " + unit.ToString());
    }
    std::string Tap(const ObjID& unit) {  // what the tap leads to
        // Old calls and toasts are removed first, so that the answer belongs to this tap alone.
        StandIn::Instance().calls.clear();
        ToastMessage::RemoveAll();
        EXPECT_TRUE(tap(ButtonOf(unit)));
        // The order decides the answer: a toast wins over a sent command, and a command over an
        // aim. An empty string means that none of the three was seen, as with 99 points for a
        // skill that costs 100.
        if (const std::string toast = Toast(); !toast.empty()) return toast;
        const auto& calls = StandIn::Instance().calls;
        if (std::ranges::find(calls, "Battle_Command_SkillHero") != calls.end()) return "fires";
        return BattleSkillManager::IsAiming() ? "aims" : "";
    }
};

TEST_F(SkillBars, ATapFiresOrAimsOrTellsWhyNot) {
    const std::string tooEarly = "BATTLE_UI_SKILL_COOLTIME", noTarget = "COMMON_SYSTEM_MESSAGE_SKILL_TARGET_ERROR";
    const struct {
        const char* name;
        EnumBattle battle;
        int skill, points;
        std::string expected;
        // The defaults describe the ordinary case, so a row names just what differs from it.
        // Designated initializers must keep the order in which the fields are declared.
        struct {
            bool isSilent = false, byThemselves = false, choosesTarget = false, hasTarget = true, isMember = false;
        } other = {};
    } cases[] = {
        {"one that is aimed", BATTLE_MONSTER, kAimed, kPoints, "aims"},
        {"one that isn't", BATTLE_MONSTER, kInstant, kPoints, "fires"},
        {"he chooses the target", BATTLE_MONSTER, kAimed, kPoints, "aims", {.choosesTarget = true}},  // for a second
        {"there is none", BATTLE_MONSTER, kInstant, kPoints, noTarget, {.hasTarget = false}},
        {"too few points", BATTLE_MONSTER, kAimed, kPoints - 1, ""},
        {"silenced", BATTLE_MONSTER, kAimed, kPoints, tooEarly, {.isSilent = true}},
        {"he fires by himself", BATTLE_MONSTER, kAimed, kPoints, "", {.byThemselves = true, .hasTarget = false}},
        {"an explore battle's leader, who needs no points", BATTLE_EXPLORE, kAimed, 0, "aims"},
        {"another one", BATTLE_EXPLORE, kAimed, 0, "", {.isMember = true}},
        {"another one with points", BATTLE_EXPLORE, kInstant, kPoints, "fires", {.isMember = true}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Fight(c.battle, c.skill);
        GivePoints(c.points);
        const ObjID& tapped = c.other.isMember ? member : hero;
        BattleContainer::Instance().FindUnitData(tapped)->IsStateSilence = c.other.isSilent;
        if (c.other.hasTarget) StandIn::Instance().skillChoice = {{0, 0, 0}, {1, 0, 0}};
        // This and the next setting must follow Fight, which sets both to its own defaults.
        LocalData::BattleSkillCommandable = !c.other.choosesTarget;
        SetByThemselves(c.other.byThemselves);
        EXPECT_EQ(Tap(tapped), c.expected);
        BattleManager::Reset();
        // The choice of a target must not last into the next round, or the row without a target
        // would find one. Restart also makes it necessary to set the empty onStep of the
        // constructor again.
        StandIn::Restart();
        StandIn::Instance().onStep = [] {};
    }
}

TEST_F(SkillBars, AnAimIsGivenUpByATapOrByTheFingersWay) {
    Fight(BATTLE_MONSTER, kAimed);
    GivePoints(kPoints);
    auto& bar = *Opened<GUI_BattleBottom>();
    // Starts an aim and checks what the bar swaps: the cancel area and the targeting display
    // appear, the button for automatic skills goes. No aim may be running, since a tap would then
    // give it up.
    const auto aim = [&] {
        EXPECT_EQ(Tap(hero), "aims");
        EXPECT_TRUE(bar.cancel->active());
        EXPECT_TRUE(bar.goSkillTargeting->active());
        EXPECT_FALSE(bar.goAutoSkill->active());
    };
    aim();
    EXPECT_EQ(Tap(member), "");  // a tap on any hero gives up the aim
    step();
    EXPECT_FALSE(bar.cancel->active());
    aim();
    EXPECT_TRUE(tap(bar.cancel->object()));
    EXPECT_FALSE(BattleSkillManager::IsAiming());

    aim();
    auto& area = *bar.cancel->object().get<TouchEvents>();
    // Waits a second so that the animation has moved before it is judged. The name of the state
    // isn't enough: one that stands at its very start, with time 0, counts as small.
    const auto isLarge = [&] {
        Pass(1);
        const AnimatorState& look = area.object().get<Animator>()->state();
        return look.name.ends_with("_sizeup") && look.normalizedTime > 0;
    };
    EXPECT_FALSE(isLarge());
    area.touchDraggedOver(nullptr);
    EXPECT_TRUE(isLarge());
    area.touchDraggedOut(nullptr);
    EXPECT_FALSE(isLarge());
    // The finger is left over the cancel area and then lifted, which has to end the aim instead of
    // firing the skill.
    area.touchDraggedOver(nullptr);
    EXPECT_TRUE(BattleSkillManager::IsCancelHeld);
    BattleSkillManager::OnDragEndProc(false);
    EXPECT_FALSE(BattleSkillManager::IsAiming());
    step();
    // The last aim ended without touchDraggedOut, so the area could still be large. A new aim must
    // start with the small one and react to the finger again.
    aim();
    EXPECT_FALSE(isLarge()) << "where the last finger was lifted";
    area.touchDraggedOver(nullptr);
    EXPECT_TRUE(isLarge());
    BattleSkillManager::ClearSkillController();
    step();

    BattleSkillManager::IsBlockInputCancel = true;  // a tutorial wants the skill to be fired
    EXPECT_EQ(Tap(hero), "aims");
    // With the block set, a second tap keeps the aim. Otherwise it would be given up, as by the
    // tap on the member above, and Tap would return an empty string.
    EXPECT_EQ(Tap(hero), "aims");
    EXPECT_FALSE(bar.cancel->active());
}

TEST_F(SkillBars, ReadyHeroesGlowAsLongAsTheBarIsThere) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_SKILLICONACTIVE fx_ready");
    const auto group = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, "fx_ready");
    // The effect gets an animation with a known name before the battle begins, so that the glow on
    // the bar can be told from the other animators there.
    ResourcesEx::Load<SceneObject>(group, "fx_ready")->add<Animator>().play("glow");
    Fight(BATTLE_MONSTER, kAimed);
    GivePoints(kPoints);
    EXPECT_EQ(Tap(hero), "aims");
    // Asks the member's button, since the hero is busy aiming. The result -1 means no glow: if it
    // were missing both times, the comparison below would be -1 > -1 and fail.
    const auto glow = [&] {
        for (const Animator* const each : ButtonOf(member).parent()->getAll<Animator>()) {
            if (each->state().name == "glow") return each->state().normalizedTime;
        }
        return -1.0f;
    };
    const float before = glow();
    Pass(1);
    EXPECT_GT(glow(), before) << "though the battle stands still";
    BattleSkillManager::ClearSkillController();
    const auto glows = [&] {
        return Opened<GUI_BattleBottom>()
            ->sheetSkill->GetSheetBlockHandler<GUI_BattleBottom::HeroButton>(0)
            ->go_FX_Root->active();
    };
    Pass(3);
    EXPECT_TRUE(glows());
    // The member still has the points, so it is the fading bar that puts out the glow, not a lack
    // of readiness.
    BattleBar::FadeOutAll();
    step();
    EXPECT_FALSE(glows());
}

TEST_F(SkillBars, AHeldHeroIsExplainedAndDoesNotFire) {
    // The hero is encoded to bytes and read back as the proto type that Upsert takes. The bytes in
    // own have to live until Upsert has read them.
    const auto own = ToBytes(answer::INFO_HERO{.HeroID = hero, .LV = 1, .AwakenPiece = 1});
    User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(own)));
    Fight(BATTLE_MONSTER, kAimed);
    GivePoints(kPoints);
    WriteResource("ui/GUI_SkillToolTip_Active.json", R"({"components": ["GUI_SkillToolTip"]})");
    bool explained = false;
    // The check is planned in advance because hold() returns after the finger is lifted. At 0.5
    // seconds the delay of 0.4 is over and the finger, held for 0.6, is still down.
    after(0.5, {*scene, [&] { explained = Opened<GUI_SkillToolTip>(); }});
    EXPECT_TRUE(hold(ButtonOf(hero), 0.6));
    step();
    EXPECT_TRUE(explained);
    EXPECT_FALSE(Opened<GUI_SkillToolTip>());
    // The points would suffice for an aim, so this shows that a long press isn't taken for a tap
    // as well.
    EXPECT_FALSE(BattleSkillManager::IsAiming());
    EXPECT_EQ(Tap(hero), "aims");  // the next press works as usual
}

TEST_F(SkillBars, WhoFiresSlidesAcrossTheScreen) {
    // Counts open displays only, so one that has closed but still exists doesn't matter.
    const auto count = [this] {
        return scene->FindAllDisplays<GUI_hero_skillcut>([](const auto& one) { return one.IsOpened(); }).size();
    };
    Fight(BATTLE_MONSTER, kInstant);
    GivePoints(kPoints);
    StandIn::Instance().skillChoice = {{0, 0, 0}, {1, 0, 0}};
    EXPECT_EQ(Tap(hero), "fires");
    EXPECT_EQ(count(), 1u);
    // With the one from the tap, ten are asked for. The count stops at kMost, so this check works
    // for limits up to ten.
    for (int i = 0; i < 9; ++i) GUI_hero_skillcut::PlaySkillCutIn({.hero = member});
    EXPECT_EQ(count(), GUI_hero_skillcut::kMost);
    Pass(2);
    EXPECT_EQ(count(), 0u);
}

TEST_F(SkillBars, GainsAreToldOneAfterTheOtherAndFlyToTheirHero) {
    Fight(BATTLE_MONSTER, kAimed);
    GivePoints(50);
    // Each reading first lets the game take a step, so that the bar can follow. The conversion is
    // called by name so that the lambda returns a plain float, not the wrapper around it.
    const auto gauge = [&](const ObjID& unit) {
        step();
        return ButtonOf(unit).getAbove<GUI_BattleBottom::HeroButton>()->slid_LP->value.operator const float&();
    };
    for (const ObjID& unit : {hero, member}) {
        // The points are 50 of 100 after a gain of 20. The gauge therefore starts at (50 - 20) /
        // 100 = 0.3 and reaches 50 / 100 = 0.5 when the gain arrives.
        GameEventHandler::Instance().InvokeDispatchedEvent(
            BATTLE_SKILL_POINT_CHANGED{unit, kAimed, kPoints, 50, 20, false, true});
    }
    const auto notice = Opened<GUI_BattleNotice>();
    EXPECT_EQ(notice->lblDesc->text, "BATTLE_UI_TAKE_FEVERPOINT");
    EXPECT_FLOAT_EQ(gauge(hero), 0.3f);
    EXPECT_FLOAT_EQ(gauge(member), 0.3f);
    // Both gains were reported together, yet after 1.3 seconds only the hero's has arrived. The
    // member's waits its turn and is there 0.3 seconds later.
    Pass(1.3);
    EXPECT_FLOAT_EQ(gauge(hero), 0.5f);
    EXPECT_FLOAT_EQ(gauge(member), 0.3f);
    Pass(0.3);
    EXPECT_FLOAT_EQ(gauge(member), 0.5f);
}

TEST_F(SkillBars, AHandShowsHowToAimWhileAHeroDoes) {
    Fight(BATTLE_MONSTER, kAimed);
    GivePoints(kPoints);
    GUI_BattleNotice& notice = *Opened<GUI_BattleNotice>();
    // The guide is bound to a kind of hero: 5 is the hero's, while the member is of kind 6 and
    // gets no hand.
    notice.SetGuide({.HeroKind = 5, .Duration = 1});
    // Keeps the answer before it ends the aim, because the hand must vanish with it. Ending the
    // aim also matters for the next call, whose tap would otherwise give it up.
    const auto shown = [&](const ObjID& tapped) {
        EXPECT_EQ(Tap(tapped), "aims");
        step();
        const bool isShown = notice.goSkillGuide->active();
        BattleSkillManager::ClearSkillController();
        step();
        EXPECT_FALSE(notice.goSkillGuide->active());
        return isShown;
    };
    EXPECT_TRUE(shown(hero));
    EXPECT_FALSE(shown(member));
    EXPECT_EQ(Tap(hero), "aims");
    // The guide is replaced in the middle of an aim, and the new scale has to show without another
    // tap.
    notice.SetGuide({.HeroKind = 5, .Scale = 3, .Duration = 1});  // the tutorial's next step
    step();
    EXPECT_EQ(notice.goSkillGuide->localScale.x, 3);
    BattleSkillManager::ClearSkillController();
    step();
    notice.RemoveGuide(5);
    EXPECT_FALSE(shown(hero));
}

TEST_F(SkillBars, ShowHowTheHeroesAre) {
    Fight(BATTLE_EXPLORE, kInstant);
    // Half the cost tells the two apart: the leader of an explore battle needs no points and is
    // ready with 50, while the member lacks another 50 and stays grey.
    GivePoints(kPoints / 2);
    step();
    // Puts the look into words: colour, animation, death. A state ending in "on_skill" is ready,
    // an empty name adds nothing, and any other state counts as firing.
    const auto look = [&](const ObjID& unit) {
        const auto& button = *ButtonOf(unit).getAbove<GUI_BattleSuppressionBottom::HeroButton>();
        const std::string state = button.ani_BattleSkillUse->state().name;
        return std::string(button.spr_skill->grayscale ? "grey" : "coloured") +
               (state.ends_with("on_skill") ? " ready"
                : state.empty()             ? ""
                                            : " fires") +
               (button.obj_Group_Death->active() ? " dead" : "");
    };
    EXPECT_EQ(look(hero) + ", " + look(member), "coloured ready, grey");
    GivePoints(kPoints);
    step();
    EXPECT_EQ(look(member), "coloured ready");
    // The event is sent by itself, without a tap, so that just the animation is tested. After a
    // second the button shows ready again.
    GameEventHandler::Instance().InvokeDispatchedEvent(BATTLE_SKILL_USE_NOTIFY{6, member});
    step();
    EXPECT_EQ(look(member), "coloured fires");
    Pass(1);
    EXPECT_EQ(look(member), "coloured ready");
    // Both units of the second squad go, so nothing of it is left when the button has to show the
    // death.
    BattleContainer::Instance().RemoveUnit(member);
    BattleContainer::Instance().RemoveUnit(ObjID(EnumCategory::Soldier, 1, 13));
    step();
    EXPECT_EQ(look(hero) + ", " + look(member), "coloured ready, grey dead");
}

TEST_F(SkillBars, TakeNoTouchWhileTheyAreAway) {
    Fight(BATTLE_MONSTER, kAimed);
    GivePoints(kPoints);
    BattleBar::FadeOutAll();
    EXPECT_EQ(Tap(hero), "");
    BattleBar::FadeInAll();
    // The bar needs time to fade in before it takes a touch again.
    Pass(1);
    EXPECT_EQ(Tap(hero), "aims");

    BattleBar& explore = *Open<GUI_BattleSuppressionBottom>();
    BattleBar::FadeOutAll();
    // The bar is closed while it is faded out. The test goes on using the same reference after the
    // second Open, so it counts on the same bar being shown again.
    explore.Close();
    Open<GUI_BattleSuppressionBottom>();
    EXPECT_FALSE(explore.HoldCtrlEvent()) << "in the next battle it is there at once";
}

TEST_F(SkillBars, FireByThemselvesOnlyInTheirOwnFights) {
    Fight(BATTLE_MONSTER, kAimed);
    const auto bar = Opened<GUI_BattleBottom>();
    EXPECT_TRUE(bar->goAutoSkill->active());
    // The mode changes while the bar is open, so the bar must look at it as it goes on, not just
    // when it opens.
    BattleManager::Info().ReplayMode = EnumReplayMode::Normal;
    step();
    EXPECT_FALSE(bar->goAutoSkill->active());
}

}  // namespace
}  // namespace game
