/*
 * Drives the battle library from frame to frame and keeps what surrounds it: battle time, pauses,
 * fog, and the messages that the server still has to get. CreateCombatUnits sets the clock and the
 * limit; update then advances the clock, passes it to the library and asks whether the fight is
 * over. A fight that runs its course goes on to ProcGameOver, one that is broken off goes through
 * StopBattle. s_info and s_course are shared by all of this and outlive a single battle, so Reset
 * has to run between two.
 */
#include "world/battle/BattleManager.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/Windows.h"
#include "core/events/Raise.h"
#include "core/jobs/Held.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "engine/Frame.h"
#include "engine/Timer.h"
#include "events/BattleEvents.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "net/NetGame.h"
#include "net/connection/OpenRequests.h"
#include "requests/Battles.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleCameraTracer.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleEnd.h"
#include "world/battle/BattleHeadUPManager.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/WarFog.h"

namespace game {

static BattleInfo s_info;
BattleInfo& BattleManager::Info() {
    return s_info;
}

namespace {
// How far the battle has come.
struct Course {
    EnumCombatState state{};
    unsigned pauses = 0;  // a bit for each reason
    double clock = 0;     // seconds of battle time, as given to the library
    // The clock at the last request for automatic skills.
    double autoSkillTime = 0;
    // frameMS is the length of one library frame; the other two are frame numbers multiplied by
    // it.
    std::int64_t frameMS = 0, currentMS = 0, limitMS = 0;
    std::function<void()> tellEnd;  // tells the server how the battle ended; unset while it is fought
    std::vector<std::uint8_t> fogBits;
    Subscription fogTimer, tellTimer;
};
}  // namespace
static Course s_course;
static WarFog s_fog;

// Kinds of battle

EnumBattle BattleManager::BattleType() {
    return static_cast<EnumBattle>(s_info.CombatID.Sx());
}
static bool IsTrialOf(EnumCategory category) {
    return BattleManager::BattleType() == EnumBattle::BATTLE_TEST && s_info.StoryID.Category() == category;
}
bool BattleManager::IsGlobalPVP() {
    return BattleType() == EnumBattle::BATTLE_GLOBAL_PVP;
}
bool BattleManager::IsExploreBattle() {
    return BattleType() == EnumBattle::BATTLE_EXPLORE;
}
bool BattleManager::IsExploreTutorial() {
    return IsExploreBattle() && s_info.CombatID.Sy() == 1;
}
bool BattleManager::IsForgottenLab() {
    return BattleType() == EnumBattle::BATTLE_FORGOTTON_LAB || IsTrialOf(EnumCategory::ForgottenLab);
}
bool BattleManager::IsDistrict() {
    return BattleType() == EnumBattle::BATTLE_DISTRICT || IsTrialOf(EnumCategory::District);
}
bool BattleManager::IsPvPBattle() {
    const EnumBattle type = BattleType();
    // Takes in every kind whose value lies between these two, so the order of EnumBattle matters
    // here.
    return IsGlobalPVP() || (EnumBattle::BATTLE_PVP <= type && type <= EnumBattle::BATTLE_CITY_PVP);
}
bool BattleManager::IsReplayMode() {
    return s_info.ReplayMode != EnumReplayMode::None;
}
bool BattleManager::IsNetworkMode() {
    return !IsReplayMode();
}

// The course of the battle

EnumCombatState BattleManager::CombatState() {
    return s_course.state;
}
void BattleManager::ChangeCombatState(EnumCombatState state) {
    s_course.state = state;
    // Raised after the state is set, so a listener that asks CombatState() gets the new one.
    Raise(BATTLE_COMBAT_STATE{state});
    if (IsPlaying()) GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::BATTLE_START_DONE);
}

