// Tutorial steps that lead through the world: the player must touch something there, or the view moves.
#include "core/EnumNames.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/InputBlock.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "engine/Collider.h"
#include "engine/Curve.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/BattleEvents.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldRules.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadRules.h"
#include "requests/Base.h"
#include "story/tutorial/TutorialEventTrack.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/hud/GUI_HUDTimedTaskNotice.h"
#include "ui/hud/GUI_HUDTimedTaskPlate.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/WorldObjectManager.h"
#include "world/battle/BattleObject.h"
#include "world/battle/BattleQueries.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/CamComponent.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldTaskViews.h"
#include "world/field/WOViewField.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

// Looks for a unit for a second at most.
static Routine FindUnit(std::function<BattleObject*()> find, Ref<BattleObject>& found) {
    // Real time, so that the search also ends while the battle is stopped. The first try comes
    // before any waiting. If time runs out, found stays null and the caller has to check it; as
    // found is a reference, the caller's variable must live until the search is over.
    const double end = frame().realTime + 1;
    while (!(found = find()) && frame().realTime < end) co_await nextFrame();
}

// With NONE a field step only waits for the field, and with MY_ACCEL_DUMMY_TASK it moves the view
// and ends. MY_WAIT_ENGAGE_TARGET is the one that has the player touch something.
enum class FieldTarget { NONE, MY_WAIT_ENGAGE_TARGET, MY_ACCEL_DUMMY_TASK };
// The numbers must equal the values of the enum above, so a new target needs an entry here as
// well.
static const EnumNames& NamesOf(FieldTarget) {  // the names that templates use
    static const EnumNames names("FieldTarget",
                                 {{"NONE", 0}, {"MY_WAIT_ENGAGE_TARGET", 1}, {"MY_ACCEL_DUMMY_TASK", 2}});
    return names;
}

// Marks an object of the world that the player must touch.
struct Tutorial_FocusObjClip final : Tutorial_EventClip {
    // Templates store the place as a number: 0 for the territory, 1 for the field, 2 for a battle.
    // With another number the step does nothing.
    enum Place { TERRITORY, FIELD, BATTLE };
    Setting<int> focusType{"focusType", TERRITORY}, FakeClick{"FakeClick"};
    Setting<FieldTarget> _szFindFieldTargetMethod{"_szFindFieldTargetMethod"};
    Setting<bool> StageChainge{"StageChainge"}, BlackBGActive{"BlackBGActive", true};
    Setting<EnumCategory> _findCategory{"_findCategory"};
    Setting<std::int64_t> _findKIND{"_findKIND"};
    // From 1 on: has the server finish an upgrade whose time is up, and waits so many seconds for that at most.
    Setting<double> ProceedBuildingUpgrade{"ProceedBuildingUpgrade"};
    Setting<TeamSide> _FindTeamSide{"_FindTeamSide", TeamSide::TEAM_SIDE_DEFENDER};

    Routine Run() override {
        if (focusType == TERRITORY) co_await FocusAtHome();
        if (focusType == FIELD) co_await FocusOnField();
        if (focusType == BATTLE) co_await FocusInBattle();
    }

private:
    Routine Touch(Ref<SceneObject> target, ClickOption click) {
        // The target is checked here because it may have been destroyed while the camera was
        // gliding to it.
        if (target) co_await window().Focus({.target = target, .click = click, .BlackBGActive = BlackBGActive});
    }
    Routine Touch(Ref<SceneObject> target) { return Touch(target, static_cast<ClickOption>(FakeClick.value)); }
    // The target must exist when this is called. The view goes to the centre of its box if it has
    // one, because an object's position can lie at its edge or foot. Touches and the camera are
    // free again when the routine ends, so the player can then touch the marker.
    static Routine GlideTo(Ref<SceneObject> target, HeightCorrection height) {
        constexpr float kGlide = 0.2f;
        const Held held{Hold::Camera, Hold::Touches};  // a touch elsewhere would lead the player away
        const BoxCollider* const box = target->get<BoxCollider>();
        const Vec3 place = target->position() + (box ? box->center : Vec3(0));
        GameCameraController::SetTargetPos(place, {.seconds = kGlide, .height = height});
        co_await seconds(kGlide);
    }

