// The plates that float over the units of a battle.
#include "core/events/GameEventHandler.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_BATTLE_HUD_INFO.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "events/BattleEvents.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_BattleDamageText.h"
#include "ui/hud/GUI_HUDBattleHp.h"
#include "ui/hud/GUI_HUDBattleTarget.h"
#include "ui/hud/GUI_HUDHeadUPIcon.h"
#include "ui/system/WorldGUIManager.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleHeadUPManager.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
namespace {
using enum EnumBattle;

// Starts small sample battles and checks what floats over the units: health gauges, hero faces,
// target marks and damage numbers. Fight writes the unit tables and enters the battle, so tables
// that a test adds for the battle are loaded before it. Hurt then plays hits through StandIn, and
// Over finds the plate of a unit by its ID. Plates fade and vanish with time, so most checks
// follow a Pass of some seconds.
struct BattlePlates : BattleFixture, MessagePlace {
    const ObjID hero{EnumCategory::Hero, 5, 21};

    BattlePlates() {
        LoadSample<CLIENT_CONST_INFO>("[CONST]\nHPGAGUEDELAY_FIRSTTIME 0.2\nHPGAGUEDELAY_SECONDTIME 1");
        LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND RoundPortraitSpriteKey\n5 face");
        // Replaces the step callback with an empty one, so that steps add nothing to the hits a
        // test deals itself.
        StandIn::Instance().onStep = [] {};
    }
    // The healthBar number goes into the HPBarType column and so decides which gauge the plate
    // uses; the tests pass 0 where gauges don't matter.
    void Fight(EnumBattle kind, int healthBar) {
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Category AssetName HPBarType\n1 Soldier rifleman " +
                                            std::to_string(healthBar));
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier PublicInfoKIND MaxLife\n1 1 1 500");
        auto battle = Data(CombatOf(kind));
        auto& units = battle.Attacker[0].SquardData[0].EngagedUnits;
        // Copies the first soldier and changes only the ID, so the squad holds three alike, with
        // the hero added after them. All this must be done before Enter takes the battle.
        for (const std::uint32_t id : {31u, 32u}) {
            units.push_back(units[0]);
            units.back().UnitID = ObjID(EnumCategory::Soldier, 1, id);
        }
        units.push_back({.UnitID = hero, .Level = 1});
        Enter(battle);
        Pass(4);  // until everything that the start shows has gone
    }
    // For units still in the battle only, as the lookup gives null for a fallen one. Over makes
    // that check itself.
    static BattleObject& Unit(const ObjID& id) { return *WBattleObjContainer::FindBattleObject(id); }
    template <class Plate>
    static Plate* Over(const ObjID& unit) {  // null once the unit has fallen
        BattleObject* const found = WBattleObjContainer::FindBattleObject(unit);
        return found ? GUIScene::WorldGUIManager()->FindHUD<Plate>(found) : nullptr;
    }
    // The life left is counted out of 100, whatever MaxLife the table has: 50 fills half the
    // gauge, and 0 fells the unit. A hit is told in two parts, the hit itself and its damage.
    static void Hurt(const ObjID& from, const ObjID& unit, std::int64_t left, std::int64_t count = 10) {
        StandIn::GetHitObject(from, unit, 2, 1, 10, left, 100, count, 10);
        StandIn::GetHitDamage(from, unit, 2, 1, 10, 1, left, 100);
        step();
    }
};

