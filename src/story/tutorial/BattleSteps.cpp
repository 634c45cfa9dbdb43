// Tutorial steps in a battle: they wait for something that the player or the fight does, or stage parts of the battle.
#include "core/GameFlow.h"
#include "core/events/GameEventCome.h"
#include "core/events/Hear.h"
#include "core/events/Raise.h"
#include "data/loading/QdtManager.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/Touch.h"
#include "events/BattleEvents.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "story/tutorial/BattleScripts.h"
#include "story/tutorial/BattleTrigger.h"
#include "story/tutorial/TutorialEventTrack.h"
#include "ui/battles/GUI_BattleIntro.h"
#include "ui/battles/GUI_BattleNotice.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/hud/GUI_HUDWarTalk.h"
#include "ui/system/Closed.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleHeadUPManager.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleQueries.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/sound/SoundManager.h"

namespace game {

struct BattleStep : Tutorial_EventClip {  // the player may go on aiming a skill
    BattleStep() { length = 0.25f; }
    bool ClearBattleSkill() const override { return false; }
};

// Waits for something in the battle, at most until the battle's end: it never comes if the squad or the hero for it has
// fallen.
static Wait InBattle(std::function<bool()> hasCome) {
    // Both conditions are asked together, so the caller can't tell from the wait which one ended
    // it.
    return until([hasCome] { return Tutorial_EventClip::IsBattleOver() || hasCome(); });
}
// Takes just the condition out of the event's wait, so that the end of the battle can end this
// wait as well.
static Wait InBattle(Wait event) {
    return InBattle(std::move(event.ready));
}

static bool IsSkillReady(std::int64_t kind) {  // of one of the player's heroes
    const BattleContainer& battle = BattleContainer::Instance();
    const auto heroes = battle.GetHeroes(BattleManager::GetPlayerTeamSide(), BattleManager::Info().PlayerID);
    // Heroes without skill info are passed over, and with no heroes at all the answer is false.
    return std::ranges::any_of(heroes, [&](const auto& hero) {
        const BattleSkillInfo* const skill = battle.GetSkillInfo(hero.heroID);
        return skill && skill->SkillKIND == kind && skill->IsFull();
    });
}

// Waits for one of several kinds of progress. The waits for a move or a skill go through InBattle
// and end with the battle at the latest; those for a district or a stage read the user's progress
// and aren't cut short by the battle's end.
struct Tutorial_WaitInBattleClip final : Tutorial_EventClip {
    enum WaitType { SELECT_MOVE_COMPLETE, SKILL_POINT_FULL, BATTLE_FINISH, DISTRICT_UNLOCK, EXPLOREBATTLE_CLEAR };
    Setting<int> waitType{"waitType"};
    Setting<std::vector<std::int64_t>> ParamNum{"ParamNum"};  // kind of the skill, district or stage

    Routine Run() override {
        // Just the first number counts; an empty list gives 0.
        const std::int64_t kind = ParamNum->empty() ? 0 : ParamNum->front();
        if (waitType == SELECT_MOVE_COMPLETE) {
            co_return co_await InBattle([] { return BattleQueries::HasArrivedSelectedSquad(); });
        }
        if (waitType == SKILL_POINT_FULL) {
            if (IsSkillReady(kind)) co_return;  // then the event has come already
            // The event tells of changes, so it must say both that the skill is full and that it
            // is the awaited one. Partial charges and the skills of others are ignored.
            co_return co_await InBattle(GameEventCome<BATTLE_SKILL_POINT_CHANGED>(
                [kind](const auto& changed) { return changed.IsFull && changed.SkillKind == kind; }));
        }
        CloseWindow();
        if (waitType == DISTRICT_UNLOCK) {
            co_await until([kind] { return User::DistrictContainer().IsComplete(static_cast<std::uint64_t>(kind)); });
        }
        if (waitType == EXPLOREBATTLE_CLEAR) {
            // A grade of 1 is enough, so a stage cleared earlier ends the wait at once.
            co_await until([kind] { return User::SuppressionContainer().GetStageClearGrade(kind) >= 1; });
        }
    }
};
static const Named<Tutorial_WaitInBattleClip> s_waitInBattle;

struct Tutorial_BattleUIClip final : BattleStep {  // shows what the battle is about, or a goal on the way
    using Mission = BATTLE_MISSION_NOTIFY;
    Setting<int> UIType{"UIType", static_cast<int>(Mission::EnumMissionType::None)}, NotifyType{"NotifyType"};
    Setting<std::vector<std::string>> TextValues{"TextValues"};
    Setting<std::int64_t> WaitTriggerID{"WaitTriggerID"};
    Setting<bool> bHideMainUI{"bHideMainUI"};