    // Returns the task's ID, or 0 if the building has no upgrade with its time used up. _findKIND
    // is read as a building kind here, so ProceedBuildingUpgrade makes sense only for steps about
    // buildings.
    std::int64_t FinishedUpgrade() const {  // an upgrade whose time is up; only the server must be told
        const ObjID building = BuildingContainer::IDOf(static_cast<eBuildingKind>(_findKIND.value));
        const auto task = User::UserTimedTaskManager().First(building, [](const UserTimedTaskObj& each) {
            return each.Acceleration == EnumAcceleration::Upgrade &&
                   UserTimedTaskManager::GetRemainedTime(&each, true) <= 0;
        });
        return task ? task->MyObjID : 0;
    }
    Routine FocusAtHome() {
        co_await WaitFor([] { return GameFlow::IsAt(StageType::StageTerritory); });
        if (const std::int64_t upgrade = ProceedBuildingUpgrade >= 1 ? FinishedUpgrade() : 0) {
            SendHandle::SendGS_TIMEDTASK_FINISH_REQ(upgrade);
            // The server's answer shows itself by the task no longer being found. With a setting
            // of 5, a request sent at second 100 is waited for until 105, and then the step goes
            // on regardless.
            const double end = frame().time + ProceedBuildingUpgrade;
            co_await until([&] { return !FinishedUpgrade() || frame().time > end; });
        }
        const auto find = [this] {
            return WTerritoryObjContainer::FindTerritoryObject(_findCategory,
                                                               static_cast<std::uint64_t>(_findKIND.value));
        };
        co_await WaitFor([&] { return find(); });
        const Ref<SceneObject> target = find()->object();
        co_await GlideTo(target, HeightCorrection::CALCULATE);
        co_await Touch(target);
    }

    Routine FocusOnField() {
        // The screen may still be uncovered after the step before, and drops another change until then.
        if (StageChainge) co_await until([] { return !SceneChangeManager::IsChanging(); });
        // Checked after the wait above, since a change that was still running may itself have led
        // to the field.
        if (StageChainge && !GameFlow::IsAt(StageType::StageField)) {
            SceneChangeManager::PlaySceneChange(SceneChangeManager::ChangeMode::Logo, StageType::StageField);
        }
        co_await WaitFor([] { return GameFlow::IsAt(StageType::StageField) && GameFlow::HasEntered(); });
        if (_szFindFieldTargetMethod == FieldTarget::MY_ACCEL_DUMMY_TASK) FieldTaskViews::LookAtDummy();
        if (_szFindFieldTargetMethod != FieldTarget::MY_WAIT_ENGAGE_TARGET) co_return;
        // The first task that can enter battle is taken and the routine returns from inside the
        // loop. It therefore never continues the iteration after a wait, during which the
        // container may have changed.
        for (const auto& task : Field::FieldTaskContainer().GetMyData()) {
            if (Util::CanFieldEnterBattle(task->MyObjID, true) != 0) continue;
            GameCameraController::SetTargetPos(task->GetTargetPos(), {.lock = true});
            constexpr double kPatience = 6;  // seconds; after that the march itself is marked
            // The IDs are copied into the lambda because task is a reference into the container,
            // which must not be used after a wait. Begun at second 100, the search accepts only
            // the defender until 106; from then on it looks for the march instead.
            const auto find = [target = task->DefenderID, march = task->MyObjID, end = frame().time + kPatience] {
                IWorldObjUI* const found = WorldObjectManager::FindWorldObject(target);
                return found || frame().time < end ? found : WorldObjectManager::FindWorldObject(march);
            };
            co_await WaitFor([&] { return find(); });
            const Ref<SceneObject> view = find()->object();
            co_await GlideTo(view, HeightCorrection::DEFAULT);
            co_return co_await Touch(view, ClickOption::NONE);  // this touch enters the battle, whatever FakeClick says
        }
    }

    Routine FocusInBattle() {
        const EnumTarget side =
            _FindTeamSide == TeamSide::TEAM_SIDE_ATTACKER ? EnumTarget::TARGET_ALLY : EnumTarget::TARGET_ENEMY;
        Ref<BattleObject> unit;
        co_await FindUnit(
            [&] {
                return BattleQueries::GetNearestUnitByCategory(side, {&_findCategory.value, 1});
            },
            unit);
        if (!unit) co_return;
        // The unit may stand in the fog of war, where the player couldn't see what he is to touch.
        unit->SetIgnoreWarFogVisible(true);
        GameCameraController::SetPosition(unit->Position(), HeightCorrection::CALCULATE, true);
        // The unit can be lost during this frame, hence the second check below.
        co_await nextFrame();
        if (unit) co_await Touch(&unit->object());
    }
};
static const Named<Tutorial_FocusObjClip> s_focusObj;