static std::int64_t CurrentFrame() {
    std::int64_t frame = 0;
    if (!s_info.CombatID.IsEmpty()) BattleAPI::Battle_GetCurrentFrame(&s_info.CombatID, &frame);
    return frame;
}
void BattleManager::CreateCombatUnits() {
    if (s_info.CombatID.IsEmpty()) return;
    const std::int64_t current = CurrentFrame();
    std::int64_t last = 0;
    BattleAPI::Battle_GetGameOverFrame(&s_info.CombatID, &last);
    BattleAPI::Battle_MilliTimeForFrame(&s_info.CombatID, &s_course.frameMS);
    // With frames of 50 ms, a last frame of 3600 gives a limit of 180000 ms, and a battle rejoined
    // at frame 200 starts its clock at 10 s.
    s_course.limitMS = s_course.frameMS * last;
    s_course.currentMS = s_course.frameMS * current;
    s_course.clock = static_cast<double>(s_course.currentMS) / 1000;  // a battle that was left continues from there

    constexpr int kUntilTheFirstLook = 32;
    s_fog.Create(kUntilTheFirstLook, kUntilTheFirstLook, s_info.MapWidth, s_info.MapHeight);
    ShowWarFog(!LocalData::BattleDebug_TurnOffBattleWarFog);
    RefreshWarFog();
    s_course.fogTimer.end();
    s_course.fogTimer = Instance().every(0.1, &BattleManager::RefreshWarFog);
}

void BattleManager::update() {
    // GameOver passes too: Step keeps moving the library on during the last look, while currentMS
    // stands still.
    if (s_course.state != EnumCombatState::Update && s_course.state != EnumCombatState::GameOver) return;
    if (IsGlobalPVP() && IsPlaying() && !IsReplayMode() && !GlobalPvpBattleManager::Instance().seasonActive) {
        StopBattle();
        // StopBattle has destroyed the library's manager, so nothing below may run in this frame.
        return;
    }
    BattleSkillManager::Update();
    Step();
    FireByThemselves();
    if (!IsPlaying() || s_info.CombatID.IsEmpty()) return;  // the last look at the battlefield takes no battle time
    s_course.currentMS = CurrentFrame() * s_course.frameMS;
    if (!BattleAPI::Battle_IsGameOver(&s_info.CombatID)) return;
    BattleAPI::Battle_GameOverCheckSum(&s_info.CombatID, &s_info.ClientCheckSum);
    // From here on IsPlaying() is false, and later updates return before this block; that is why
    // ProcGameOver is started only once.
    ChangeCombatState(EnumCombatState::GameOver);
    BattleSkillManager::ClearSkillController();
    run(ProcGameOver());
}
void BattleManager::Step() {
    if (s_info.CombatID.IsEmpty()) return;
    s_course.clock += frame().delta;
    // The library gets the total time and not the step, so the cut to whole milliseconds doesn't
    // add up: frames of 16.7 ms give 16, 33, 50.
    BattleAPI::Battle_UpdateCombat(&s_info.CombatID, static_cast<std::uint64_t>(s_course.clock * 1000));
}
void BattleManager::FireByThemselves() {
    constexpr double kBetween = 1;
    if (IsReplayMode() || IsGlobalPVP() || !IsPlaying() || BattleSkillManager::IsPauseCombatAutoSkill()) return;
    // Counted in battle time: after a request at 12.4 s the next is due at 13.4 s.
    if (s_course.clock < s_course.autoSkillTime + kBetween) return;
    s_course.autoSkillTime = s_course.clock;
    BattleSkillManager::RequestUseAutoSkill({});
}