TEST_F(BattlePlates, ShowAGaugeForAWhileAfterEachHit) {
    Fight(BATTLE_MONSTER, 2);
    GUI_HUDBattleHp& plate = *Over<GUI_HUDBattleHp>(soldier);
    const auto& gauge = plate.HPBAR_GROUP[1];
    // Bar type 2 uses the second gauge of the group, at index 1, and leaves the single-unit bar
    // off.
    EXPECT_TRUE(plate.HPBAR_GROUP.objectAt(1).active());
    EXPECT_FALSE(plate.HPBAR_UNIT.object().active());
    EXPECT_EQ(gauge.widget_HP->alpha, 0);
    Hurt(enemy, soldier, 50);
    EXPECT_EQ(*gauge.progress_HP->value, 0.5f);
    EXPECT_EQ(gauge.lbl_SquadIdx->text, "1");
    EXPECT_EQ(gauge.widget_HP->alpha, 1);
    // 1.8 seconds after the hit the gauge still shows in full; 1.5 later, at 3.3, it is gone.
    Pass(1.8);
    EXPECT_EQ(gauge.widget_HP->alpha, 1);
    Pass(1.5);
    EXPECT_EQ(gauge.widget_HP->alpha, 0);
    // Five seconds is well past the time after which the gauge went before, so only the selection
    // can be keeping it.
    BattleOrders::SelectPlayerSquad(squad, false);
    Pass(5);
    EXPECT_EQ(gauge.widget_HP->alpha, 1) << "as long as it is selected";
    Hurt(enemy, soldier, 0);
    EXPECT_FALSE(Over<GUI_HUDBattleHp>(soldier));
}

TEST_F(BattlePlates, ShowEnemiesOfExploreBattlesOnceTheyAreHurt) {
    Fight(BATTLE_EXPLORE, 7);
    // A unit without a plate counts as not seen. The final alpha is read and not the widget's own,
    // and 0.9 leaves room for a fade that hasn't quite ended.
    const auto seen = [&](const ObjID& unit) {
        const auto* const plate = Over<GUI_HUDBattleHp>(unit);
        return plate && plate->HPBAR_UNIT_LERP->widget_HP->finalAlpha() > 0.9f;
    };
    EXPECT_TRUE(seen(soldier));
    EXPECT_FALSE(seen(enemy));
    // A hit that leaves 100 of 100 costs no life, so it must not bring up the gauge. The next one,
    // down to 60, does.
    Hurt(soldier, enemy, 100);
    Pass(0.5);
    EXPECT_FALSE(seen(enemy));
    Hurt(soldier, enemy, 60);
    Pass(0.5);
    EXPECT_TRUE(seen(enemy));
    GameEventHandler::Instance().InvokeDispatchedEvent(BATTLE_CAM_ANIM_STATE{true});
    Pass(0.1);
    EXPECT_FALSE(seen(enemy) || seen(soldier)) << "a film plays";
    GameEventHandler::Instance().InvokeDispatchedEvent(BATTLE_CAM_ANIM_STATE{false});
    Pass(0.5);
    EXPECT_TRUE(seen(enemy) && seen(soldier));
    // The order matters: exploring hides the soldiers' gauges, and the wave that follows brings
    // them back, but not those of the enemies.
    for (const auto state : {EnumStageState::STAGE_EXPLORE, EnumStageState::STAGE_WAVESPAWN}) {
        ExploreStage::NotifyStageJobStart(0, state, 0);
        Pass(0.5);
        EXPECT_EQ(seen(soldier), state == EnumStageState::STAGE_WAVESPAWN);
        EXPECT_FALSE(seen(enemy)) << "they are hidden once, and for good";
    }
}

TEST_F(BattlePlates, ShowAHerosFaceOverTheMiddleOfHisSquad) {
    Fight(BATTLE_MONSTER, 0);
    const ObjID second(EnumCategory::Soldier, 1, 31), third(EnumCategory::Soldier, 1, 32);
    // Writes one letter per soldier in squad order, x for a face and - for none, so "-x-" is a
    // face over the second of three. A fallen soldier gives - as well.
    const auto faces = [&] {
        std::string over;
        for (const ObjID& unit : {soldier, second, third}) {
            const auto* const view = WBattleObjContainer::FindBattleObject(unit);
            over += view && Over<GUI_HUDHeadUPIcon>(unit) ? 'x' : '-';
        }
        return over;
    };
    EXPECT_EQ(faces(), "-x-");
    BattleHeadUPManager::RegistToHide(squad);
    EXPECT_EQ(faces(), "---");
    BattleHeadUPManager::RemoveFromHide(squad);
    Hurt(enemy, second, 0);
    // With the middle one fallen, two are left and neither is more in the middle, so either may
    // take the face.
    EXPECT_EQ(faces().find('x') == 0 || faces().find('x') == 2, true) << faces();
    const ObjID& middle = faces()[0] == 'x' ? soldier : third;
    // Clears the selection first, so that the squad selected afterwards can only come from the
    // tap.
    BattleOrders::ClearPlayerSelected();
    EXPECT_TRUE(tap(*Over<GUI_HUDHeadUPIcon>(middle)->btn_HeadUP));
    EXPECT_EQ(BattleOrders::Current().squadID, squad);
    WBattleObjContainer::FindBattleObject(middle)->ShowByWarFog(false);
    Pass(0.1);
    // The plate itself remains in the fog; only its button is switched off.
    EXPECT_FALSE(Over<GUI_HUDHeadUPIcon>(middle)->btn_HeadUP->object().active()) << "it would tell where they are";
}