// Moves the view to a place or a unit. The player can do nothing until the view is there and, with NeedClick, until he
// has touched the marker.
struct Tutorial_CameraMoveClip final : Tutorial_EventClip {
    // Stored as a number. TIME moves for the length of the clip, POSITION goes on until the view
    // has arrived, and BATTLEOBJECT follows a unit. NONE leaves the view where it is, which is
    // useful with NeedClick or to set what is held.
    enum Priority { TIME, POSITION, BATTLEOBJECT, NONE };
    Setting<Vec3> _cameraPos{"_cameraPos", {0, 0, 0}};
    Setting<bool> NeedMoveCurve{"NeedMoveCurve"}, NeedZoom{"NeedZoom"};
    Setting<Curve> _MoveCurve{"_MoveCurve"}, _TargetZoom{"_TargetZoom"};  // by the part of the way, from 0 to 1
    Setting<bool> immediate{"immediate"}, NeedClick{"NeedClick"}, BlackBGActive{"BlackBGActive", true};
    Setting<int> FakeClick{"FakeClick"}, CompletePriority{"CompletePriority", TIME};
    Setting<bool> bHideUI{"bHideUI"}, bHideMainUI{"bHideMainUI"};
    Setting<bool> bRestoreBoundControl{"bRestoreBoundControl", true};
    Setting<bool> bRestoreCameraLock{"bRestoreCameraLock", true}, bPauseCameraTrace{"bPauseCameraTrace", true};
    Setting<std::uint64_t> FocusContentID{"FocusContentID"}, FocusDatabaseID{"FocusDatabaseID"};
    Setting<EnumCategory> FocusCategory{"FocusCategory", EnumCategory::Units};
    Setting<float> FocusTime{"FocusTime"};

    Routine Run() override {
        // Comes first so that its holds cover the whole move, and its destructor ends them on
        // every way out. With immediate set, CompletePriority no longer matters.
        View view(*this);
        if (immediate) {
            Place(_cameraPos);
        } else if (CompletePriority == TIME) {
            co_await Move([this] { return _cameraPos.value; });
        } else if (CompletePriority == POSITION) {
            GameCameraController::SetTargetPos(_cameraPos, {.seconds = length, .height = HeightCorrection::CALCULATE});
            // The arrival may never be noticed, for example if the camera can't reach the place,
            // so there is a limit in real time: a clip of length 2 gives up after 7 seconds.
            const double end = frame().realTime + length * 3 + 1;
            co_await until([&] { return IsAt(_cameraPos) || frame().realTime > end; });
        } else if (CompletePriority == BATTLEOBJECT) {
            Ref<BattleObject> unit;
            co_await FindUnit([this] { return Unit(); }, unit);
            // Ends the whole step, so with NeedClick there is no marker either if no unit was
            // found.
            if (!unit) co_return;
            co_await Follow(unit);
        }
        if (!NeedClick) co_return;
        view.all.reset();  // else the marker can't be seen
        co_await window().Focus({.click = static_cast<ClickOption>(FakeClick.value), .BlackBGActive = BlackBGActive});
    }

private:
    // What the camera move holds. Some of it can be kept for the steps that follow.
    struct Unbound {
        Unbound() { Set(true); }
        ~Unbound() { Set(false); }
        void Set(bool isUnbound) const {
            if (component) component->IgnoreBoundControl = isUnbound;
        }
        // Remembers the camera that was current at the beginning, so the flag is taken back from
        // the same one even if another is current by then. If it has been destroyed, nothing is
        // done.
        const Ref<CamComponent> component = GameCameraController::CurCamComponet();
    };
    struct Untraced {
        Untraced() { Pause(true); }
        ~Untraced() { Pause(false); }
        static void Pause(bool isPaused) {
            // The stage is asked both when pausing and when resuming. If the battle has been left
            // in between, no event is raised for it.
            if (!GameFlow::IsAt(StageType::StageBattle)) return;
            Raise(BATTLE_CAMERA_PAUSE_TRACE{isPaused});
        }
    };
    struct WorldBlock {
        WorldBlock() { Util::BlockInputToWorld(true); }
        // A copy would lift the block a second time when it is destroyed, without ever having set
        // one.
        WorldBlock(const WorldBlock&) = delete;
        ~WorldBlock() { Util::BlockInputToWorld(false); }
    };
    struct View {
        explicit View(const Tutorial_CameraMoveClip& clip) {
            auto& kept = clip.track().ofCamera;
            // Must come before the new holds are made. Ending an old one resets the camera's flag
            // and resumes the trace, which would undo a new hold that was already in place.
            kept.clear();
            if (clip.bHideMainUI) mainMenu.emplace({Hold::MainMenu});
            if (clip.bHideUI) all.emplace();
            // The lines below pick by index: 0 is the bounds, 1 the trace, 2 the camera lock. A
            // hold that is also stored in kept has two owners and lasts until the track lets go of
            // it; the others end with this step. Each pointer remembers how to delete its own
            // type, although the vector holds void.
            held = {std::make_shared<Unbound>(), std::make_shared<Untraced>(),
                    std::shared_ptr<Held>(new Held{Hold::Camera})};
            if (!clip.bRestoreBoundControl) kept.push_back(held[0]);
            if (clip.bPauseCameraTrace) kept.push_back(held[1]);
            if (!clip.bRestoreCameraLock) kept.push_back(held[2]);
        }
        // Members are destroyed in reverse order, so touches reach the world again only after the
        // camera holds of this step and the hidden UI have been let go.
        const WorldBlock world;
        std::optional<Held> mainMenu;
        std::optional<AllUIHidden> all;
        std::vector<std::shared_ptr<void>> held;
    };

