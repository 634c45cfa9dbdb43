/*
 * Follows the fight with the camera. Once the battle is playing, one endless routine wakes at a
 * fixed interval, refreshes the obstacles, asks the library what the player's units head for and,
 * if the player has been idle long enough, takes a step. The goal type picks one of three ways to
 * find a point, and each hands it to SetTargetPos. CanTrace writes m_goal and m_goalType for the
 * steps to read, so it has to run before Step.
 */
#include "world/battle/BattleCameraTracer.h"

#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObstacle.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"

namespace game {

static constexpr float kFarthest = 30;  // the most that fighters may be apart; half of it is looked ahead of a squad

// Table values are in milliseconds, frame().time is in seconds. The divisor is a double, so
// fractions survive: 1500 gives 1.5.
static double Seconds(std::int32_t milliseconds) {
    return milliseconds / 1000.0;
}

void BattleCameraTracer::awake() {
    // The type is passed to the library as well as read back from it, so it needs a value before
    // the first query.
    m_goalType = EnumGoalPointType::GOALPOINT_CLOSEENEMY;
    const auto onControl = [this](std::string_view, const EventParam&) { m_controlTime = frame().time; };
    GameEventHandler::Instance().Dispatcher().AttachListener({*this, onControl}, eEventPriority::Normal,
                                                             {GameEvent::ID::BATTLE_CONTROL});
    Hear(this, &BattleCameraTracer::OnPause, eEventPriority::Normal);
}
void BattleCameraTracer::OnPause(const BATTLE_CAMERA_PAUSE_TRACE& event) {
    m_isPaused = event.Pause;
}

// When the camera follows

bool BattleCameraTracer::CanTrace() {
    // Leaving here keeps the goal and type of the last query. Explore battles step even then, and
    // use those.
    if (BattleManager::IsReplayMode() || !BattleManager::IsPlaying() || m_isPaused) return false;
    const BattleInfo& battle = BattleManager::Info();
    auto type = static_cast<std::int32_t>(m_goalType);
    const bool hasGoal = BattleAPI::Battle_GetGoalPointInfo(&battle.CombatID, &battle.PlayerID, &type, &m_goal);
    // Copied back even if the query fails, so a failure may change the type as well.
    m_goalType = static_cast<EnumGoalPointType>(type);
    return hasGoal;
}
Routine BattleCameraTracer::Trace() {
    const auto* const kind =
        COMMON_BATTLE_VALUE::Instance().GetBATTLETYPEOPTION(static_cast<std::int64_t>(BattleManager::BattleType()));
    const double interval = kind ? kind->CamUpdateInterval : 0.2;
    co_await until([] { return BattleManager::IsPlaying(); });
    // With a wait of 3 s and a clock at 50, this gives 47, so the idle test passes after the first
    // interval.
    m_controlTime = frame().time - Seconds(COMMON_CONST_INFO::BATTLE_CAMERA_WAIT_TIME);  // start at once
    for (;;) {
        co_await seconds(interval);
        BattleObstacle::RefreshObstacle();
        const bool isIdle = frame().time - m_controlTime > Seconds(COMMON_CONST_INFO::BATTLE_CAMERA_WAIT_TIME);
        // CanTrace stands before isIdle so that its query runs in each round. The other way round,
        // a touch would skip it, and explore battles, which step regardless, would work with an
        // old goal.
        if ((CanTrace() && isIdle) || BattleManager::IsExploreBattle()) Step();
    }
}
void BattleCameraTracer::Step() {
    switch (m_goalType) {
        case EnumGoalPointType::GOALPOINT_RALLY:
            return FollowRally();
        case EnumGoalPointType::GOALPOINT_WAVE:
            return FollowWaves();
        default:
            return FollowFirstSquad();
    }
}

void BattleCameraTracer::SetTargetPos(Vec3 place) {
    const bool isExplore = BattleManager::IsExploreBattle();
    const std::int32_t milliseconds = isExplore ? COMMON_CONST_INFO::BATTEL_CAMERA_TRACE_TIME_EXPLOREBATTLE
                                                : COMMON_CONST_INFO::BATTEL_CAMERA_TRACE_TIME;
    // Outside explore battles the point is put on the ground, or left as it is where no ground is
    // found. The points of explore battles already contain the view's offsets and keep their
    // height.
    if (!isExplore) place = Util::GetGroundPos(place).value_or(place);
    GameCameraController::SetTargetPos(
        place, {.seconds = static_cast<float>(Seconds(milliseconds)), .height = HeightCorrection::NONE});
    // This is the corrected point, so the distance that FollowRally measures from it includes the
    // height of the ground.
    m_shown = place;
}

// Squads on their way to a meeting point: shows their fight, or what lies ahead of the nearest of them

static std::optional<Vec3> CenterOfSquad(const ObjID& squadID) {  // its heroes count, too
    return WBattleObjContainer::GetCenter(WBattleObjContainer::GetBattleObjectsOfSquad(squadID));
}
// Goes from one unit to the centre of its squad. It is empty only if the unit has no object; a
// squad without a centre gives the unit's own position.
static std::optional<Vec3> SquadCenter(const ObjID& unitID) {
    const BattleObject* const unit = WBattleObjContainer::FindBattleObject(unitID);
    if (!unit) return {};
    return CenterOfSquad(unit->SquadID).value_or(unit->Position());
}
std::optional<Vec3> BattleCameraTracer::MiddleOfFight(const BattleQueries::NearestUnits& pair) const {
    const auto attacker = SquadCenter(pair.attacker);
    if (!attacker) return {};
    // Without a defender both ends are the attacker's centre, and so is the middle.
    Vec3 defender = SquadCenter(pair.defender).value_or(*attacker);
    const BattleObject* const unit = WBattleObjContainer::FindBattleObject(pair.defender);
    // The centre of a scattered squad can be far away although one of its units is close. With
    // centres at x 0 and 50 and a nearest point at 20, the camera looks at 10 instead of 25.
    if (unit && length(defender - *attacker) > kFarthest) {
        defender = BattleQueries::GetNearestUnitPoint(*attacker, unit->SquadID).value_or(defender);
    }
    return (*attacker + defender) * 0.5f;
}
void BattleCameraTracer::FollowRally() {
    const auto squad = BattleQueries::GetNearestAttackerSquadUnits(m_goal);
    if (!squad) return;
    const auto pair = BattleQueries::GetNearestUnit(m_goal, squad->units);
    if (pair.unit.IsEmpty()) return;
    Vec3 place;
    if (pair.attacker.IsEmpty()) {
        const double wait = Seconds(COMMON_CONST_INFO::BATTLE_CAMERA_WAIT_TIME_FOR_RETARGET);
        // Nobody is fighting now. The last fight stays in view for a while, so that a short gap
        // between two fights doesn't swing the camera ahead and back.
        if (frame().time - m_pairTime <= wait) return;
        Vec3 ahead = m_goal - squad->position;
        ahead.y = 0;
        // Looks half of the way ahead, but at most 15: a goal 10 away gives 5, one 100 away gives
        // 15.
        place = squad->position + normalize(ahead) * (std::min(length(ahead), kFarthest) / 2);
    } else {
        place = MiddleOfFight(pair).value_or(squad->position);
        m_pairTime = frame().time;
    }
    // Small shifts are ignored, or each round would start a new camera move.
    if (length(place - m_shown) > static_cast<float>(COMMON_CONST_INFO::BATTEL_CAMERA_TRACE_DISTANCE)) {
        SetTargetPos(place);
    }
}

void BattleCameraTracer::FollowFirstSquad() {
    const ObjID squad = BattleContainer::Instance().GetLivePlayerFirstSquadID(BattleManager::GetPlayerTeamSide(),
                                                                              BattleManager::Info().PlayerID);
    if (squad.IsEmpty()) return;
    // Unlike FollowRally this has no least distance, so the target is set anew at each step.
    if (const auto center = CenterOfSquad(squad)) SetTargetPos(*center);
}

// Explore battles go along x, from wave to wave

void BattleCameraTracer::RefreshScreenOffset() {
    const Camera* const camera = GameCameraController::GetCamera();
    if (ExploreStage::Current().IsBossWave || !camera) return;
    const Ray left = camera->screenPointToRay({0, screenSize().y / 2});
    if (const RayHit edge = castRay(left, 1e9f, 1u << Defines::LAYER_Ground)) {
        m_screenOffset = m_waveX - edge.point.x - CLIENT_CONST_INFO::RESOLUTIONO_OFFSET_DISTANCE;
    }
}
void BattleCameraTracer::FollowWaves() {
    const auto* const view = dynamic_cast<CamComponent_Battle*>(GameCameraController::CurCamComponet());
    if (!view) return;
    const BattleInfo& battle = BattleManager::Info();
    const TeamSide side = BattleManager::GetPlayerTeamSide();
    const ExploreStage::State& stage = ExploreStage::Current();
    const bool isBackward = stage.StageType == EnumStageType::Backward;
    const bool isSpawning = stage.StageState == EnumStageState::STAGE_WAVESPAWN;
    for (const auto& hero : BattleContainer::Instance().GetHeroes(side, battle.PlayerID)) {
        const auto living =
            BattleContainer::Instance().GetLiveUnitIDs(side, battle.PlayerID.DatabaseID(), hero.squadID);
        const BattleObject* const unit =
            living.empty() ? nullptr : WBattleObjContainer::FindBattleObject(living.front());
        if (!unit) continue;
        // A local type, so that these queries leave m_goalType alone.
        std::int32_t type = 0;
        const auto goalOfUnit = [&](std::int32_t group) {
            Vec3 goal(0);
            const bool found = BattleAPI::Battle_GetUnitGoalPointPos(&battle.CombatID, &battle.PlayerID, &type, &goal,
                                                                     unit->UnitID, group);
            return found ? std::optional(goal) : std::nullopt;
        };
        Vec3 start(0);
        const auto goal = goalOfUnit(0);
        if (!goal || !BattleAPI::Battle_GetGoalPointPos(&battle.CombatID, &battle.PlayerID, &type, &start, 0, 0)) {
            continue;
        }
        const float x = unit->Position().x;
        float behind = 0;
        if (isBackward) {
            const auto next = goalOfUnit(stage.PosGroupIndex);
            if (!next) continue;
            // How far the unit is past the next goal, up to a limit. With a limit of 8, a unit at
            // 20 and a goal at 15 give 5; a goal at 5 gives 8, and the screen offset is then left
            // as it is.
            behind = std::min<float>(CLIENT_CONST_INFO::BACKWARD_CAMPOS_DISTANCE, x - next->x);
        }
        // Takes out the gap between the unit's own goal and the common one: a unit at 42 with
        // goals at 98 and 100 counts as 44. During a spawn the old value holds. It is set before
        // RefreshScreenOffset, which reads it.
        if (!isSpawning) m_waveX = x - behind + (start.x - goal->x);
        if (!isBackward || behind < CLIENT_CONST_INFO::BACKWARD_CAMPOS_DISTANCE) RefreshScreenOffset();
        // The first hero whose squad gives all these values decides. If none does, the camera is
        // still sent to the last known wave position below.
        break;
    }
    SetTargetPos(Vec3(m_waveX + m_screenOffset, 0, 0) + view->Tuning.TargetPosOffset + view->CamOffsetPos);
}

}  // namespace game