    Routine Run() override {
        // Lives until Run ends. For the main mission that is when the intro has closed; for a sub
        // goal it is right after the notice is raised.
        std::optional<Held> mainMenu;
        if (bHideMainUI) mainMenu.emplace({Hold::MainMenu});
        const auto type = static_cast<Mission::EnumMissionType>(UIType.value);
        // A sub goal is announced without waiting, while the main mission's intro holds the step
        // until it closes. Other types, such as the default None, show nothing.
        if (type == Mission::EnumMissionType::SubGoal) {
            Raise(Mission{type, static_cast<Mission::EnumNotifyType>(NotifyType.value), TextValues, WaitTriggerID});
        } else if (type == Mission::EnumMissionType::Main) {
            co_await Closed(Open<GUI_BattleIntro>({TextValues, length}));
        }
    }
};
static const Named<Tutorial_BattleUIClip> s_battleUI;

// Waits until the player uses a hero's skill, perhaps at a certain place.
struct Tutorial_BattleSkillClip final : BattleStep {
    Setting<bool> KeepGuide{"KeepGuide"}, CheckCondition{"CheckCondition"};
    Setting<std::int64_t> HeroKind{"HeroKind"};
    Setting<Vec3> Position{"Position", {0, 0, 0}};
    Setting<float> Radius{"Radius"};
    Setting<bool> GuideEnable{"GuideEnable"};  // a hand shows where to touch, or how to move the finger
    Setting<Vec3> GuidePosition{"GuidePosition", {1, 1, 1}};
    Setting<float> GuideScale{"GuideScale", 1}, GuideDuration{"GuideDuration"};
    Setting<Curve> GuideCurve{"GuideCurve", BattleSkillGuide().CurveData};

    Routine Run() override {
        CloseWindow();
        // The limits last as long as someone shares them. Run holds one share until the skill is
        // used or the hero falls; with KeepGuide the track holds another, so they outlive this
        // step.
        const auto limits = std::make_shared<Limits>(*this);
        if (KeepGuide) track().Keep(limits);
        const Wait use = GameEventCome<BATTLE_SKILL_USE_NOTIFY>(
            [kind = HeroKind.value](const auto& used) { return used.HeroKind == kind; });
        // Besides the end of the battle, the hero's fall ends the wait too, because his skill
        // can't be used any more.
        co_await InBattle([this, isUsed = use.ready] { return isUsed() || HasFallen(); });
    }

private:
    bool HasFallen() const {  // then the player needs the other heroes' skills
        const auto hero = BattleContainer::Instance().FindHeroUnitDataByKind(BattleManager::GetPlayerTeamSide(),
                                                                             BattleManager::Info().PlayerID, HeroKind);
        // A hero that isn't found, or whose maximum health is 0, doesn't count as fallen, so the
        // wait goes on.
        return hero && hero->Health.max > 0 && hero->IsDead();
    }
    // True forbids the skill. Without CheckCondition, or once the hero has fallen, nothing is
    // forbidden. Otherwise it must be this hero's skill, aimed at the ground within Radius of
    // Position.
    bool CheckUnusable(const ObjID& hero) const {
        if (!CheckCondition || HasFallen()) return false;
        // hero.KIND() and HeroKind may differ in signedness; cmp_equal compares their true values,
        // where a plain == could take a negative number for a huge one.
        if (!std::cmp_equal(hero.KIND(), HeroKind.value)) return true;
        // The mask lets the pointer meet the ground layer alone. If it meets none, the skill can't
        // be used.
        const std::optional<Vec3> place = Util::GetPickingPos(pointerPosition(), 1u << Defines::LAYER_Ground);
        // Height is left out. With Position (10, 0, 5) and Radius 3, a touch at (12, 7, 6) is
        // about 2.24 away and allowed.
        return !place || engine::length(Vec2(place->x - Position->x, place->z - Position->z)) > Radius;
    }
    // Puts restrictions on the skill input when built and takes them off when destroyed. They are
    // static members of BattleSkillManager, so the end of one Limits clears them for the whole
    // battle, whoever set them last.
    struct Limits {
        explicit Limits(const Tutorial_BattleSkillClip& step) {
            // With KeepGuide the check can outlast the step, so it holds a Ref and forbids nothing
            // once the step is gone.
            BattleSkillManager::CheckUnusable = [step = Ref(step)](const ObjID& hero) {
                return step && step->CheckUnusable(hero);
            };
            BattleSkillManager::IsBlockInputCancel = true;
            // The restrictions above are already in place; just the guide is skipped. notice then
            // stays null, and the destructor has no guide to remove.
            if (!step.GuideEnable) return;
            guided = step.HeroKind;
            notice = Open<GUI_BattleNotice>();
            if (!notice) return;
            notice->SetGuide({.HeroKind = guided,
                              .Position = step.GuidePosition,
                              .Scale = step.GuideScale,
                              .Duration = step.GuideDuration,
                              .CurveData = step.GuideCurve});
        }
        // A copy's destructor would lift the restrictions while the first object still needs them.
        Limits(const Limits&) = delete;
        ~Limits() {
            BattleSkillManager::CheckUnusable = {};
            BattleSkillManager::IsBlockInputCancel = false;
            // The notice may have closed in the meantime. guided is kept here because the step
            // itself may be gone by now.
            if (notice) notice->RemoveGuide(guided);
        }
        Ref<GUI_BattleNotice> notice;
        std::int64_t guided = 0;
    };
};
static const Named<Tutorial_BattleSkillClip> s_battleSkill;

// Hides the speaking hero's face over his squad, since the talk box shows it, too.
struct HiddenFace {
    // Hides the face for as long as this object lives. If stays is set, the destructor leaves it
    // hidden, which is how m_HideHeadup_OnEnd works.
    HiddenFace(const ObjID& squad, bool stays) : squad(squad), stays(stays) {
        BattleHeadUPManager::RegistToHide(squad);
    }
    HiddenFace(const HiddenFace&) = delete;
    ~HiddenFace() {
        if (!stays) BattleHeadUPManager::RemoveFromHide(squad);
    }
    const ObjID squad;
    const bool stays;
};
// Lets a unit speak.
struct Tutorial_BattleTalkboxClip final : BattleStep {
    Setting<ObjID> m_UnitID{"m_UnitID"};  // a unit or a squad, or a hero's kind and his side
    Setting<std::string> m_TextKey{"m_TextKey"};
    Setting<float> m_PlayTime{"m_PlayTime"};
    Setting<bool> m_IsWait{"m_IsWait"}, m_IsAllowInput{"m_IsAllowInput"}, m_IsCameraFocus{"m_IsCameraFocus"};
    Setting<bool> m_HideHeadup_OnEnd{"m_HideHeadup_OnEnd"};
    Setting<GUI_HUDWarTalk::EnumTalkUIType> m_UIType{"m_UIType"};