    static void Place(Vec3 place) { GameCameraController::SetPosition(place, HeightCorrection::CALCULATE, true); }
    static bool IsAt(Vec3 place) {
        const Vec3 at = GameCameraController::CamGroundPosition();
        // Compares only x and z, so a difference in height doesn't keep the camera from having
        // arrived.
        return distance(Vec2(at.x, at.z), Vec2(place.x, place.z)) < 0.1f;
    }
    // Asks for the target in each frame, so the view also reaches a unit that is walking. Once the
    // target returns nothing, the move ends where it is.
    Routine Move(std::function<std::optional<Vec3>()> target) {
        const Vec3 from = GameCameraController::CamGroundPosition();
        const CameraZoom zoom = GameCameraController::Zoom();
        const double begin = frame().realTime;  // the step may have stopped the battle
        for (float way = 0; way < 1; co_await nextFrame()) {
            // With a length of 2, the view is a quarter of the way there after half a second. A
            // length of 0 gives 1 in the first pass, which avoids a division by zero and jumps
            // straight to the target.
            way = length > 0 ? std::min(static_cast<float>(frame().realTime - begin) / length, 1.0f) : 1;
            const std::optional<Vec3> to = target();
            if (!to) co_return;
            // The curve's value selects a zoom between the camera's limits as they were at the
            // beginning: 0 is the minimum, 0.5 the middle, 1 the maximum.
            if (NeedZoom) GameCameraController::SetZoomImmediate(lerp(zoom.min, zoom.max, _TargetZoom->at(way)));
            // The last pass takes the target itself, because a curve need not end at exactly 1.
            Place(way < 1 ? lerp(from, *to, NeedMoveCurve ? _MoveCurve->at(way) : way) : *to);
        }
    }

    BattleObject* Unit() const {
        const ObjID id(FocusContentID, FocusDatabaseID.value);
        // An ID of the category Team names no single unit. It stands for the nearest one of a
        // side: the player's if Sx() is 1, else the enemy's. FocusCategory narrows the choice, and
        // its zero value admits all categories in kAll.
        if (id.Category() != EnumCategory::Team) return WBattleObjContainer::FindBattleObject(id);
        using enum EnumCategory;
        constexpr EnumCategory kAll[] = {Soldier, Vehicle, Aircraft, Structure, Boss, Artillery};
        const EnumTarget side = id.Sx() == 1 ? EnumTarget::TARGET_ALLY : EnumTarget::TARGET_ENEMY;
        const bool isAny = FocusCategory.value == EnumCategory{};
        return BattleQueries::GetNearestUnitByCategory(side,
                                                       isAny ? std::span(kAll) : std::span(&FocusCategory.value, 1));
    }
    Routine Follow(Ref<BattleObject> unit) {
        const auto place = [&unit] { return unit ? std::optional(unit->Position()) : std::nullopt; };
        co_await Move(place);
        // After the way there, the view stays on the unit for FocusTime seconds of real time. It
        // stops early if the unit disappears, which is why unit is checked before each use.
        for (const double end = frame().realTime + FocusTime; unit && frame().realTime < end; co_await nextFrame()) {
            Place(unit->Position());
        }
    }
};
static const Named<Tutorial_CameraMoveClip> s_cameraMove;