TEST_F(BattlePlates, MarkTargetsAndBuffs) {
    LoadSample<CLIENT_BATTLE_HUD_INFO>(
        "[TABLE]\nKIND HUDName SelectAnim DisappearAnim\n3 GUI_HUDBattleTarget chosen gone");
    // The chain behind the buff's mark: attack 1 names public info 1, whose hit effect HUD.3 names
    // mark 3 of the table above.
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND GetHitEffects\n1 (HUD.3)");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1");
    Fight(BATTLE_MONSTER, 0);
    // A unit's HUDs hold plates of several types, so the target marks are picked out by a cast.
    const auto count = [&](const ObjID& unit) {
        return std::ranges::count_if(Unit(unit).HUDs(), [](const auto& plate) {
            return dynamic_cast<const GUI_HUDBattleTarget*>(plate.get()) != nullptr;
        });
    };
    Unit(enemy).GiveBuff({soldier, enemy, WeaponTypes::WEAPON_SHOOTING, 1}, 5, 90'000, 1);
    for (const ObjID& unit : {soldier, enemy}) Unit(unit).OpenTargetHUD(3, 0.3f);
    Unit(soldier).OpenTargetHUD(99, 0);  // there is no mark of this kind
    Pass(0.5);
    EXPECT_EQ(count(soldier), 0);
    // One mark comes from the buff and one from OpenTargetHUD. The same call on the player's own
    // soldier leaves none.
    EXPECT_EQ(count(enemy), 2);
    Unit(enemy).RefreshTargetHUDState(enemy);
    Pass(2);
    EXPECT_EQ(count(enemy), 2) << "the chosen one stays marked";
    // Naming another unit as the target takes away the mark of the choice, while that of the buff
    // lasts until the buff is removed.
    Unit(enemy).RefreshTargetHUDState(soldier);
    Pass(2);
    EXPECT_EQ(count(enemy), 1) << "by its buff";
    Unit(enemy).RemoveBuff(5, 0);
    Pass(2);
    EXPECT_EQ(count(enemy), 0);
}

TEST_F(BattlePlates, TellTheDamageOfEachHitInExploreBattles) {
    LoadSample<CLIENT_CONST_INFO>("[CONST]\nDAMAGETEXT_LIFETIME 1");
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_DAMAGETEXT fx_damage");
    const auto group = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, "fx_damage");
    // Puts the text component on the loaded asset before the battle starts, so that the numbers
    // made from it have one.
    ResourcesEx::Load<SceneObject>(group, "fx_damage")->add<fx_ui_damagetext>();
    Fight(BATTLE_EXPLORE, 0);
    const auto texts = [&] {
        std::string shown;
        for (const auto* number : Opened<GUI_BattleDamageText>()->object().getAll<fx_ui_damagetext>()) {
            shown += number->values->text + " ";
        }
        return shown;
    };
    Hurt(soldier, enemy, 60);
    // The heal lifts the enemy from 60 to 85, and the text must tell the 25 gained, not the new
    // total. A miss shows a word in place of a number.
    StandIn::HealObject(soldier, enemy, 2, 1, 25, 85, 100, 10, 10);
    StandIn::GetMissedObject(soldier, enemy, 2, 1);
    EXPECT_EQ(texts(), "10 25 COMMON_EXPLORE_ATTACK_MISS ");
    // Just over the lifetime of 1 second set above, so all three texts must have gone.
    Pass(1.2);
    EXPECT_EQ(texts(), "");
}

}  // namespace
}  // namespace game