bool BattleManager::HasResult() {
    return Windows::IsOpen("GUI_BattleResult") || Windows::IsOpen("GUI_GlobalPvpBattleResult") ||
           Windows::IsOpen("GUI_SuppressionBattleResult");
}
// The fight goes on while the connection is lost. The server fights it, too, so it then needs the orders, and after
// them the end.
void BattleManager::SendOrders() {
    if (!NetGame::Instance().IsServerThere()) return;
    for (BattleInfo::Orders& next : s_info.OpenOrders) {
        if (next.isSent) continue;
        next.isSent = SendHandle::SendGS_BATTLE_ORDER_REQ(next.work, next.turnFrame, next.bytes);
        // Stops at the first failure, so that no later order overtakes an earlier one.
        // OnOrderHeard removes the front without looking at it and relies on that order.
        if (!next.isSent) return;
    }
}
void BattleManager::OnOrderHeard() {  // the server answers in the order in which they were sent
    if (!s_info.OpenOrders.empty()) s_info.OpenOrders.pop_front();
}
// Needs tellEnd to be set. An open result window counts as the server's answer, and then nothing
// more is sent.
static void TellEndNow() {
    if (NetGame::Instance().IsServerThere() && !BattleManager::HasResult()) s_course.tellEnd();
}
static void TellEndAgain() {
    const bool isLeaving = SceneChangeManager::IsChanging();  // the result closes before the stage changes
    if (s_course.tellEnd && !isLeaving) TellEndNow();
}
void BattleManager::TellEnd(std::function<void()> tell) {
    s_course.tellEnd = std::move(tell);
    TellEndNow();
    // Without the server's answer, the player couldn't leave the battle.
    s_course.tellTimer.end();
    // Real time, since a paused battle has a time scale of 0. The timer runs until Reset ends it.
    s_course.tellTimer = Instance().every(OpenRequests::kLongestWait, &TellEndAgain, TimeKind::Real);
}
void BattleManager::TellAgain() {
    // Confirmed orders have already left the queue, so only those without an answer are sent a
    // second time.
    for (BattleInfo::Orders& order : s_info.OpenOrders) order.isSent = false;
    SendOrders();
    TellEndAgain();
}

bool BattleManager::StopBattle() {
    // Read first, because DestroyManager takes away the battle that the frame comes from; the
    // orders are flushed before it for the same reason.
    const std::int64_t frame = CurrentFrame();
    BattleSkillManager::ClearSkillController();
    ClearPauseState();
    const bool atOnce = IsReplayMode() || frame < 1;
    if (BattleAPI::IsAvailable()) BattleAPI::Battle_FlushOrders(&s_info.CombatID);
    BattleAPI::DestroyManager();
    // The function keeps its own copies, so a repeated message reports the same frame although the
    // library's battle is gone.
    TellEnd([work = s_info.FieldWorkID, frame] { SendHandle::SendGS_BATTLE_CANCEL_REQ(work, frame); });
    ChangeCombatState(EnumCombatState::Done);
    return atOnce;
}

// The order counts: routines and timers stop before s_info and s_course are emptied, as their
// functions read both, and GiveBackSettings is called while s_info still holds it. The state is
// announced last of these, so listeners to None find a fresh BattleInfo.
void BattleManager::Reset() {
    setTimeScale(1);
    BattleAPI::DestroyManager();
    if (ValidInstance()) {
        Instance().stopRoutines();  // the end of this battle must not reach into the next one
        if (auto* const tracer = Instance().object().get<BattleCameraTracer>()) destroyNow(*tracer);
    }
    s_course.fogTimer.end();
    s_course.tellTimer.end();
    if (s_info.GiveBackSettings) s_info.GiveBackSettings();
    s_info = {};
    s_course = {};
    ChangeCombatState(EnumCombatState::None);
    s_fog.Reset();
    BattleOrders::Reset();
    BattleContainer::Instance().Reset();
    BattleSkillManager::Reset();
    BattleHeadUPManager::Clear();
}

// Battle time

std::int64_t BattleManager::GetCurrentMSTime() {
    return s_course.currentMS;
}
std::int64_t BattleManager::GetGameOverMSTime() {
    return s_course.limitMS;
}
std::int64_t BattleManager::GetRemainBattleTime() {
    // Whole seconds, rounded down: with a limit of 180000 ms and 179500 ms passed, 0 remain.
    return std::max<std::int64_t>(s_course.limitMS - s_course.currentMS, 0) / 1000;
}
std::int64_t BattleManager::GetPassedBattleTime() {
    // A limit of 0, as before CreateCombatUnits, would turn every time into 0, so the time then
    // counts as it is.
    return (s_course.limitMS < 1 ? s_course.currentMS : std::min(s_course.limitMS, s_course.currentMS)) / 1000;
}

// Pauses and speed