// Shows plates and menus as if a task were running, or closes them.
struct Tutorial_TerritoryFakeClip final : Tutorial_EventClip {
    // The popup of ACCELERLATE_USE opens at any stage. The other three belong to an object in the
    // territory; elsewhere the step ends without effect.
    enum FAKE_MODE { ACCELERLATE_USE, WORLDOBJECT_MENU, WORLDOBJECT_PROGRESS, WORLDOBJECT_PROGRESS_NEW };
    Setting<int> FakeOption{"FakeOption", ACCELERLATE_USE}, AccelerlateCnt{"AccelerlateCnt"};
    Setting<bool> bOnOff{"bOnOff", true};
    Setting<std::vector<eWorldObjectOrder>> _order{"_order"};
    Setting<float> fPercent{"fPercent"}, fTime{"fTime"};
    Setting<EnumCategory> _category{"_category"}, _progressNew_IconCategory{"_progressNew_IconCategory"};
    Setting<std::int64_t> _KIND{"_KIND"}, _progressNew_IconKind{"_progressNew_IconKind"};

    Routine Run() override {
        if (FakeOption == ACCELERLATE_USE) {
            using Popup = GUI_TimedTaskAccelerationPopup;
            const Popup::PARAM_FAKE fake{fTime, ObjID(EnumCategory::Item, _KIND.value), AccelerlateCnt};
            // The cast to void is needed because both branches of the conditional must have the
            // same type.
            bOnOff ? void(GUIScene::Instance()->OpenDisplay<Popup>(fake)) : GUIScene::Instance()->CloseDisplay<Popup>();
            co_return;
        }
        if (!GameFlow::IsAt(StageType::StageTerritory)) co_return;
        co_await WaitFor([this] { return Object(); });
        WorldGUIManager& plates = *GUIScene::WorldGUIManager();
        if (FakeOption == WORLDOBJECT_MENU) {
            const bool isOpen = plates.IsOpenedWorldObjectMenu(Object()->OID());
            if (bOnOff && !isOpen && !_order->empty()) plates.OpenTerritoryObjectMenu(Object(), _order);
            // The call names no object, so the check for this object's menu comes first; otherwise
            // the menu of another building could be closed.
            if (!bOnOff && isOpen) plates.CloseTerritoryObjectMenu();
        } else if (FakeOption == WORLDOBJECT_PROGRESS) {
            plates.KeepHUD<GUI_HUDTimedTaskPlate>(Object(), bOnOff, {.fPercent = fPercent, .fTime = fTime});
        } else if (FakeOption == WORLDOBJECT_PROGRESS_NEW) {
            plates.KeepHUD<GUI_HUDTimedTaskNotice>(Object(), bOnOff,
                                                   {.iconCategory = _progressNew_IconCategory,
                                                    .iconKind = _progressNew_IconKind,
                                                    .fPercent = fPercent,
                                                    .fTime = fTime});
        }
    }

private:
    WOViewTerritory* Object() const {
        return WTerritoryObjContainer::FindTerritoryObject(_category, static_cast<std::uint64_t>(_KIND.value));
    }
};
static const Named<Tutorial_TerritoryFakeClip> s_fake;

// The step sends its request and ends without waiting for an answer, so the steps after it can't
// rely on the hero being in the squad already. If the player doesn't have the hero, nothing is
// sent.
struct Tutorial_UtilClip final : Tutorial_EventClip {  // _utilType 1: puts a hero into a squad
    Setting<int> _utilType{"_utilType"}, _HeroKind{"_HeroKind"};
    Routine Run() override {
        const auto hero = _utilType == 1 ? User::HeroContainer().FindHeroByKind(_HeroKind) : nullptr;
        if (hero) Util::ReqSetHeroSquadAutoAssign(hero->MyObjID);
        co_return;
    }
};
static const Named<Tutorial_UtilClip> s_util;

}  // namespace game
