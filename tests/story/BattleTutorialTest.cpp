// Tests tutorials in battles: they tell the battle library what to watch for, and limit what the player can do.
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "engine/Test.h"
#include "events/BattleEvents.h"
#include "story/tutorial/BattleTrigger.h"
#include "story/tutorial/TutorialEventTrack.h"
#include "ui/MessageFixture.h"
#include "ui/hud/GUI_HUDWarTalk.h"
#include "ui/system/WorldGUIManager.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
namespace {

using Settings = std::map<std::string, std::string>;

// Puts a cutscene with a tutorial track into a battle. A test hangs clips under the track with
// Add, plays the cutscene and lets time pass; Raise brings it news from the battle. The 20 seconds
// are more than any test here lets pass, so a cutscene that has stopped was not ended by its
// length. root is declared first because the track and the cutscene are made on it.
struct BattleTutorial : BattleFixture, MessagePlace {
    SceneObject& root = *new SceneObject("cutscene");
    SceneObject& track = *new SceneObject("track", &root);
    Cutscene& cutscene = root.add<Cutscene>();

    BattleTutorial() {
        cutscene.length = 20;
        track.add<TutorialEventTrack>();
        Enter(Data(CombatOf(EnumBattle::BATTLE_MONSTER)));
    }
    // Makes a component from the name of its class on a new child of parent and fills its fields
    // from text. The object it returns can be the parent of further parts, as conditions and
    // actions hang below their trigger. A setting that matches no field is passed over without a
    // word, so its spelling matters.
    static SceneObject& Add(SceneObject& parent, std::string_view name, const Settings& settings) {
        ClassInfo& info = *findClass(name);
        SceneObject& object = *new SceneObject("part", &parent);
        Component& component = object.add(info);
        for (const auto& [setting, value] : settings) {
            for (const BoundField& field : info.fields.fields) {
                if (field.path != setting) continue;
                // The offset counts from the start of the whole object, which the cast to void*
                // finds; the Component part may lie elsewhere in it.
                EXPECT_TRUE(
                    field.read(static_cast<char*>(dynamic_cast<void*>(&component)) + field.offset, value, object));
            }
        }
        return object;
    }
    void PushEnemy() const {
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND AssetName\n1 unit");
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND PublicInfoKIND IsDestoryable\n1 1 1");
        WBattleObjContainer::PushBattleObject(defenders, player, monsters, SQUAD_UNIT_DATA{.m_UnitID = enemy});
    }
    // Lets some time pass after the event, so that the cutscene can act on it before the test
    // looks.
    static void Raise(const auto& event) {
        GameEventHandler::Instance().InvokeDispatchedEvent(event);
        Pass(0.1);
    }
};

TEST_F(BattleTutorial, TellsTheLibraryWhatToWatchForAndWaitsForIt) {
    SceneObject& step = Add(track, "Tutorial_BattleTriggerClip", {{"TriggerID", "12"}, {"Repeat", "3"}});
    Add(step, "TriggerCondition",
        {{"m_eCondition", "1003"}, {"m_TargetInfos", "[[1000000000000000001, 5, 0]]"}, {"m_Values", "[7, 8, 9]"}});
    Add(step, "TriggerAction", {{"m_eAction", "1002"}});
    std::string told;
    // The bytes come without a length, so 4096 is only an upper bound. The text is put together
    // inside the call, and nothing keeps pointing into them.
    StandIn::Instance().onTrigger = [&](const std::uint8_t* bytes) {
        const auto& trigger = *static_cast<const proto::BT_BATTLE_TRIGGER_DATA*>(Root({bytes, 4096}))->TriggerData();
        const auto& condition = trigger.Conditions()[0];
        // A condition carries its data as a message within the message, which needs a Root of its
        // own.
        const auto data = condition.DataBuffer();
        const auto& arrival =
            *static_cast<const proto::INFO_COMBAT_TRIGGER_CONDITION_ARRIVAL_DATA*>(Root({data.data(), data.size()}));
        told = *Format("{0}: {1} of {2} at {3}, {4} within {5}; {6}, {7}", trigger.ID(), condition.ConditoinType(),
                       ObjID(arrival.TargetID()).DatabaseID(), arrival.Pos()->X(), arrival.Pos()->Y(), arrival.Radius(),
                       trigger.Actions()[0].ActionType(), trigger.NeedNotify());
    };
    cutscene.play();
    Pass(0.3);
    // The handler refers to a local variable and StandIn is shared, so it is removed once it has
    // done its work.
    StandIn::Instance().onTrigger = {};
    EXPECT_EQ(told, "12: 1003 of 5 at 7, 8 within 9; 1002, True");
    using Notify = BATTLE_TRIGGER_NOTIFY::EnumNotifyType;
    // Neither the end of another trigger nor an action of this one ends the wait; Complete for 12
    // does.
    Raise(BATTLE_TRIGGER_NOTIFY{13, Notify::Complete});
    Raise(BATTLE_TRIGGER_NOTIFY{12, Notify::DoAction});
    EXPECT_TRUE(cutscene.isPlaying());
    Raise(BATTLE_TRIGGER_NOTIFY{12, Notify::Complete});
    EXPECT_FALSE(cutscene.isPlaying());
}

TEST_F(BattleTutorial, LimitsSkillsUntilTheRightOneIsFired) {
    Add(track, "Tutorial_BattleSkillClip", {{"HeroKind", "3"}, {"CheckCondition", "true"}});
    // Keeps the cutscene going after the skill clip has let go, so the limits aren't lifted merely
    // because the cutscene ended.
    Add(track, "Tutorial_WaitTimeClip", {{"start", "1"}, {"waitTime", "5"}});
    cutscene.play();
    Pass(0.3);
    ASSERT_TRUE(BattleSkillManager::CheckUnusable);
    EXPECT_TRUE(BattleSkillManager::CheckUnusable(ObjID(EnumCategory::Hero, 4)));
    Raise(BATTLE_SKILL_USE_NOTIFY{4, {}});
    EXPECT_TRUE(BattleSkillManager::IsBlockInputCancel);
    Raise(BATTLE_SKILL_USE_NOTIFY{3, {}});
    EXPECT_FALSE(BattleSkillManager::IsBlockInputCancel || BattleSkillManager::CheckUnusable);
    EXPECT_TRUE(cutscene.isPlaying());
}

// Else its window would lie above the battle's result.
TEST_F(BattleTutorial, WaitsForNothingBeyondTheBattlesEnd) {
    Add(track, "Tutorial_WaitInBattleClip", {{"waitType", "1"}, {"ParamNum", "[5]"}});
    cutscene.play();
    Pass(0.3);
    EXPECT_TRUE(cutscene.isPlaying());
    // Nothing has met the clip's own condition; the change of state alone has to end the wait.
    BattleManager::ChangeCombatState(EnumCombatState::GameOver);
    Pass(0.3);
    EXPECT_FALSE(cutscene.isPlaying());
}

TEST_F(BattleTutorial, WhatAUnitSaysAtItsEndClosesAllTheSame) {
    PushEnemy();
    Add(track, "Tutorial_BattleTalkboxClip",
        {{"m_UnitID", *Format("[{0}, {1}, 0]", enemy.ContentID(), enemy.DatabaseID())}, {"m_PlayTime", "2"}});
    cutscene.play();
    Pass(0.5);
    // The cutscene goes after half a second, but the talk box stays for the rest of its 2 seconds
    // and then closes by itself.
    destroy(root);
    Pass(0.1);
    const WorldGUIManager& plates = *GUIScene::WorldGUIManager();
    EXPECT_TRUE(plates.FindHUD<GUI_HUDWarTalk>(enemy));
    Pass(3);
    EXPECT_FALSE(plates.FindHUD<GUI_HUDWarTalk>(enemy));
}

TEST_F(BattleTutorial, LeavesNobodyInTheMiddleOfAScript) {
    PushEnemy();
    SceneObject& step = Add(track, "Tutorial_BattleAnimationClip", {{"m_PlayTime", "1"}});
    Add(step, "BattleAnimationClip_Rotate",
        {{"m_UnitID", *Format("[{0}, {1}, 0]", enemy.ContentID(), enemy.DatabaseID())}, {"m_RoundRange", "20"}});
    cutscene.play();
    Pass(0.5);
    const BattleObject& unit = *WBattleObjContainer::FindBattleObject(enemy);
    EXPECT_TRUE(unit.IsScriptState());
    // Half of the clip's second was still to come, so its normal end can't have released the unit;
    // taking the cutscene away has to.
    destroy(root);
    Pass(0.1);
    EXPECT_FALSE(unit.IsScriptState());
}

}  // namespace
}  // namespace game