    Routine Run() override {
        const Ref<BattleObject> unit = FindUnit();
        // Hands the talk over to the unit and doesn't wait for it. How long the step itself lasts
        // is decided by the lines below.
        if (unit) unit->Talk(Say(unit, {PortraitOf(*unit), m_TextKey.value, m_UIType}, m_PlayTime, m_HideHeadup_OnEnd));
        // The camera's focus comes first: the step then ends with Follow, and neither
        // m_IsAllowInput nor m_IsWait is looked at. Without a unit, Follow returns at once.
        if (m_IsCameraFocus) co_return co_await Follow(unit);
        if (m_IsAllowInput) CloseWindow();
        if (m_IsWait) co_await realSeconds(m_PlayTime);
    }

private:
    // Finds the unit that speaks. For a squad or a hero it is the squad's center unit; other ids
    // name the unit directly. Null if the hero isn't in the battle, and then nobody talks.
    BattleObject* FindUnit() const {
        if (m_UnitID->Category() == EnumCategory::Squad) return WBattleObjContainer::GetCenterUnit(m_UnitID);
        if (m_UnitID->Category() != EnumCategory::Hero) return WBattleObjContainer::FindBattleObject(m_UnitID);
        // For a hero, the setting carries the side in the place of the DatabaseID. The first hero
        // of that kind on that side is taken.
        for (const auto& hero : BattleContainer::Instance().GetHeroes(static_cast<TeamSide>(m_UnitID->DatabaseID()))) {
            if (hero.heroID.KIND() == m_UnitID->KIND()) return WBattleObjContainer::GetCenterUnit(hero.squadID);
        }
        return nullptr;
    }
    static std::string PortraitOf(const BattleObject& unit) {
        const ObjID hero =
            BattleContainer::Instance().FindHeroID(static_cast<TeamSide>(unit.TeamID.Sx()), unit.SquadID);
        const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(hero.KIND()));
        // An unknown hero gives an empty key instead of stopping the talk.
        return row ? std::string(row->GetRoundPortraitSpriteKey()) : "";
    }
    // Belongs to the unit, not to this step: the text closes in its time, even if the tutorial ends first.
    static Routine Say(Ref<BattleObject> unit, GUI_HUDWarTalk::PARAM talk, float length, bool hidesFaceAfterwards) {
        WorldGUIManager& plates = *GUIScene::WorldGUIManager();
        // Leaves before the face is hidden, so it stays visible if no talk box could be opened.
        if (!plates.OpenHUD<GUI_HUDWarTalk>(unit.get(), talk)) co_return;
        // A local of the coroutine, so the face comes back even if the routine is dropped during
        // the wait, unless it is meant to stay hidden.
        const HiddenFace hidden(unit->SquadID, hidesFaceAfterwards);
        co_await seconds(length);
        plates.CloseHUD<GUI_HUDWarTalk>(unit.get());
    }
    Routine Follow(Ref<BattleObject> unit) const {
        constexpr double kCatchUp = 8;  // per second; how fast the camera closes the gap
        // Ends early if the unit is gone; the Ref is tested before each use.
        for (const double begin = frame().realTime; unit && frame().realTime - begin <= m_PlayTime;
             co_await nextFrame()) {
            const Vec3 from = GameCameraController::CamGroundPosition();
            // Closes a share of the gap that depends on the frame's length: about 13 percent at 60
            // frames per second. Frames longer than 1/8 second are capped at the whole gap, so the
            // camera can't shoot past the unit.
            const auto part = static_cast<float>(std::min(frame().realDelta * kCatchUp, 1.0));
            GameCameraController::SetPosition(lerp(from, unit->Position(), part), HeightCorrection::DEFAULT, true);
        }
    }
};
static const Named<Tutorial_BattleTalkboxClip> s_talkbox;