static void TellPause(bool pause, EnumBattlePause reason) {
    Raise(PAUSE_BATTLE{pause, reason});
}
void BattleManager::SetPauseBattle(bool pause, EnumBattlePause reason) {
    // The scale changes only when the first reason comes or the last one goes. With reasons 1 and
    // 3 the bits are 1010; without 1 they are 1000 and the battle still stands, without 3 the
    // player's speed returns. A reason given twice counts once, but the event is raised on each
    // call.
    const unsigned before = s_course.pauses, bit = 1u << static_cast<int>(reason);
    s_course.pauses = pause ? before | bit : before & ~bit;
    const bool isPaused = s_course.pauses != 0;
    TellPause(pause, reason);
    if (isPaused != (before != 0)) setTimeScale(isPaused ? 0 : LocalData::BattleTimeScale.Value());
    if (pause && reason == EnumBattlePause::PAUSE_MSGBOX) AskToLeave();
}
void BattleManager::ClearPauseState() {
    // Drops all reasons at once. A holder that gives up its reason later finds the bit clear and
    // changes nothing.
    s_course.pauses = 0;
    TellPause(false, EnumBattlePause::PAUSE_NONE);
    setTimeScale(LocalData::BattleTimeScale);
}
bool BattleManager::IsPauseBattle() {
    return s_course.pauses != 0;
}
float BattleManager::CirculateTimeScale() {
    const auto now = static_cast<float>(frame().scale);
    const auto* const option = COMMON_BATTLE_VALUE::Instance().GetBATTLETYPEOPTION(BattleType());
    if (!option || !option->SpeedUpActive) return now;
    const auto least = static_cast<float>(COMMON_BATTLE_VALUE::BATTLE_TIME_MIN_SCALE);
    const auto most = static_cast<float>(COMMON_BATTLE_VALUE::BATTLE_TIME_MAX_SCALE);
    float next = now + static_cast<float>(COMMON_BATTLE_VALUE::BATTLE_TIME_SCALE_STEP);
    // Past the fastest speed it starts over: from 1 to 2 in steps of 0.5, the speeds would be 1,
    // 1.5, 2 and 1 again.
    if (next > most || next < least) next = least;
    setTimeScale(next);
    // Stored, because the end of a pause takes its speed from here.
    LocalData::BattleTimeScale = next;
    return next;
}

// Pauses the battle while a tutorial's step or another routine holds it.
static void OnHeld(Hold hold, bool held) {
    if (hold == Hold::Battle) BattleManager::SetPauseBattle(held, EnumBattlePause::PAUSE_TUTORIAL);
}
void BattleManager::awake() {
    if (PreAwake()) Held::Changed.add({*this, &OnHeld});
}

// The map

void BattleManager::RefreshWarFog() {
    if (LocalData::BattleDebug_TurnOffBattleWarFog || s_info.CombatID.IsEmpty()) return;
    std::int32_t width = 0, height = 0;
    // The first call passes no buffer and only learns the size; the second fills the bits.
    BattleAPI::Battle_GetFogOfWarInfo(&s_info.CombatID, nullptr, 0, &width, &height);
    if (width < 1 || height < 1) return;
    auto& bits = s_course.fogBits;
    // One bit for each cell, rounded up to whole bytes: 50 by 41 cells are 2050 bits and need 257
    // bytes.
    bits.resize((static_cast<std::size_t>(width) * static_cast<std::size_t>(height) + 7) / 8);
    const int expectedWidth = width, expectedHeight = height;
    if (!BattleAPI::Battle_GetFogOfWarInfo(&s_info.CombatID, bits.data(), static_cast<std::int32_t>(bits.size()),
                                           &width, &height)) {
        return;
    }
    // The buffer was measured for the expected size, so a picture of another size is dropped; the
    // timer tries again 0.1 s later.
    if (width != expectedWidth || height != expectedHeight) return;
    s_fog.Set(bits, width, height, s_info.MapWidth, s_info.MapHeight);
}
void BattleManager::ShowWarFog(bool show) {
    s_fog.Show(show);
}
bool BattleManager::IsOverlappingWithWarFog(Vec3 position, float radius) {
    return s_fog.IsOverlaped(position, radius);
}
bool BattleManager::IsOverlappingWithWarFog(Vec3 begin, Vec3 end) {
    constexpr float kPrecision = 0.3f;
    return s_fog.IsOverlaped(begin, end, kPrecision);
}

}  // namespace game
