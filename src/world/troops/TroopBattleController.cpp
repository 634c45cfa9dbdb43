/*
 * Leads a group of units along a march's path, through the fight at its target and home again.
 * SetMarch takes in the march's data, renews line, start and target as needed, and lets Enter pass
 * a new state on to the agents. Each frame, update places the head, then makes or destroys agents
 * by state and by distance from the view. The places given to units all rest on the shared
 * progress, line and target point. awake must run before SetMarch because it makes the line; until
 * the first SetMarch the state is Hide, and update leaves the march alone.
 */
#include "world/troops/TroopBattleController.h"

#include <algorithm>

#include "core/math/Random.h"
#include "core/time/GameTimer.h"
#include "data/assets/MakeModel.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/field/FieldTaskObj.h"
#include "model/field/GuildAreas.h"
#include "ui/hud/GUI_HUDGaugePlate.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldKinds.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOViewField.h"
#include "world/sound/SoundManager.h"
#include "world/troops/TroopBattleAgent.h"
#include "world/troops/TroopSetting.h"

namespace game {
using Setting = CLIENT_FIELD_SETTING;
using enum TroopBattleController::State;

// Distances from the view: units come within kComes and go beyond kGoes. Between the two nothing changes.
static constexpr float kComes = 18, kGoes = 24, kHeard = 40;

// What a march does

static bool IsFighting(TroopBattleController::State state) {  // or about to, at its target
    return state == ReadyBattle || state == Battle || state == Scout;
}
static bool IsOnItsWay(TroopBattleController::State state) {
    return state == SendTo || state == Comback;
}
// The table's switch hides the line only for a march in InvaderWait. A leader who waits for a
// rally keeps it.
bool TroopBattleController::ShowsLine() const {
    const bool isHidden = COMMON_GUILD_INVADER_EVENT_INFO::HIDE_WAIT_TIME_TROOP_LINE == 1;
    return IsOnItsWay(m_state) || (m_state == WaitRally && !(isHidden && m_march->Is(EnumFieldTaskState::InvaderWait)));
}

// During a rally only the leader's troop is visible. It shows the members, too.
bool TroopBattleController::IsVisibleTask() const {
    return !m_march->IsRallyType() || m_march->IsRallyLeader() || m_march->IsCombackHome() ||
           m_march->Is(EnumFieldTaskState::GoToRallyPoint);
}
TroopBattleController::State TroopBattleController::StateOf() const {
    switch (m_march->FieldTaskState) {
        case EnumFieldTaskState::GoToTarget:
            return IsVisibleTask() ? SendTo : Hide;
        case EnumFieldTaskState::GoToRallyPoint:
            return SendTo;
        case EnumFieldTaskState::ReadyBattle:
        case EnumFieldTaskState::BattleStartWait:
            return IsVisibleTask() ? ReadyBattle : Hide;
        case EnumFieldTaskState::BattleThreadWait:
            return IsVisibleTask() ? Battle : Hide;
        case EnumFieldTaskState::Scout:
            return Scout;
        case EnumFieldTaskState::WaitRally:
            return m_march->IsRallyLeader() ? WaitRally : Disappear;
        case EnumFieldTaskState::InvaderWait:
            return WaitRally;
        case EnumFieldTaskState::ComebackHome:
            return Comback;
        default:
            return Disappear;
    }
}

// The order matters. The line is generated before SetStart, which reads its first point, and the
// target is set before Enter, which puts the agents to work in the new state. A march that comes
// home keeps its Paths, so the change of direction has to be checked separately to turn the line
// round.
void TroopBattleController::SetMarch(const Ptr<const FieldTaskObj>& march) {
    m_march = march;
    m_velocity = march->CalcVelocity();
    const bool isReverse = march->IsCombackFinish();
    if (march->Paths != m_path || isReverse != m_isReverse) {
        constexpr float kOpenEnds = 0.1f;
        m_path = march->Paths;
        m_isReverse = isReverse;
        std::vector<Vec2> way = m_path;
        if (isReverse) std::ranges::reverse(way);
        m_line->GenerateLines(way, kOpenEnds, kOpenEnds);
        SetStart();
    }
    if (march->IsArrivedAtTarget()) SetTarget();
    if (StateOf() != m_state) Enter(StateOf());
    // New agents replace the old only if the line-up has changed since those were made. They are
    // shown at once. If there are no agents, update makes them later from the current march.
    if (!m_agents.empty() && m_state != Disappear && LineUp(*march) != m_units) LineUpUnits(true);
}

void TroopBattleController::Enter(State state) {
    PlayStateSound(state);
    const State old = std::exchange(m_state, state);
    if (old == Battle) EndBattle();
    // Units come out of the start when a march sets off, or when it turns home while nothing of it
    // was to be seen. After a fight they already stand in the open and just walk on.
    m_comesOut = state == SendTo || (state == Comback && (old == Hide || old == Disappear));
    // Lets the next update measure with the wider limit, kGoes: at a distance of 20, units exist
    // after a change of state even if they did not before.
    m_isNear = true;
    m_nextCounterAttack = frame().time;
    // With no agents nobody has to walk off, so Disappear is skipped.
    if (state == Disappear && m_agents.empty()) m_state = Hide;
    // This must stay ahead of the loop: another Do, or a reset of the slots, would start the
    // units' approach anew.
    if (old == ReadyBattle && state == Battle) return;  // the units are already on their way
    for (std::size_t i = 0; i < m_agents.size(); ++i) {
        m_agents[i]->SetSlot(m_units[i].slot);  // units that moved up in the battle return to their own places
        m_agents[i]->Do(state);
    }
}

void TroopBattleController::PlayStateSound(State state) const {
    const auto play = [this](std::int64_t kind) {
        const bool isHeard = SeamlessManager::ShowsModels() &&
                             length(MoveTransform->position() - GameCameraController::CamGroundPosition()) <= kHeard;
        if (isHeard) SoundManager::Play_SFX(kind, MoveTransform);
    };
    const bool isMine = m_march->OwnerID == User::ObjID();
    if (state == ReadyBattle && isMine) play(CLIENT_SOUND_INFO::FIELD_AMB_BATTLESTART);
    if (state == Battle) play(CLIENT_SOUND_INFO::FIELD_AMB_BATTLE);
    // Stopping comes before the end-of-battle sound is played on the same object; the other way
    // round, that sound would be cut off too.
    if (state == Comback || state == Disappear) SoundManager::Stop_3DSFX(*MoveTransform);
    if (state == Comback && isMine) play(CLIENT_SOUND_INFO::FIELD_AMB_BATTLEEND);
}

// Places

void TroopBattleController::SetStart() {
    constexpr std::int64_t kComingOut = 4500;  // milliseconds
    const PathPoint start = m_line->Path().At(0);
    m_startDir = start.direction;
    const FieldCell target{m_march->TargetPosX, m_march->TargetPosY};
    // A returning march normally comes out of its target. It is shown at once if it has been under
    // way for 4500 ms or more, or if no object stands at the target to come out of.
    m_showsAtOnce = m_isReverse && (GameTimer::Now().count() - m_march->BeginTime >= kComingOut ||
                                    !WFieldObjContainer::FindFieldObject(target));
    // Moving the start back by 3 makes HasLeftStart true even on the line's first point, as 3 is
    // more than 0.12.
    m_start = m_showsAtOnce ? start.position - m_startDir * 3.0f : start.position;
}
bool TroopBattleController::HasLeftStart(Vec3 place) const {
    // Only the way along the start direction counts. A unit 0.5 to the side and 0.1 ahead has not
    // left yet; at 0.2 ahead it has.
    return dot(m_startDir, place - m_start) > 0.12f;
}
void TroopBattleController::SetTarget() {
    if (m_path.size() < 2) return;
    const auto [pos, dir] = m_march->GetAttackTargetCenterPosDir();
    m_attack = {pos, dir};
    // Half the defender's volume is added on x and z: a volume of 3 moves the centre by 1.5 each
    // way.
    const float half = static_cast<float>(VolumeOf(m_march->DefenderID)) / 2;
    m_targetCenter = m_march->GetTargetPos() + Vec3(half, 0, half);
}

// How far before its target an outgoing march stops.
float TroopBattleController::ArriveOffset() const {
    // A march on its way home or in support goes right to the end of its line. Scouts and
    // transports stop at scoutRadius, which is also the radius of the circle in ScoutPlace.
    const EnumFieldTaskKind kind = m_march->FieldTaskKind();
    if (m_isReverse || kind == EnumFieldTaskKind::SquadSupport) return 0;
    if (kind == EnumFieldTaskKind::Scout || kind == EnumFieldTaskKind::Transport) return TroopSetting::scoutRadius;
    const bool attacks = m_march->IsGotoWhere() || m_march->IsBattleState();
    return TroopSetting::stopAtAttackLine && attacks ? Setting::TROOP_ATTACK_LINE_GAP : 0;
}

// A quarter turn on the ground: (0, 0, 1) gives (1, 0, 0). The length stays the same, so a unit
// direction can be multiplied by a distance.
static Vec3 RightOf(Vec3 direction) {
    return {direction.z, 0, -direction.x};
}
// The middle leads, and both wings trail behind it.
PathPoint TroopBattleController::MovePlace(int row, int column) const {
    const int out = TroopUnit::kCenter - column;  // columns to the right of the middle
    // On the way home the direction turns round, and its right side with it. Mirroring cancels
    // this, so a unit keeps its side of the road: with out = 1, heading +z puts it at +x, and
    // heading -z gives -1 times (-1, 0, 0), again +x.
    const bool isMirrored = m_isReverse && Setting::TROOP_WING_BACK_OFFSET != 0;
    const float behind = static_cast<float>(std::abs(out)) * Setting::TROOP_WING_BACK_OFFSET +
                         static_cast<float>(row) * Setting::TROOP_MOVE_GAP_Y;
    PathPoint place = m_line->GetTargetData(m_progress, 0, -ArriveOffset(), -behind);
    place.position +=
        RightOf(place.direction) * (static_cast<float>(isMirrored ? -out : out) * Setting::TROOP_MOVE_GAP_X);
    return place;
}
// Row 0 stands TROOP_ATTACK_LINE_GAP behind the attack point, and each further row
// TROOP_ATTACK_GAP_Y behind the last; advance brings a unit forward from there. The look is a
// blend: a ratio of 0 keeps the line's direction, 1 faces the attack point itself.
PathPoint TroopBattleController::AttackPlace(int row, int column, float advance) const {
    const float behind = Setting::TROOP_ATTACK_LINE_GAP + static_cast<float>(row) * Setting::TROOP_ATTACK_GAP_Y;
    const float aside = static_cast<float>(TroopUnit::kCenter - column) * Setting::TROOP_ATTACK_GAP_X;
    const Vec3 place =
        m_attack.position + m_attack.direction * (advance - behind) + RightOf(m_attack.direction) * aside;
    const Vec3 toTarget = normalize(m_attack.position - place);
    const Quat look = slerp(lookRotation(m_attack.direction), lookRotation(toTarget), TroopSetting::lookTargetRatio);
    return {place, rotate(look, {0, 0, 1})};
}
// The circle starts from the side on which the attack point lies, turned by scoutAngleStart.
// Progress then sweeps the angle evenly to scoutAngleEnd.
Vec3 TroopBattleController::ScoutPlace() const {
    const Vec3 way = normalize(m_attack.position - m_targetCenter) * TroopSetting::scoutRadius;
    const float angle = lerp(TroopSetting::scoutAngleStart, TroopSetting::scoutAngleEnd, m_progress);
    return m_targetCenter + rotate(angleAxis(angle, {0, 1, 0}), way);
}

void TroopBattleController::PlaceHead() {
    const bool isLeaderWaiting = m_state == WaitRally && m_march->IsRallyLeader();
    const std::int64_t now = GameTimer::Now().count();
    // A waiting leader stays at the start of the line. The other states count as arrived, unless
    // the march is on its way or scouting, which the next lines work out from the time.
    m_progress = isLeaderWaiting ? 0 : 1;
    if (IsOnItsWay(m_state)) m_progress = static_cast<float>(m_march->CalcProgressRateAtTime(now));
    // 3000 ms into a Duration of 12000 gives 0.25. The check keeps a Duration of 0 from dividing;
    // progress then stays 1.
    if (m_state == Scout && m_march->Duration() > 0) {  // speed-ups on the way there don't count
        m_progress = clamp01(static_cast<float>(now - m_march->BeginTime) / static_cast<float>(m_march->Duration()));
    }
    const PathPoint head =
        IsFighting(m_state) ? PathPoint{m_targetCenter, m_attack.direction} : MovePlace(0, TroopUnit::kCenter);
    MoveTransform->localPosition = head.position;
    MoveTransform->localRotation = lookRotation(head.direction);
}

// Units

void TroopBattleController::awake() {
    SceneObject& line = MakeModel(GamePath::eAssetType::FIELD, "fo_etc_fx_battleline", object());
    m_line = line.getOrAdd<BezierPathRenderer>();
}
void TroopBattleController::update() {
    const auto isShown = [](const auto& agent) { return agent->IsShown(); };
    // Units that walk off are kept until the last one is out of sight. Only then does Hide let
    // them be destroyed.
    if (m_state == Disappear && std::ranges::none_of(m_agents, isShown)) Enter(Hide);
    if (m_state == Hide) DestroyUnits();
    const bool isOut = m_state != Hide && m_state != Disappear && m_line->Path().Length() > 0;
    if (isOut) PlaceHead();
    const float distance = length(MoveTransform->localPosition - GameCameraController::CamGroundPosition());
    // The limit depends on the last result, so units don't flicker at the edge: at a distance of
    // 20 they stay if they exist, and are not made if they don't.
    m_isNear = distance < (m_isNear ? kGoes : kComes);
    const bool hasUnits =
        isOut && m_isNear && m_state != WaitRally && SeamlessManager::ShowsModels() && IsVisibleTask();
    MoveTransform->setActive(hasUnits);  // without units, touches go to what lies below
    // Disappear returns here, ahead of the DestroyUnits below, so that its units can finish
    // walking off.
    if (!isOut) return;
    if (hasUnits && m_agents.empty()) LineUpUnits(!m_comesOut);
    if (!hasUnits) {
        if (!m_agents.empty()) SoundManager::Stop_3DSFX(*MoveTransform);  // nobody hears them fight any more
        DestroyUnits();
    }
    // Holds for the first update after Enter only. Units made later, when the view comes back to a
    // march under way, are shown at once.
    m_comesOut = false;
    if (m_state == Battle) Fight();
}
// Agents are made in the order of m_units, one for each. Enter relies on this when it gives the
// agent at index i the slot of unit i.
void TroopBattleController::LineUpUnits(bool areShown) {
    DestroyUnits();
    m_units = LineUp(*m_march);
    for (const TroopUnit& unit : m_units) {
        auto& agent = (new SceneObject("unit", &object()))->add<TroopBattleAgent>();
        agent.Init(*this, unit, areShown);
        agent.Do(m_state);
        m_agents.emplace_back(agent);
    }
}
void TroopBattleController::DestroyUnits() {
    for (const auto& agent : std::exchange(m_agents, {})) {
        if (agent) destroy(agent->object());
    }
}
TroopBattleAgent* TroopBattleController::GetTroopBattleAgent(int index) const {
    // A negative index becomes a huge number here and fails the size check, so it gives null like
    // any index past the end.
    const auto at = static_cast<std::size_t>(index);
    return at < m_agents.size() ? m_agents[at].get() : nullptr;
}

// Battles

void TroopBattleController::SetBattleProgress(float attacker, float defender) {
    // The numbers are kept even if no gauge is open yet; Fight opens one with them. In an attack
    // on a city, attacker 0.8 and defender 0.3 give left 0.3 and right 0.8.
    const bool isDefenderLeft =
        m_march->FieldTaskKind() == EnumFieldTaskKind::City || m_march->MyTeamSide() == TeamSide::TEAM_SIDE_DEFENDER;
    m_left = isDefenderLeft ? defender : attacker;
    m_right = isDefenderLeft ? attacker : defender;
    WorldPlates* const plates = WorldPlates::Instance();
    auto* const gauge = plates ? plates->FindHUD<GUI_HUDGaugePlate>(m_march->DefenderID) : nullptr;
    if (gauge) gauge->SetGauge(m_left, m_right);
}
WOViewField* TroopBattleController::TargetView() const {
    return WFieldObjContainer::FindFieldObject(FieldCell{m_march->TargetPosX, m_march->TargetPosY});
}
// Gives a free place to the unit right behind it, or to one of that unit's neighbours: one unit at a time. This
// only notes who has which place: with the next state, all units return to their own.
void TroopBattleController::MoveUp() {
    if (frame().time < m_nextMoveUp) return;
    m_nextMoveUp = frame().time + RandomBetween(0.185f, 0.325f);
    const auto at = [this](int row, int column) {
        const int slot = row * TroopUnit::kColumns + column;
        const auto found = std::ranges::find_if(m_agents, [&](const auto& agent) { return agent->Slot() == slot; });
        // Without the column check, column -1 would mean the last slot of the row in front, and a
        // unit from the wrong row would be taken.
        return found == m_agents.end() || column < 0 || column >= TroopUnit::kColumns ? nullptr : found->get();
    };
    // Rows are searched from the front, and the first gap that can be filled ends the call. The
    // unit that moves leaves a gap in its own row, which a later call can fill from the row
    // behind.
    for (int row = 0; row + 1 < TroopUnit::kRows; ++row) {
        for (int column = 0; column < TroopUnit::kColumns; ++column) {
            if (at(row, column)) continue;
            const int side = RandomBelow(9) > 4 ? -1 : 1;
            for (const int from : {column, column + side, column - side}) {
                if (TroopBattleAgent* const agent = at(row + 1, from)) {
                    return agent->SetSlot(row * TroopUnit::kColumns + column);
                }
            }
        }
    }
}
// Runs in a battle even when the troop has no units, so the gauge also appears for fights far from
// the view.
void TroopBattleController::Fight() {
    MoveUp();
    WorldPlates* const plates = WorldPlates::Instance();
    const ObjID& defender = m_march->DefenderID;
    // Several troops can fight the same defender, but only one gauge is opened there. m_hasGauge
    // marks the troop that opened it, and only that troop closes it.
    if (plates && (m_left > 0 || m_right > 0) && !plates->FindHUD<GUI_HUDGaugePlate>(defender)) {
        auto* const gauge = plates->OpenHUD<GUI_HUDGaugePlate>(defender, {m_left, m_right});
        m_hasGauge = gauge != nullptr;
        const bool isCity = defender.Category() == EnumCategory::City || defender.Category() == EnumCategory::CityTower;
        if (gauge && isCity) plates->Open(defender, Plate::RallyBattle{.attackingTaskID = m_march->MyObjID});
    }
    if (frame().time < m_nextCounterAttack) return;
    // At most one counterattack a second. Enter sets the time to the current one, so the first can
    // come at once.
    m_nextCounterAttack = frame().time + 1;
    WOViewField* const target = TargetView();
    if (target && target->CanCounterAttack()) {
        const TroopBattleAgent* const first = GetTroopBattleAgent(0);
        target->PlayCounterAttack((first ? first->object().position() : m_attack.position) - m_targetCenter);
    }
}
// Enter calls this after SetMarch has stored the new march, so the result read here is the one
// that came with the end of the battle. Zeroing both sides keeps old numbers from opening a gauge
// in the next fight.
void TroopBattleController::EndBattle() {
    CloseGauge();
    m_left = m_right = 0;
    WOViewField* const target = m_march->IsBattleResultWin() ? TargetView() : nullptr;
    if (target) target->PlayExplosion();
}
// The flag is cleared as it is read, so a second call, such as the one from onDestroy after
// EndBattle, does nothing. A troop without a gauge never touches m_march here.
void TroopBattleController::CloseGauge() {
    WorldPlates* const plates = std::exchange(m_hasGauge, false) ? WorldPlates::Instance() : nullptr;
    auto* const gauge = plates ? plates->FindHUD<GUI_HUDGaugePlate>(m_march->DefenderID) : nullptr;
    if (gauge) gauge->ReserveClose();  // plates that belong to the gauge close with it
}

}  // namespace game