// Reports each use of a hero's skill to the tracker until the tutorial ends.
struct Tutorial_BattleLogClip final : BattleStep {
    Setting<int> eventID{"eventID"}, LogType{"LogType"};
    Setting<std::vector<std::int64_t>> ParamData{"ParamData"};
    Routine Run() override {
        // Run returns right after this, so the tutorial moves on. The listening is tied to this
        // object and not to the routine.
        if (LogType == 1) Hear(this, &Tutorial_BattleLogClip::OnSkill);
        co_return;
    }
    void OnSkill(const BATTLE_SKILL_USE_NOTIFY& used) {
        // Compares with the first entry alone; an empty list reports nothing.
        if (!ParamData->empty() && used.HeroKind == ParamData->front()) {
            CorvaneTrackerManager::TrackerEventFunnelKpi(eventID);
        }
    }
};
static const Named<Tutorial_BattleLogClip> s_battleLog;

// Starts the scripts below this step, or sends their units back into the fight.
struct Tutorial_BattleAnimationClip final : Tutorial_EventClip {
    Setting<int> m_eAction{"m_eAction"};  // 0: starts them
    Setting<float> m_PlayTime{"m_PlayTime"};
    Routine Run() override {
        // Units that can't be found are skipped, so one fallen unit doesn't keep the others from
        // their scripts.
        for (BattleScript* const script : object().getAll<BattleScript>()) {
            BattleObject* const unit = WBattleObjContainer::FindBattleObject(script->m_UnitID);
            if (!unit) continue;
            if (m_eAction != 0) {
                unit->StopBattle();
                continue;
            }
            unit->SetScriptState();
            // The unit takes over the routine and is told whether it repeats forever. The step
            // doesn't await it, so a script may run on after m_PlayTime.
            unit->SetScriptProc(script->m_Repeat < 1, script->Play());
        }
        co_await realSeconds(m_PlayTime);
    }
};
static const Named<Tutorial_BattleAnimationClip> s_battleAnimation;

struct Tutorial_BattleCamChangeClip final : Tutorial_EventClip {
    Setting<int> Camidx{"Camidx"};
    Routine Run() override {
        auto* const view = dynamic_cast<CamComponent_Battle*>(GameCameraController::CurCamComponet());
        // The cast gives null while another kind of camera is active, and the step then changes
        // nothing.
        if (view) view->SetCamIndex(Camidx);
        co_return;
    }
};
static const Named<Tutorial_BattleCamChangeClip> s_camChange;

// Gives the battle library a trigger: what to do once something happens. May wait for that.
struct Tutorial_BattleTriggerClip final : BattleStep {
    // Inside this struct, Wait is this enumerator and hides the type of the same name used above.
    enum EnumTriggerType { Wait, InsertOnly };
    Setting<std::int64_t> TriggerID{"TriggerID"};
    Setting<int> eTriggerType{"eTriggerType", Wait}, Repeat{"Repeat"}, Period{"Period"};
    Setting<bool> IsOR{"IsOR"}, ImmediateApply{"ImmediateApply"}, BlockInput{"BlockInput"};

    Routine Run() override {
        // Listens before the trigger is inserted, so that the notice of an action that follows at
        // once isn't missed.
        Hear(this, &Tutorial_BattleTriggerClip::OnTrigger);
        co_await nextFrame();
        Insert();
        if (eTriggerType == InsertOnly) co_return;
        if (!BlockInput) CloseWindow();
        // Waits for the Complete notice of this very trigger; notices of its single actions don't
        // end the step.
        co_await InBattle(GameEventCome<BATTLE_TRIGGER_NOTIFY>([id = TriggerID.value](const auto& told) {
            return told.TriggerID == id && told.eType == BATTLE_TRIGGER_NOTIFY::EnumNotifyType::Complete;
        }));
    }

private:
    // Gathers the conditions and actions below this step into one record. NeedNotify is set unless
    // the type is InsertOnly, since the wait in Run depends on the trigger's notice.
    void Insert() const {
        request::INFO_COMBAT_TRIGGER_DATA trigger{.ID = TriggerID.value,
                                                  .IsOR = IsOR.value,
                                                  .RepeatTime = Repeat.value,
                                                  .Period = Period.value,
                                                  .NeedNotify = eTriggerType != InsertOnly,
                                                  .ImmediateApply = ImmediateApply.value};
        for (const auto* const each : object().getAll<TriggerCondition>()) trigger.Conditions.push_back(each->Record());
        for (const auto* const each : object().getAll<TriggerAction>()) trigger.Actions.push_back(each->Record());
        // trigger is moved from here and must not be read afterwards. bytes has to live until the
        // library call below has returned, as that gets a bare pointer into it.
        const auto bytes = ToBytes(request::BT_BATTLE_TRIGGER_DATA{std::move(trigger)});
        BattleAPI::Battle_InsertTrigger(&BattleManager::Info().CombatID, bytes.data(), 0);
    }

    // Squads that were held answer by voice when the trigger lets them go.
    void OnTrigger(const BATTLE_TRIGGER_NOTIFY& told) {
        if (told.TriggerID != TriggerID || told.eType != BATTLE_TRIGGER_NOTIFY::EnumNotifyType::DoAction ||
            told.eAction != EnumTriggerAction::ACTION_UNIT_HOLD_SET) {
            return;
        }
        // The notice names the type of the action but not which one, so all hold actions below
        // this step are gone through.
        for (const auto* const action : object().getAll<TriggerAction>()) {
            // Value 2 is the hold flag that TriggerAction::Record sends, so 0 means that the squad
            // is let go. Value 1 must be 0 as well for a voice to be heard.
            const bool isReleased = action->GetValue(1) == 0 && action->GetValue(2) == 0;
            const bool isHold = action->m_eAction == EnumTriggerAction::ACTION_UNIT_HOLD_SET;
            // The insertion comes last, so an action is noted only when it really is a release.
            // second is false from the second time on, so a repeating trigger gets one answer per
            // action.
            if (isHold && isReleased && m_told.insert(action).second) Answer(action->GetTarget(0));
        }
    }
    static void Answer(const ObjID& target) {
        const BattleContainer& battle = BattleContainer::Instance();
        const TeamSide side = BattleManager::GetPlayerTeamSide();
        const ObjID player = BattleManager::Info().PlayerID;
        if (target.Category() == EnumCategory::Team) {
            // A whole team answers only if it is on the player's side and its DatabaseID is 0 or
            // 1.
            const bool isMine = target.DatabaseID() <= 1 && static_cast<TeamSide>(target.Sx()) == side;
            if (isMine) BattleOrders::PlayVoice(EnumHeroVoice::Move, false);
            return;
        }
        Ptr<BattleUnitData> hero;
        if (target.Category() == EnumCategory::Hero) {
            hero = battle.FindHeroUnitDataByKind(side, player, static_cast<std::int64_t>(target.KIND()));
        } else if (target.Category() == EnumCategory::Squad && battle.IsAliveSquad(side, player.DatabaseID(), target)) {
            // Reached only for a living squad of the player. For other squads hero stays null, and
            // no voice is played.
            hero = battle.FindHeroUnitDataBySquadID(side, target);
        }
        if (hero && BattleContainer::IsValidSquadIndex(hero->SquadIndex)) {
            SoundManager::Play_BattleCV(static_cast<std::int64_t>(hero->UnitID.KIND()), EnumHeroVoice::Move);
        }
    }
    HashSet<const TriggerAction*> m_told;
};
static const Named<Tutorial_BattleTriggerClip> s_battleTrigger;

}  // namespace game
